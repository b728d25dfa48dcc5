/*
 * Loads the chest pictures it is given into the chest store of AddressableManager, tells listeners
 * when somebody calls SetChestDatas, and looks single pictures up by version, colour and lid. The
 * lookups go by ChestPictures keys to the running world's content, not to the sprites list.
 */
using ChestSystem;
using Engine.Graphics;

/// <summary>The pictures of the chests, closed and open, by their colours.</summary>
public sealed class ChestData : ScriptableSingleton<ChestData>
{
    public List<AssetReference> sprites = [];

    /// <summary>
    /// The returned task is complete at once; the loads are tracked through loadTasks, so that is
    /// what a caller must await before SetChestDatas.
    /// </summary>
    public Task LoadChestSprites(List<Task> loadTasks)
    {
        foreach (var sprite in sprites)
            AddressableManager.LoadInto(AddressableManager.ChestSprites, sprite, MainScene.Name, loadTasks);
        return Task.CompletedTask;
    }

    /// <summary>Raised when the pictures have arrived: whoever shows chests takes them now.</summary>
    public event Action? ChestDatasSet;

    public void SetChestDatas() => ChestDatasSet?.Invoke();

    /// <summary>
    /// Colours stand for looks: V2 blue is "super", so its open picture is
    /// "pictures/treasure/chest_super_open".
    /// </summary>
    public Sprite? GetV2BlueClosed() => Find(ChestPictures.Of("super"));
    public Sprite? GetV2BlueOpen() => Find(ChestPictures.OpenOf("super"));
    public Sprite? GetV2YellowClosed() => Find(ChestPictures.Of("mega"));
    public Sprite? GetV2YellowOpen() => Find(ChestPictures.OpenOf("mega"));
    public Sprite? GetV2PurpleClosed() => Find(ChestPictures.Of("relic"));
    public Sprite? GetV2PurpleOpen() => Find(ChestPictures.OpenOf("relic"));
    public Sprite? GetV1BlueClosed() => Find(ChestPictures.Of("training"));
    public Sprite? GetV1BlueOpen() => Find(ChestPictures.OpenOf("training"));
    public Sprite? GetV1PurpleClosed() => Find(ChestPictures.Of("hyper"));
    public Sprite? GetV1PurpleOpen() => Find(ChestPictures.OpenOf("hyper"));

    static Sprite? Find(string key) => World.Current.Content.Find<Sprite>(key);
}
