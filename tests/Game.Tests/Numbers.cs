using GameData;

namespace Game.Tests;

/// <summary>What the shipped tables say of a card, so that balancing it breaks no test.</summary>
static class Numbers
{
    public static CardRow Of(string card) => GameTables.Of(new WorldOptions().AssetFolder).Card(card)!;
    public static int Health(string card, int level = 1) => (int)Levels.At(Of(card).MaxHp, level);
    public static int TowerHealth(int level) =>
        (int)Levels.At(GameTables.Of(new WorldOptions().AssetFolder).Towers[0].HitPoints, level);
    public static int Damage(string card, int level = 1) => (int)Levels.At(Of(card).StandardDamage, level);
    public static int Healing(string card, int level) => (int)Levels.At(Of(card).HealAmount, level);
}
