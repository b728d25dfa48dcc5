namespace GameCore.Multiplayer;

/// <summary>The name under which this process meets others: a player's, or a match server's.</summary>
public sealed class RuntimeData : PersistentAutoSingleton<RuntimeData>
{
    public new string Name = "";

    /// <summary>The main panel's first opening in this visit to the menu is still to come.</summary>
    public bool IsInitialOpening = true;
}
