using static Engine.Interface.Elements;

namespace GameCore.Tutorial;

/// <summary>The sheet of paper that lies over a battle in which a newcomer learns.</summary>
static class TutorialSheet
{
    /// <summary>What it shows must be in memory.</summary>
    public static string[] Needs => [NarratorController.Picture];

    public static SceneObject InBattle(SceneObject hand)
    {
        var (narrator, hint) = (new NarratorController { StepsAside = true, CardBar = hand }, new TutorialOutlineCard());
        return Sheet("Tutorial", 3, new TutorialManager { NarratorController = narrator, tutorialOutlineCard = hint }, narrator, hint);
    }
}
