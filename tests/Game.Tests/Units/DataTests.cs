using GameData;
using Units;
using VelnorHttpService;

namespace Game.Tests.Units;

public class DataTests : TestWorld
{
    [Fact]
    public void The_shipped_units_obey_all_rules() =>
        Assert.Equal([], UnitCheck.Run(world));

    [Fact]
    public void Tables_hold_numbers_for_every_level()
    {
        var tables = GameTables.Of(world.Options.AssetFolder);
        var knight = tables.Card("Knight")!.ToDto();
        Assert.Equal(14, knight.StatDefinitions!.MaxHp.Count);
        Assert.Equal(1400, knight.StatDefinitions.MaxHp[0]);
        Assert.Equal(1694, knight.StatDefinitions.MaxHp[2]);
        Assert.Empty(knight.StatDefinitions.ExplosionRange);
        Assert.Equal(42, tables.Card("LaserTower")!.ToStats().StageDamages.Count);
        Assert.Equal(tables.Cards.Count, tables.Cards.Select(card => card.Id).Distinct().Count());
        var guard = tables.Towers.First(tower => tower.Type == TowerType.Guard).ToDto(3);
        Assert.Equal((3, 2640), (guard.Level, guard.TowerStatsForAllLevels[1].HitPoints));
    }
}
