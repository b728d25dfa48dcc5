using UseEnergyResult = GameCore.Multiplayer.ServerEnergyController.UseEnergyResult;

namespace GameCore.Multiplayer;

/// <summary>Turns played cards into units, spells and buffs.</summary>
public sealed partial class ServerUnitManager
{
    public delegate void CardSpawnHandler(Card card, BasicUnitBehaviour? bub, int team);

    /// <summary>What came of a play: a unit for each place, none where a spell or a buff went off.</summary>
    public sealed record CardPlayedResult(bool Successful, List<BasicUnitBehaviour?> ResultUnits)
    {
        public CardPlayedResult() : this(false, []) { }
    }

    sealed class Plays
    {
        public CardSpawnHandler? Spawned;
        public DateTime LastSpawn;
    }

    static Plays Now => World.Current.Slot<Plays>();

    /// <summary>Every card that can be played.</summary>
    public List<Card> allCards => AllCardsList.Instance?.CompleteList ?? [];

    /// <summary>Raised for each unit, spell or buff of a played card.</summary>
    public static event CardSpawnHandler OnServerCardSpawn
    {
        add => Now.Spawned += value;
        remove => Now.Spawned -= value;
    }

    public static DateTime LastCardSpawnTime
    {
        get => Now.LastSpawn;
        set => Now.LastSpawn = value;
    }

    /// <summary>
    /// A player, or a bot in this process, plays a card. What comes over the line is only a wish: it has to keep to the
    /// rules of the game.
    /// </summary>
    public override void OnEvent(PlayCardEvent evnt)
    {
        if (!Architecture.IsServer) return;
        if (allCards.Find(card => card.Name == evnt.CardName) is not { } card)
        {
            Log.Warning($"Team {evnt.TeamId} plays {evnt.CardName}, which is no card.");
            return;
        }
        if (ReadPlay(evnt.PlayCardToken) is not { } play) return;
        if (evnt.RaisedBy is { } connection && !IsTaken(connection, evnt.TeamId, card, play)) return;
        _ = Guarded(ProcessCardPlayedAction(evnt.TeamId, card, card.Name, play, true));
    }

    /// <summary>The player has shown the next card already, so he learns what he holds whether it is taken or not.</summary>
    static bool IsTaken(Connection sender, int team, Card card, PlayedCardInfo play)
    {
        var (refusal, player) = (PlayCheck.Refusal(sender.Id, team, card, play),
            ServerPlayerManager.Instance?.GetUserInfoByConnectionID(sender.Id));
        if (refusal is not null) Log.Warning($"Team {team} may not play {card.Name}: {refusal}.");
        if (player?.Hand is { } hand)
        {
            hand.Plays++;
            if (refusal is null) hand.Play(card);
            ServerPlayerManager.TellHand(sender, hand);
        }
        return refusal is null;
    }

    static PlayedCardInfo? ReadPlay(PlayedCardToken? token)
    {
        try
        {
            return PlayedCardInfo.FromByteArray(token?.PlayedCardInfoByteArray);
        }
        catch (FormatException error)
        {
            Log.Warning(error.Message);
            return null;
        }
    }

    /// <summary>Nobody waits for the work, so what goes wrong in it has to reach the log.</summary>
    static async Task Guarded(Task work)
    {
        try
        {
            await work;
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>
    /// Takes the energy and spawns the card. One that waits for its last point spawns when that has come, and counts as
    /// unsuccessful until then.
    /// </summary>
    public async Task<CardPlayedResult> ProcessCardPlayedAction(int teamId, Card receivedCard, string cardName,
        PlayedCardInfo playedCardInfo, bool canUseQueuedEnergy)
    {
        if (ServerPlayerManager.Instance?.GetPlayerInfoByConnectionId(teamId) is { IsBot: true })
            return new(true, await Spawn()); // it has paid from its own energy
        var energy = ServerEnergyController.GetControllerByTeamID(teamId)
            ?? throw new InvalidOperationException($"Team {teamId} has no energy.");
        return energy.UseEnergy(receivedCard.manaCost, () => _ = Guarded(Spawn()), canUseQueuedEnergy)
            == UseEnergyResult.Success ? new(true, await Spawn()) : new();

        Task<List<BasicUnitBehaviour?>> Spawn()
        {
            ServerStatisticsManager.Instance.SetOtherStats(teamId, receivedCard);
            return receivedCard.spawnTiming == Card.SpawnTiming.Sequential
                ? PlayMultipleSequentialUnit(cardName, teamId, receivedCard, playedCardInfo)
                : PlayMultipleInstantUnit(cardName, teamId, receivedCard, playedCardInfo);
        }
    }

    public Task<List<BasicUnitBehaviour?>> PlayMultipleInstantUnit(string cardName, int teamID, Card cardToPlay,
        PlayedCardInfo playedCardInfo) => PlayAll(cardName, teamID, cardToPlay, playedCardInfo, 0);

    public Task<List<BasicUnitBehaviour?>> PlayMultipleSequentialUnit(string cardName, int teamID, Card cardToPlay,
        PlayedCardInfo playedCardInfo) =>
            PlayAll(cardName, teamID, cardToPlay, playedCardInfo, cardToPlay.spawnInterval);

    async Task<List<BasicUnitBehaviour?>> PlayAll(string cardName, int team, Card card, PlayedCardInfo play,
        float interval)
    {
        var made = new List<BasicUnitBehaviour?>();
        foreach (var place in play.SpawnPositions.ToVector3List())
        {
            made.Add(await PlayCard(cardName, team, card, place));
            if (interval > 0) await World.Scheduler.Delay(interval, realTime: true);
        }
        return made;
    }

    public async Task<BasicUnitBehaviour?> PlayCard(string cardName, int teamID, Card card, Vector3 spawnPos)
    {
        BasicUnitBehaviour? unit = null;
        switch (card.type)
        {
            case Card.CardType.Unit or Card.CardType.Objective:
                unit = await PlayUnit(cardName, teamID, card, spawnPos);
                break;
            case Card.CardType.Spell:
                _ = Guarded(PlaySpell(cardName, teamID, card, spawnPos));
                break;
            case Card.CardType.Buff:
                _ = Guarded(PlayBuff(cardName, teamID, card, spawnPos));
                break;
        }
        try
        {
            Now.Spawned?.Invoke(card, unit, teamID);
            LastCardSpawnTime = World.Time.LocalNow;
        }
        catch (Exception error)
        {
            Log.Error($"{error.Message}\n{error.StackTrace}");
        }
        return unit;
    }

    public async Task<BasicUnitBehaviour?> PlayUnit(string cardName, int teamID, Card recievedCard, Vector3 spawnPos)
    {
        var template = await TemplateOf(recievedCard);
        var entity = Network.Current.Entities.Instantiate(UnitTemplates.IdOf(template.Name), spawnPos);
        var unit = entity.Get<BasicUnitBehaviour>();
        if (unit is not null) unit.UnitName = cardName;
        Prepare(entity, teamID, null);
        if (!recievedCard.dontRegisterToServerUnitManager) RegisterUnitWithTeam(entity, teamID);
        return unit;
    }

    async Task PlaySpell(string cardName, int teamID, Card card, Vector3 spawnPos)
    {
        var spell = (await TemplateOf(card)).Instantiate(spawnPos);
        spell.Get<ServerStatController>()?.SetupStatController(teamID, null);
        spell.Get<DragDropController>()?.ExitDragStateServer();
        spell.Require<ISpell>().SetupSpellServer(cardName, teamID, spawnPos);
    }

    async Task PlayBuff(string cardName, int teamID, Card card, Vector3 spawnPos)
    {
        var buff = (await TemplateOf(card)).Instantiate(spawnPos);
        buff.Get<ServerStatController>()?.SetupStatController(teamID, null);
        buff.Require<IBuff>().SetupBuffServer(cardName, teamID, spawnPos);
    }

    static async Task<Template> TemplateOf(Card card) =>
        await card.GetServerUnitPrefab() ?? throw new InvalidOperationException($"{card.Name} has no template.");
}
