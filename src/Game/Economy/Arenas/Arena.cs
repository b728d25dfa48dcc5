using GameCore.ProfileSystem;
using ItemSystem.Obtainables;

namespace GameCore.ArenaSystem;

/// <summary>A stage of the trophy road: where one fights, which cards one may find, and what waits along the way.</summary>
public sealed class Arena(ArenaRow row)
{
    public readonly string Name = row.Name;

    /// <summary>By which steps of the trophy road name it.</summary>
    public readonly string Id = row.Id.ToString();

    /// <summary>The map that its matches are played on.</summary>
    public readonly int MapID = (int)row.Type;
    public readonly AssetReference ArenaMinimapPrefabReference =
        World.Current.Content.Reference($"pictures/arenas/{row.Name.ToLowerInvariant()}");
    public readonly long TrophiesToUnlock = row.Trophies;

    /// <summary>Where its part of the road ends, also when no other arena begins there.</summary>
    public readonly long End = row.Road is [.., var last] ? last.At : row.Trophies;
    public readonly ArenaType arenaType = row.Type;

    /// <summary>What the player has been promised here; empty until the backend has told.</summary>
    public List<ArenaReward> Rewards { get; private set; } = [];

    /// <summary>The cards that can be found from here on.</summary>
    public List<Card> cardUnlocks => CardsList.Instance.AllCardsList.AllCards.FindAll(card =>
        GameTables.Current.Card(card.Name)?.Arena == arenaType);

    /// <summary>Those worth showing first.</summary>
    public IEnumerable<Card> RarestCards => cardUnlocks.OrderByDescending(static card => GameTables.Current.Card(card.Name)?.Rarity);

    /// <summary>"Arena 1".</summary>
    public string CurrentArenaName => $"Arena {(int)arenaType + 1}";

    /// <summary>The cards along the road, each once, and those that one may take instead behind the others.</summary>
    public List<Card> CardRewards =>
        [.. Rewards.SelectMany(static reward => reward.Obtainables)
            .Concat(Rewards.SelectMany(static reward => reward.OptionalObtainables))
            .Where(static item => item.Type == ObtainableType.Card)
            .Select(static item => item.ItemCard).OfType<Card>().Distinct()];

    public bool HasCardReward => CardRewards.Count > 0;

    /// <summary>A player's own copy, with rewards of its own.</summary>
    public Arena Clone()
    {
        var copy = (Arena)MemberwiseClone();
        copy.Rewards = [];
        return copy;
    }
}

/// <summary>A step of the road.</summary>
public sealed record ArenaReward(long TrophiesToUnlock)
{
    public List<IObtainable> Obtainables { get; init; } = [];

    /// <summary>What the player may take instead.</summary>
    public List<IObtainable> OptionalObtainables { get; init; } = [];
    public bool RewardObtained { get; set; }

    public IEnumerable<IObtainable> All => Obtainables.Concat(OptionalObtainables);

    public bool Selectable => OptionalObtainables.Count > 0;

    /// <summary>Whoever has been up there once may take it, also after losses.</summary>
    public bool IsClaimable => !RewardObtained && ProfileManager.Instance.MyProfileInfo?.HighestTrophies >= TrophiesToUnlock;

    public void GetReward() => Obtainables.ObtainMultiple(GetRewardResponse);

    public void GetRewardResponse(DataManagement.DataTransferObjects.ObtainResponse response)
    {
        if (response.Result) Obtainables.ForEach(static item => item.Obtained = true);
    }
}
