using Game.Presentation;
using GameCore.Bots;
using GameCore.Tutorial;

/// <summary>All that can be checked without playing: references that don't resolve, and rules that a table breaks.</summary>
public static class GameCheck
{
    /// <summary>The faults of a world in which the game is defined, each in a sentence.</summary>
    public static List<string> Run(World world) =>
    [
        .. ContentCheck.Run(world), .. UnitCheck.Run(world), .. LooksCheck.Run(world), .. SpellTemplates.Check(world),
        .. BotCheck.Run(world), .. PopupSystem.PopupTemplates.Check(world), .. TutorialCheck.Run(world), .. NotificationSystem.ReminderCheck.Run(world),
        .. _Scripts.ShopSystem.ShopCheck.Run(world),
        .. EconomyCheck.Run(GameTables.Of(world.Options.AssetFolder)),
    ];
}
