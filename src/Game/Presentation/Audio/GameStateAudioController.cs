using Engine.Sound;

namespace GameCore.Audio;

/// <summary>Plays the music of the current game state. Others lend it what it can't know itself.</summary>
public static class GameStateAudioController
{
    sealed class State
    {
        public Func<AssetReference, string, Task<AudioClip?>>? Loader;
    }

    /// <summary>Loads a clip under a scene's name.</summary>
    public static Func<AssetReference, string, Task<AudioClip?>>? AddressableLoaderCallback
    {
        get => World.Current.Slot<State>().Loader;
        set => World.Current.Slot<State>().Loader = value;
    }
}
