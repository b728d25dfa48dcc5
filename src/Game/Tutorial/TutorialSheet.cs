using Engine.Interface;
using static Engine.Interface.Elements;

namespace GameCore.Tutorial;

/// <summary>The sheet of paper that lies over battle and menu while a newcomer learns.</summary>
static class TutorialSheet
{
    /// <summary>Below the clock, and above the trophy road: where nobody has to press anything.</summary>
    static readonly (float Point, float Y) top = (1, -150), middle = (0, 880);

    /// <summary>What it shows must be in memory.</summary>
    public static string[] Needs => [NarratorController.Picture];

    public static SceneObject InBattle()
    {
        var (narrator, hint) = Parts(top, isInBattle: true);
        return Sheet("Tutorial", 3, new TutorialManager { NarratorController = narrator, tutorialOutlineCard = hint }, narrator, hint);
    }

    public static SceneObject InMenu()
    {
        var (narrator, hint) = Parts(middle, isInBattle: false);
        return Sheet("Tutorial", 3, new MenuTutorial { Narrator = narrator, Hint = hint }, narrator, hint);
    }

    /// <summary>On tablets the narrator is as much smaller as the page below her.</summary>
    static (NarratorController, TutorialOutlineCard) Parts((float Point, float Y) place, bool isInBattle)
    {
        var (narrator, scale) = (new NarratorController { StepsAside = isInBattle }, Portraits.PageScale);
        narrator.Box.Pivot = new(0.5f, place.Point);
        narrator.Self.LocalScale = new(scale);
        return (narrator.Pin(new(0.5f, place.Point), 0, place.Y * scale, 1080, NarratorController.Height), new());
    }
}
