namespace GameCore.Bots;

/// <summary>How a bot puts its cards on the field.</summary>
public sealed partial class BotBrain
{
    const float NeutralStrip = 3, BuildingDepth = 6.5f, UnitDepth = 10, BaseDepth = 13;

    int Player => Side < 0 ? 0 : 1;

    /// <summary>A place of the field as the second player counts: its own half is that of larger z.</summary>
    public Vector3 Place(float x, float z) => SceneSetupManager.GameOrigin + new Vector3(x, 0, z) * Side;

    /// <summary>What the bot defends, and where it looks from.</summary>
    public Vector3 BotBaseOrigin => Place(0, BaseDepth);

    /// <summary>
    /// Where ground is to be captured, somebody has to be on his way always, be he cheap: whoever passes a line first has it.
    /// </summary>
    public bool IsScouting
    {
        get
        {
            if (GameModeManager.CurrentGameMode != GameMode.CaptureArea) return false;
            var units = ObjectiveTargetManager.Instance.AllUnits;
            for (var i = 0; i < units.Count; i++)
                if (units[i] is { UnitType: not UnitTypes.Building } unit && unit.State.Team == Team) return false;
            return true;
        }
    }

    /// <summary>Some way past a place, as seen from the base.</summary>
    public Vector3 Beyond(Vector3 place, Between distance)
    {
        var way = place - BotBaseOrigin;
        if (way.Length() > 1e-5f) place += Vector3.Normalize(way) * distance.Pick(World.Random);
        return place with { Y = 0 }; // those in the air too are met on the ground
    }

    /// <summary>The nearest point to a wish where it may play; without a card, where it may play any.</summary>
    public Vector3 MoveIntoPlayArea(Vector3 point, Card? card = null) =>
        SceneSetupManager.CurrentInstance.MoveIntoPlayArea(point, card, Player);

    /// <summary>Pays for a card of the hand and plays it. Tells whether it could.</summary>
    public bool PlayCard(Card card, Vector3 place)
    {
        if (Stand(card, place) is not { } play || !BotCardController.PlayCard(card)) return false;
        SendSpawnCardEvent(card, play);
        if (IsExplaining) Explain($"plays {card} for {card.manaCost}, {BotEnergyController.CurrentEnergy} left, "
            + $"at {place.X:0.0} {place.Z:0.0}. Threats: {Threats}. {Reason}");
        return true;
    }

    /// <summary>Plays any card at a place, for nothing: a lesson wants it there.</summary>
    public void ManualPlayCard(Card unit, Vector3 pos)
    {
        if (Stand(unit, pos) is { } play) SendSpawnCardEvent(unit, play);
    }

    /// <summary>Where the units of a card stand; none where they can't. At the zero point the card finds its place.</summary>
    PlayedCardInfo? Stand(Card card, Vector3 place)
    {
        if (place == default) place = GetPositionByCardType(card);
        PlacementRules.CalculateUnitPatternOffsets(card, Side > 0, out var offsets);
        var play = new PlayedCardInfo();
        for (var i = 0; i < card.unitCount; i++) play.SpawnPositions.Add(place + offsets[i]);
        if (PlayCheck.PutOnGround(play, card, Player) is not { } reason) return play;
        Explain($"can't play {card}: {reason}");
        return null;
    }

    void SendSpawnCardEvent(Card card, PlayedCardInfo play) =>
        PlayCardEvent.Post(card.Name, Team, new PlayedCardToken { PlayedCardInfoByteArray = play.ToByteArray() });

    // ---- Where a card goes that nobody has a place for ----

    Vector3 GetPositionByCardType(Card card) => Abilities.Of(card) switch
    {
        { IsUnit: true } can => RandomPlayPosition(can.IsBuilding),
        { Helps: true } => FindUnitPos(Opponent?.Id ?? 0),
        _ => FindUnitPos(Team),
    };

    Vector3 RandomPlayPosition(bool building) => Place(
        World.Random.Range(-PlacementRules.SideSpawnAreaLength, PlacementRules.SideSpawnAreaLength),
        World.Random.Range(NeutralStrip, building ? BuildingDepth : UnitDepth));

    /// <summary>Where the unit nearest to the base is that is an enemy of a team.</summary>
    Vector3 FindUnitPos(int enemyOf) => ObjectiveTargetManager.Instance
        .ClosestEnemyUnit(BotBaseOrigin, enemyOf, includeFlying: true, includeHidden: false, "", includeObjectives: true)
        ?.Self.Position ?? RandomPlayPosition(false);
}
