using Engine.Interface;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>What the pages share that show a long way of rewards: a head that stays, and a column that scrolls below it.</summary>
static class TrackPage
{
    /// <summary>A window down to the page's lower edge. It begins this far from the upper one.</summary>
    public static ScrollView Column(SceneObject content, float top)
    {
        var view = Scroll(content);
        view.Stretch(new Margins(0, top, 0, 0));
        return view;
    }

    /// <summary>Moves a view so that something in it stands below its upper edge.</summary>
    public static void ScrollTo(this ScrollView view, float y, float seconds)
    {
        var range = view.Content.Size.Y - view.Box.Size.Y;
        var goal = range <= 0 ? 1 : 1 - Math.Clamp(y / range, 0, 1);
        if (seconds == 0) view.VerticalPosition = goal;
        else view.Run(() => view.VerticalPosition, goal, seconds, at => view.VerticalPosition = at, Ease.InOutCubic).RealTime();
    }
}
