namespace GameCore.Bots;

/// <summary>
/// A player that never plays at random: it answers the busiest lane with the card that fits best, and pushes when it is
/// ahead or has energy to spare. Its hand is dealt as a person's is.
/// </summary>
public sealed class SimulatedPlayer
{
    const float SecondsToThink = 0.5f, Lane = 5.5f, HarmForEnergy = 230, FallenTower = 5000;

    readonly int team, forward;
    readonly DealtHand hand;
    double thinksAt;
    float pushedSide; // 0 between two pushes
    int tosses, built;

    public SimulatedPlayer(int team, bool isFirst, IReadOnlyList<Card> deck)
    {
        (this.team, forward) = (team, isFirst ? 1 : -1);
        hand = DealtHand.Deal(deck, World.Current.Random);
    }

    /// <summary>How much is going on in a lane, seen from this side.</summary>
    readonly record struct LaneView(float Side, float Threat, float Flying, int Crowd, float Support, float Nearest);

    public void Think()
    {
        var now = World.Current.Time.FixedNow;
        if (now < thinksAt || !ServerMatchManager.Instance.GamePlaying) return;
        thinksAt = now + SecondsToThink;
        if (ServerEnergyController.GetControllerByTeamID(team) is not { } energy) return;

        var (left, right) = (Look(-1), Look(1));
        var busiest = left.Threat > right.Threat ? left : right;
        var isPressed = busiest.Threat > busiest.Support * 1.1f;
        if (Build(energy) || Help(energy) || Cast(energy)) return;
        if (isPressed) Answer(busiest, energy);
        else if (pushedSide != 0 || energy.CurrentEnergy >= (IsAhead ? 6 : 8))
        {
            if (pushedSide == 0) pushedSide = Weaker(left, right);
            if (!Push(pushedSide, energy)) pushedSide = 0; // all is spent
        }
    }

    bool IsAhead => Objectives(team) > Objectives(5 - team);

    static int Objectives(int team) =>
        ServerPlayerManager.Instance!.GetPlayerInfoByConnectionId(team)?.TeamState?.AliveObjectiveCount ?? 0;

    /// <summary>Enemies that have come over the river, and the own units there, by what is left of them.</summary>
    LaneView Look(int side)
    {
        var view = new LaneView(side * Lane, 0, 0, 0, 0, float.MaxValue);
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
        {
            var place = unit.Self.Position;
            if (unit.IsObjective || MathF.Sign(place.X) is var at && at != side && at != 0) continue;
            var depth = place.Z * forward; // negative on the own side
            if (unit.State.Team == team) view = view with { Support = view.Support + (depth < 4 ? unit.CurrentHp : 0) };
            else if (depth < -2)
                view = view with
                {
                    Threat = view.Threat + unit.CurrentHp,
                    Flying = view.Flying + (unit.UnitType == UnitTypes.FlyingSoldier ? unit.CurrentHp : 0),
                    Crowd = view.Crowd + 1,
                    Nearest = Math.Min(view.Nearest, depth),
                };
        }
        return view;
    }

    void Answer(LaneView lane, ServerEnergyController energy)
    {
        var best = Best(energy, card => Fit(card, lane));
        if (best is null) return;
        if (best.type is Card.CardType.Spell or Card.CardType.Buff)
        {
            if (Target(lane) is { } target) Play(best, target);
            return;
        }
        // In front of what comes, but on the own ground; buildings nearer to the towers.
        var depth = Math.Clamp(lane.Nearest - (Abilities.Of(best).IsBuilding ? 4 : 3), -12, -4);
        Play(best, new(lane.Side * 0.8f, 0, depth * forward));
    }

    /// <summary>Builds on the foremost captured ground, every kind of tower in its turn, and keeps something for defence.</summary>
    bool Build(ServerEnergyController energy)
    {
        if (GameModeManager.CurrentGameMode != GameMode.CaptureArea) return false;
        var ground = CaptureAreaSceneSetupManager.Instance.ConstructionBases.Where(ground => ground.CanBuild(team))
            .MaxBy(ground => ground.Self.Position.Z * forward);
        if (ground is null || SceneSetupManager.TowersList is not { ConstructableTowerList: var towers }) return false;
        var tower = towers[built % towers.Count].TowerCard;
        if (tower.manaCost >= energy.CurrentEnergy) return false;
        built++;
        _ = ground.SpawnConstructionUnit(tower);
        return true;
    }

    /// <summary>Strengthens a group that has come over the middle.</summary>
    bool Help(ServerEnergyController energy)
    {
        if (Best(energy, static card => Abilities.Of(card).Helps ? 1 : 0) is not { } card) return false;
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
            if (!unit.IsObjective && unit.State.Team == team && unit.Self.Position.Z * forward > 2)
                (sum, count) = (sum + unit.Self.Position, count + 1);
        var isWorthIt = count >= (energy.CurrentEnergy >= 8 ? 1 : 3);
        if (isWorthIt) Play(card, (sum / count) with { Y = 0 });
        return isWorthIt;
    }

    /// <summary>Casts a spell where it does more harm than its energy would do otherwise.</summary>
    bool Cast(ServerEnergyController energy)
    {
        var (best, place, most) = (default(Card), default(Vector3), 1f);
        foreach (var card in hand.Cards)
        {
            if (card.manaCost > energy.CurrentEnergy || !card.canBePlayedOnEnemySide || Abilities.Of(card) is not { Strikes: true } can)
                continue;
            foreach (var victim in ObjectiveTargetManager.Instance.AllUnits)
            {
                if (victim.State.Team == team) continue;
                var harm = Harm(can, victim.Self.Position) / (card.manaCost * HarmForEnergy);
                if (harm > most) (best, place, most) = (card, victim.Self.Position, harm);
            }
        }
        if (best is not null) Play(best, place with { Y = 0 });
        return best is not null;
    }

    /// <summary>A tower that falls is worth more than what was left of it.</summary>
    float Harm(Abilities can, Vector3 place)
    {
        var harm = 0f;
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
        {
            var way = unit.Self.Position - place;
            if (unit.State.Team == team || MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Z)) > can.Reach) continue;
            var damage = unit.IsObjective ? can.TowerDamage : can.Damage;
            harm += unit.IsObjective && damage >= unit.CurrentHp ? FallenTower : Math.Min(damage, unit.CurrentHp);
        }
        return harm;
    }

    /// <summary>
    /// Sends a group from the towers, the slow and strong from behind them. Without a unit that attacks, a building goes
    /// up or a spell hits the tower: energy must not go to waste.
    /// </summary>
    bool Push(float side, ServerEnergyController energy)
    {
        if (Best(energy, static card => Drive(Abilities.Of(card))) is not { } card) return false;
        var can = Abilities.Of(card);
        if (can.IsUnit) Play(card, new(side * Lane, 0, (can.IsSlow ? -11 : -8) * forward));
        else if (ObjectiveTargetManager.Instance.FindNextObjective(team, new(side * Lane, 0, 0)) is { } target)
            Play(card, card.canBePlayedOnEnemySide ? target.Self.Position : new(side * Lane, 0, -4 * forward));
        return true;
    }

    static float Drive(Abilities can) => can switch
    {
        { Helps: true } => 0,
        { IsUnit: true, IsBuilding: false } => 2 + can.Strength,
        { IsUnit: true } => 2,
        { Strikes: false } => 300, // brings others
        _ => 1,
    };

    /// <summary>Where less is left of what stands in the way, or where own units already are.</summary>
    float Weaker(LaneView left, LaneView right)
    {
        var enemy = ObjectiveTargetManager.Instance.TeamObjectivesList.Find(objectives => objectives.teamId != team);
        var (first, second) = (Left(enemy?.leftTower) - left.Support / 4, Left(enemy?.rightTower) - right.Support / 4);
        return first < second ? -1 : first > second ? 1 : (tosses++ + team) % 2 * 2 - 1;

        float Left(BasicUnitBehaviour? tower) =>
            TeamObjectives.IsAlive(tower) ? tower!.CurrentHp : enemy?.mainBase?.CurrentHp ?? 0;
    }

    static float Fit(Card card, LaneView lane)
    {
        var can = Abilities.Of(card);
        if (can.Helps) return 0;
        if (can.Strikes && card.canBePlayedOnEnemySide) return 0; // cast when it is worth it
        if (!can.IsUnit) return lane.Crowd >= 3 ? can.Damage * lane.Crowd / card.manaCost / 4 : 0;
        if (!can.Fights) return 0;
        if (lane.Flying > lane.Threat / 2 && !can.HitsFlyers) return 0;
        var fit = can.Strength / MathF.Sqrt(card.manaCost);
        if (lane.Crowd >= 3 && can.HitsMany) fit *= 1.5f;
        if (lane.Crowd == 1 && lane.Threat > 1500 && can.Count > 1) fit *= 1.3f;
        return fit;
    }

    Card? Best(ServerEnergyController energy, Func<Card, float> rate)
    {
        Card? best = null;
        var most = 0f;
        foreach (var card in hand.Cards)
        {
            if (card.manaCost > energy.CurrentEnergy || rate(card) is var rating && rating <= most) continue;
            (best, most) = (card, rate(card));
        }
        return best;
    }

    /// <summary>The middle of the enemies in a lane.</summary>
    Vector3? Target(LaneView lane)
    {
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
            if (!unit.IsObjective && unit.State.Team != team && unit.Self.Position.X * lane.Side >= 0 && unit.Self.Position.Z * forward < 3)
                (sum, count) = (sum + unit.Self.Position, count + 1);
        return count > 0 ? sum / count : null;
    }

    void Play(Card card, Vector3 place)
    {
        place = SceneSetupManager.CurrentInstance.MoveIntoPlayArea(place, card, forward > 0 ? 0 : 1);
        PlacementRules.CalculateUnitPatternOffsets(card, forward < 0, out var offsets);
        var play = new PlayedCardInfo();
        for (var i = 0; i < card.unitCount; i++) play.SpawnPositions.Add(place + offsets[i]);
        if (PlayCheck.PutOnGround(play, card, forward > 0 ? 0 : 1) is not null) return; // it keeps to the rules that people play by
        PlayCardEvent.Post(card.Name, team, new PlayedCardToken { PlayedCardInfoByteArray = play.ToByteArray() });
        hand.Play(card);
    }
}
