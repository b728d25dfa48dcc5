using Engine.Sound;
using GameStateSystem;
using Models;

namespace GameCore.Multiplayer;

/// <summary>Plays while an opponent is looked for. When the player stays in the menu after all, its music comes back.</summary>
public sealed class SearchMusic : Scenelet
{
    ContentHandle<AudioClip>? load;

    protected override void OnStart()
    {
        load = AudioData.Instance.Match.Search?.Load<AudioClip>();
        if (load is null) return;
        load.Completed += load =>
        {
            if (!IsDestroyed && IsInMenu) AudioManager.Instance.PlayMusic(load.Result, loop: true);
        };
    }

    protected override void OnDestroyed()
    {
        if (IsInMenu) GameStateAudioController.Instance.OnStateChanged(GameState.MenuState);
        load?.Release();
    }

    static bool IsInMenu => GameStateManager.Instance?.CurrentGameState == GameState.MenuState;
}
