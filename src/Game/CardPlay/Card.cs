using Engine.Graphics;
using Engine.Sound;

namespace GameCore.Multiplayer;

/// <summary>Something with a picture that a card shows.</summary>
public interface IItemCard
{
    Sprite? CardSprite { get; }
}

/// <summary>What a playable card is: what it costs, what it puts on the field and how, and how it looks.</summary>
public partial class Card : Asset, IItemCard
{
    /// <summary>What a play of the card puts on the field.</summary>
    public enum CardType { Unit, Spell, Buff, Objective }

    public enum SpawnPattern { SideToSide, Circle }

    /// <summary>All units at once, or one after the other.</summary>
    public enum SpawnTiming { Instant, Sequential }

    public enum SpellAreaType { Circular, Rectangular }

    const string Scene = BattleScene.Name;

    public string backendID = "";
    public int manaCost;

    /// <summary>Empty when the table of texts has it.</summary>
    public string inGameName = "";

    /// <summary>What players see while they place the card.</summary>
    public AssetReference? clientUnitPrefabReference;

    /// <summary>
    /// What the server puts on the field: an entity for a unit, a plain object for a spell or a buff.
    /// </summary>
    public AssetReference? serverUnitPrefabReference;

    /// <summary>What the card's units bring along later.</summary>
    public List<AssetReference> additionalServerUnitReferences = [];
    public CardType type;
    public bool multipleDamage;
    public int multipleDamageCount;

    public bool isAirUnit, canBePlayedOnEnemySide;
    public bool usesNavMeshPlacement = true;
    public bool dontRegisterToServerUnitManager;
    public int unitCount = 1;
    public SpawnPattern spawnPattern;
    public float spawnRotationOffset;
    public float unitSpacingDistance = 2;
    public SpawnTiming spawnTiming;

    /// <summary>Seconds from one unit to the next.</summary>
    public float spawnInterval;
    public List<AudioClip> spawnAudios = [];
    public UnitAudioProfile? unitAudioProfile;
    public SpellAreaType spellAreaType;

    public Card() { }

    /// <summary>The card as the shipped tables have it, in the world that the caller runs in.</summary>
    public Card(CardRow row)
    {
        Name = row.Name;
        (backendID, manaCost, type) = (row.Id, row.Cost, Enum.Parse<CardType>(row.Plays));
        (unitCount, unitSpacingDistance, spawnInterval) = (row.Count, row.Spacing, row.Interval);
        spawnPattern = Enum.Parse<SpawnPattern>(row.Pattern);
        spawnTiming = row.Interval > 0 ? SpawnTiming.Sequential : SpawnTiming.Instant;
        canBePlayedOnEnemySide = row.Anywhere;
        FindFilm();
        if (row.ExplosionWidth > 0) spellAreaType = SpellAreaType.Rectangular;

        var world = World.Current;
        if (!world.Options.IsHeadless)
            (ArtReference, ArtInfoReference) = (CardFaces.Find(CardFaces.Small, row.Name), CardFaces.Find(CardFaces.Large, row.Name));
        if (!world.Options.IsHeadless) unitAudioProfile = UnitSounds.Find(world, row.Name);
        if (type is CardType.Spell or CardType.Buff)
        {
            usesNavMeshPlacement = false;
            if (SpellTemplates.UnitOf(row.Name) is { } unit)
                additionalServerUnitReferences = [world.Content.Reference(UnitTemplates.KeyOf(unit))];
            serverUnitPrefabReference = world.Content.Reference(SpellTemplates.KeyOf(row.Name));
            return;
        }
        clientUnitPrefabReference = serverUnitPrefabReference = world.Content.Reference(UnitTemplates.KeyOf(row.Name));
        var files = UnitFiles.Of(world);
        if (files.Unit(row.Name) is not { } record) return;
        multipleDamageCount = Game.Presentation.UnitLook.Of(world, row.Name).Bullets;
        multipleDamage = multipleDamageCount > 1;
        isAirUnit = record.Type == UnitTypes.FlyingSoldier;
        dontRegisterToServerUnitManager = record.Unseen; // its own controller does, once it can be seen
        additionalServerUnitReferences = [.. files.BroughtBy(record).Select(world.Content.Reference)];
    }

    /// <summary>What players call the card, in the language that is chosen now.</summary>
    public string InGameName
    {
        get
        {
            if (inGameName.Length > 0) return inGameName;
            var key = $"Card.{Name}";
            return Texts.Current[key] is var text && text != key ? text : Name;
        }
        set => inGameName = value;
    }

    // ---- The templates, loaded when they are first asked for ----

    public async Task<Template?> GetClientUnitPrefab() =>
        clientUnitPrefabReference is { } reference ? await reference.LoadAssetAsyncTaskIM<Template>(Scene) : null;

    public async Task<Template?> GetServerUnitPrefab() =>
        serverUnitPrefabReference is { } reference ? (await Load(reference)).Template : null;

    /// <summary>None, rather than an empty list, for a card that brings nothing along.</summary>
    public async Task<List<Template>?> GetExtraServerUnitPrefabs()
    {
        if (additionalServerUnitReferences.Count == 0) return null;
        var found = new List<Template>();
        foreach (var reference in additionalServerUnitReferences)
            if (await Load(reference) is ( >= 0, { } template)) found.Add(template);
        return found;
    }

    /// <summary>
    /// Templates that the network knows by a number are loaded once for all; the first to arrive stays.
    /// </summary>
    static async Task<(int Id, Template? Template)> Load(AssetReference reference)
    {
        var id = ZarnAddressablePrefabDatabase.Instance.GetZarnprefabIdByAsset(reference);
        var known = AddressableManager.ZarnPrefabDictionary;
        if (known.TryGetValue(id, out var found)) return (id, found);
        var template = await reference.LoadAssetAsyncTaskIM<Template>(Scene);
        if (id >= 0 && template is not null) known.TryAdd(id, template);
        return (id, template);
    }

    /// <summary>Whether both are the same card, also when they are not the same asset.</summary>
    public bool Equals(Card? other) => other is not null && other.Name == Name && other.backendID == backendID;

    public override string ToString() => Name;
}
