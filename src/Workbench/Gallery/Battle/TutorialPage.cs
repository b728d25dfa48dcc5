/*
 * Sets the static state of TutorialManager first and only then enters the tutorial or fills the
 * menu, so that what opens finds the stage already chosen.
 */
using GameCore.Tutorial;
using VelnorHttpService;

namespace Workbench.Gallery.Battle;

/// <summary>What newcomers see, without a new account.</summary>
static class TutorialPage
{
    public static Action<World> Fill(TutorialTypes stage) => world =>
    {
        GameProgram.Define(world);
        TutorialManager.CurrentTutorial = stage;
        TutorialManager.EnterTutorial();
    };

    public static void FillMenu(World world)
    {
        (TutorialManager.MenuStage, TutorialManager.CurrentTutorial, TutorialManager.IsTutorialActive) = (1, TutorialTypes.Tutorial2, true);
        MenuPage.Fill(0)(world);
    }
}
