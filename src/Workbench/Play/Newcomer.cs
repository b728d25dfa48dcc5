using Engine.Interface;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using GameCore.UI;
using PopupSystem;

namespace Workbench.Play;

/// <summary>Does in the menu what the game asks of newcomers, and sees whether it has taught them enough.</summary>
static class Newcomer
{
    const double SecondsToRead = 1.2, LongestWay = 8 * 60, LongestVisit = 90;

    /// <summary>Takes all lessons that are left, and does what the menu asks for after each.</summary>
    /// <param name="isWild">He also taps wherever he likes, and must get there all the same.</param>
    public static void Learn(PlayedGame game, bool isWild)
    {
        do
        {
            game.Person.WaitFor("a lesson or the menu", static () => IsInMenu || World.Current.Scenes.Active.Name == BattleScene.Name,
                120, () => game.Person.TapIfThere("Retry"));
            if (!game.Person.Sees(static () => IsInMenu)) game.PlayMatch(static () => { }); // the game itself has begun it
            game.Person.WaitForMenu();
            game.LookAround(0.5);
        }
        while (IsLedToBattle(game, isWild));
    }

    /// <summary>Touches what is offered. False when the game has let him go, and the next battle is a real one.</summary>
    static bool IsLedToBattle(PlayedGame game, bool isWild)
    {
        var (world, person) = (game.World, game.Person);
        var end = world.Time.RealNow + LongestVisit;
        while (person.Sees(static () => TutorialManager.IsTutorialActive && IsInMenu))
        {
            if (isWild) Play(person, world.Slot<Screen>().Size);
            else person.Wait(SecondsToRead);
            game.Shoot();
            if (world.Time.RealNow > end) throw new InvalidOperationException("The newcomer does not find his way out of the menu.");
            if (person.TapIfThere("Continue") || person.TapIfThere("Collect")) continue;
            Vector2? place = null;
            world.Run(() => place = !IsInMenu ? null : UITutorialController.Instance.Offered is { } offered ? person.Center(offered.Box())
                : PopupManager.Instance!.IsPopupActive(ChestOpeningPopup.Key) ? Screen.Current.Size / 2 : null);
            if (place is { } there) person.Press(there);
        }
        return person.Sees(static () => TutorialManager.IsNewcomer);
    }

    static void Play(Person person, Vector2 screen)
    {
        for (var taps = 0; taps < 6; taps++)
        {
            person.Press(screen * new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle()));
            person.Wait(0.15);
        }
    }

    static bool IsInMenu => World.Current.Scenes.Active.Name == MainScene.Name;

    /// <summary>Sees the first real battle begin.</summary>
    public static void Check(PlayedGame game)
    {
        game.Person.WaitForScene(BattleScene.Name);
        game.Person.WaitFor("the first second",
            static () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted && !TutorialManager.IsTutorialActive, 30);
        game.Shoot();
        game.World.Run(() =>
        {
            var (state, seconds) = (ProfileManager.Instance.UserGameStateDto, game.World.Time.RealNow);
            var levels = UserCardManager.Instance!.GetChosenDeck().Select(UserCardManager.Instance.LevelOfCard).Max();
            Console.WriteLine($"The first real battle begins after {seconds / 60:0.0} minutes, "
                + $"with {state?.HowManyTimeChestOpened} chests opened and a card of level {levels}.");
            if (seconds > LongestWay || levels < 2 || state?.HowManyTimeChestOpened is not > 0)
                throw new InvalidOperationException("That is not what a newcomer should know by then.");
        });
    }
}
