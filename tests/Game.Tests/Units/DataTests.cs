using GameData;
using Units;
using VelnorHttpService;

namespace Game.Tests.Units;

public class DataTests : TestWorld
{
    [Theory]
    [InlineData("Troll", "{ }", "the network knows no template")]
    [InlineData("Knight", """{ "Model": "giant" }""", "there is no model giant")]
    [InlineData("Knight", """{ "Legs": { "Speed": 3 }, "Brain": { "States": [] } }""", "no state for when no other")]
    [InlineData("Knight", """{ "Legs": { "Speed": 3 }, "Brain": { "States": [{ "Kind": "Default" }] } }""",
        "its card says speed 60")]
    [InlineData("LaserTower", """{ "Type": "Building", "Objective": "SideTower", "BurnsFor": 30 }""", "is no objective")]
    [InlineData("Bunker", """{ "Type": "Building" }""", "burns down")]
    [InlineData("BoomCar",
        """
        { "Deals": ["Spell"], "Suffers": ["Melee"],
          "Brain": { "States": [{ "Kind": "Default", "Do": [{ "Kind": "ExplodeSelf" }] }] } }
        """,
        "can't destroy itself")]
    [InlineData("Knight",
        """
        { "Brain": { "States": [
          { "Kind": "Default", "Do": [{ "Kind": "DealInstantDamage", "Tell": "AttackTarget" }] }] } }
        """,
        "seen twice")]
    [InlineData("Knight",
        """
        { "Brain": { "States": [
          { "Kind": "Default", "Do": [{ "Kind": "Slash", "damage": 1 }, { "Kind": "Slash", "damage": 2 }] }] } }
        """,
        "knows only the first")]
    public void A_unit_that_would_fail_in_silence_is_reported(string name, string text, string fault) =>
        Assert.Contains(UnitCheck.Run(world, UnitFiles.Parse<UnitRecord>(text) with { Name = name }), line =>
            line.Contains(fault));

    /// <summary>What a file doesn't say of a unit follows from whom it seeks.</summary>
    [Theory]
    [InlineData("Knight", "AttackTarget 4, WaitingToAttack 3, ChaseClosestUnit 2, Default 0")]
    [InlineData("CruiserTank", "AttackTarget 4, WaitingToAttack 3, ChaseClosestBuilding 2, Default 0")]
    [InlineData("ToxicTurret", "AttackTarget 4, ChaseClosestSoldier 2, Default 0")]
    public void Units_have_their_habits(string name, string states) =>
        Assert.Equal(states, string.Join(", ", UnitFiles.Of(world).Unit(name)!.Brain!.States.Select(state =>
            $"{state.Object.Name.Replace("StateObject", "")} {state.Priority}")));

    [Theory]
    [InlineData("""{ "Brain": { "States": [{ "Kind": "Dream" }] } }""")]
    [InlineData("""{ "Brain": { "States": [{ "Kind": "Default", "Do": [{ "Kind": "Wait", "Foor": 1 }] }] } }""")]
    [InlineData("""{ "Speed": 3 }""")]
    public void A_slip_in_a_file_is_an_error(string text) =>
        Assert.Throws<System.Text.Json.JsonException>(() => UnitFiles.Parse<UnitRecord>(text));

    [Fact]
    public void Tables_hold_numbers_for_every_level()
    {
        var tables = GameTables.Of(world.Options.AssetFolder);
        var knight = tables.Card("Knight")!.ToDto();
        Assert.Equal(14, knight.StatDefinitions!.MaxHp.Count);
        Assert.Equal(Numbers.Of("Knight").MaxHp, knight.StatDefinitions.MaxHp[0]);
        Assert.Equal(Numbers.Of("Knight").MaxHp * 1.05f, knight.StatDefinitions.MaxHp[2], 0.5f);
        Assert.Empty(knight.StatDefinitions.ExplosionRange);
        Assert.Equal(42, tables.Card("LaserTower")!.ToStats().StageDamages.Count);
        Assert.Equal(tables.Cards.Count, tables.Cards.Select(card => card.Id).Distinct().Count());
        var guard = tables.Towers.First(tower => tower.Type == TowerType.Guard).ToDto(3);
        Assert.Equal((3, Numbers.TowerHealth(2)), (guard.Level, guard.TowerStatsForAllLevels[1].HitPoints));
    }
}
