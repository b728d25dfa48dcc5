using Engine.Interface;
using GameCore.Panels;
using PanelSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A page that has its sky already, and nothing else yet.</summary>
static class ComingPage
{
    public static UIPanel Build(string name, string icon)
    {
        var panel = new BasicPanel { PanelName = name };
        panel.SetLoadComplete();
        Layer(name, panel, MainPanel.Upright(
            Icon(icon, 260).Pin(new(0.5f, 0.5f), 0, 160, 260, 260), Label("Menu.NotYet", 60, Letters.Outlined).Pin(new(0.5f), 0, -40)));
        return panel;
    }
}
