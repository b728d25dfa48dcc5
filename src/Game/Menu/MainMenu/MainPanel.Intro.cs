/*
 * Moves the parts of the battle page into place when the menu opens. PrepareIntro, called from
 * OnCreated, first puts them where their motion begins; PlayOneShotAnimations, started by the
 * first OnOpenPanel, then brings them home. The groups must therefore be set before OnCreated, and
 * preparing them twice would record a displaced position as home.
 */
using Engine.Interface;

namespace GameCore.UI;

public enum MainPanelAnimType { SlideDown, Jump, SlideOpen }

/// <summary>A part of the page that comes with a motion of its own when the menu opens.</summary>
public sealed record UIAnimateGroup(SceneObject Rect)
{
    public Ease Ease { get; init; } = Ease.OutBack;
    public float Time { get; init; } = 0.3f;
    /// <summary>
    /// SlideDown unless set. It slides in from any side, as AnimationVector says: the chests come
    /// from 600 below.
    /// </summary>
    public MainPanelAnimType AnimType { get; init; }

    /// <summary>From where it slides.</summary>
    public Vector2 AnimationVector { get; init; }
    public float JumpHeight { get; init; } = 40;
    public Vector2 InitialPos { get; set; }
}

/// <summary>How the parts of the page arrive, once a visit.</summary>
public sealed partial class MainPanel
{
    const double initialDelay = 0.2;

    public IReadOnlyList<UIAnimateGroup> oneShotAnimGroups = [];

    void PrepareIntro()
    {
        foreach (var group in oneShotAnimGroups)
        {
            if (group.AnimType == MainPanelAnimType.SlideOpen) group.Rect.LocalScale = new(0, 1, 1);
            if (group.AnimType != MainPanelAnimType.SlideDown) continue;
            group.InitialPos = group.Rect.Box().AnchoredPosition;
            group.Rect.Box().AnchoredPosition += group.AnimationVector;
        }
    }

    public static IEnumerator<Wait> PlayOneShotAnimations(IReadOnlyList<UIAnimateGroup> groups)
    {
        yield return Wait.RealSeconds(initialDelay);
        // Nothing is awaited between the groups, so they all start together and differ only in how
        // long they take.
        foreach (var group in groups)
        {
            if (group.AnimType == MainPanelAnimType.SlideDown) group.Rect.SlideTo(group.InitialPos, group.Time, group.Ease).RealTime();
            else if (group.AnimType == MainPanelAnimType.Jump) PlayJump(group);
            else group.Rect.ScaleTo(1, group.Time, group.Ease).RealTime();
        }
    }

    static void PlayJump(UIAnimateGroup group)
    {
        var place = group.Rect.Box().AnchoredPosition;
        // Half of Time goes up and half down, 0.15 seconds each by default, then a short squash
        // follows. The group's Ease plays no part here.
        group.Rect.SlideTo(Axis.Y, place.Y + group.JumpHeight, group.Time / 2, Ease.OutQuad)
            .Then().SlideTo(Axis.Y, place.Y, group.Time / 2, Ease.InQuad)
            .Then(() => group.Rect.PunchScale(new Vector3(0.05f, -0.08f, 0), 0.25f, 6).RealTime()).RealTime();
    }
}
