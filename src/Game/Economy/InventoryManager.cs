/// <summary>The player's coins, gems and cards, as the backend keeps them.</summary>
public abstract class InventoryManager : Asset
{
    sealed class State
    {
        public InventoryManager? Instance;
    }

    /// <summary>The current inventory; none before the player is signed in.</summary>
    public static InventoryManager? Instance
    {
        get => World.Current.Slot<State>().Instance.OrNone();
        set => World.Current.Slot<State>().Instance = value;
    }

    /// <summary>Reads the inventory anew from the backend.</summary>
    public abstract void UpdateInventory();
}
