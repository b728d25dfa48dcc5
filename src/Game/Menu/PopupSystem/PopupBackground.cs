using Engine.Interface;
using GameCore.Panels;
using PanelSystem;
using static Engine.Interface.Elements;

namespace PopupSystem;

/// <summary>What lies behind popups: a shadow that they share, and a button as large as the screen.</summary>
static class PopupBackground
{
    public static SceneObject Build() => Layer("Background", new ModifiedButton { closeType = ButtonCloseType.None }, new TouchArea(),
        Layer("Shadow", new Shape(new(Palette.Dimming)), new BasicPanel
        {
            openAnimationType = UIPanel.OpenAnimationType.FadeIn, closeAnimationType = UIPanel.CloseAnimationType.FadeOut,
        }));
}
