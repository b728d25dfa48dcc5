using Engine.Interface;

namespace GameCore.UI;

/// <summary>Keeps a page true: it is built anew when what it says about the player has changed.</summary>
public sealed class PlayerPage : Scenelet
{
    public required Func<PlayerSummary> Player { get; init; }

    /// <summary>Makes the page from how the player stands, and how he stood when he looked last.</summary>
    public required Func<PlayerSummary, PlayerSummary, SceneObject> Build { get; init; }

    /// <summary>It outlives the menu: a battle lies between.</summary>
    sealed class Memory
    {
        public PlayerSummary? Seen;
    }

    PlayerSummary? shown;
    SceneObject? page;

    protected override void OnCreated() => Refresh();

    protected override void OnEnabled() => StartRoutine(Watch());

    IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            Refresh();
        }
    }

    void Refresh()
    {
        var player = Player();
        if (shown is not null && (player == shown || Input.Current.Touches.Count > 0)) return; // no tap is lost
        page.OrNone()?.Destroy();
        shown = player;
        var memory = World.Slot<Memory>();
        Self.With(page = Build(player, memory.Seen ?? player));
        memory.Seen = player;
    }
}
