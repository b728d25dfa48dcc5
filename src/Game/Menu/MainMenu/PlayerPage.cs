using Engine.Interface;

namespace GameCore.UI;

/// <summary>Keeps a page true: it is built anew when what it says about the player has changed.</summary>
public sealed class PlayerPage : Scenelet
{
    public required Func<PlayerSummary> Player { get; init; }
    public required Func<PlayerSummary, SceneObject> Build { get; init; }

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
        if (shown is not null && player.SaysTheSameAs(shown)) return;
        page.OrNone()?.Destroy();
        shown = player;
        Self.With(page = Build(player));
    }
}
