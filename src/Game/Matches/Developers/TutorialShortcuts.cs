using GameCore.Tutorial;
using static Game.Look.Widgets;
using static GameCore.UI.DevelopersPage;

namespace GameCore.UI;

/// <summary>For developers, who have seen the tutorial often enough.</summary>
static class TutorialShortcuts
{
    public static SceneObject Build() => Lines(
        Line("All lessons", Button("Skip", Looks.Sun, TutorialManager.SkipTutorial, 32)),
        Line("The next lesson", Button("Skip one", Looks.Sun, TutorialManager.Skip1TutorialStep, 32)),
        Line("The match without its lessons", Button("Play", Looks.Leaf, static () => TutorialManager.EnterTutorial(dontEnableSequences: true), 32)));
}
