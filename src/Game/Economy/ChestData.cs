/// <summary>The pictures of the chests, closed and open.</summary>
public sealed class ChestData : ScriptableSingleton<ChestData>
{
    public List<AssetReference> sprites = [];

    public Task LoadChestSprites(List<Task> loadTasks)
    {
        foreach (var sprite in sprites)
            AddressableManager.LoadInto(AddressableManager.ChestSprites, sprite, "MainScene", loadTasks);
        return Task.CompletedTask;
    }

    /// <summary>Raised when the pictures have arrived: whoever shows chests takes them now.</summary>
    public event Action? ChestDatasSet;

    public void SetChestDatas() => ChestDatasSet?.Invoke();
}
