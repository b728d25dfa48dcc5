using Engine.Graphics;

namespace GameCore;

/// <summary>Pictures of rewards, and which sprite atlases a scene needs.</summary>
public sealed class SpriteDatabase : ScriptableSingleton<SpriteDatabase>
{
    public RewardSprites rewardSprites = new();
    public List<SpriteDatabaseItem> Items = [];

    public RewardSprites RewardSprites => rewardSprites;

    public List<SpriteDatabaseItem> GetSpriteDatabaseItemsBySceneName(string sceneName) =>
        Items.FindAll(item => item.SceneNames.Contains(sceneName));

    public AssetReference? GetAtlasReferenceByItemName(string itemName) =>
        Items.Find(item => item.Name == itemName)?.Reference;
}

public sealed record SpriteDatabaseItem(string Name, List<string> SceneNames, AssetReference Reference)
{
    public override string ToString() => Name;
}

public sealed class RewardSprites
{
    public AssetReference? coin, gem;
    public List<AssetReference> chests = [];

    public Sprite? Coin => coin?.Find<Sprite>();
    public Sprite? Gem => gem?.Find<Sprite>();
    public Sprite?[] Chests => [.. chests.Select(chest => chest.Find<Sprite>())];
}
