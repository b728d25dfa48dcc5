using Engine.Sound;

namespace GameCore.Multiplayer;

/// <summary>The sounds that the match's display makes.</summary>
public sealed class BattleSounds : Scenelet
{
    sealed class State
    {
        public AudioSource? Source;
    }

    static readonly string[] names =
    [
        "battle_begin", "card_pick", "card_place", "countdown", "crown", "defeat", "draw", "error", "match_found", "victory",
    ];

    public static readonly string[] Needs = [.. names.Select(name => $"sounds/{name}")];

    public static void Play(string name) =>
        World.Current.Slot<State>().Source.OrNone()?.PlayOnce(World.Current.Content.Find<AudioClip>($"sounds/{name}"));

    protected override void OnCreated()
    {
        World.Slot<State>().Source = Self.Add(new AudioSource { Group = MixerGroup.UISfx });
    }
}
