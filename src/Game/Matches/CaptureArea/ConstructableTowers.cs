using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>The towers that can be built on captured ground, in the order of the menu.</summary>
public sealed class ConstructableTowers : Asset
{
    public sealed record ConstructableTower(int Id, Card TowerCard)
    {
        public Sprite? ButtonSprite { get; init; }
    }

    public List<ConstructableTower> ConstructableTowerList = [];

    /// <summary>Every card that is played as an objective.</summary>
    public static ConstructableTowers Of(AllCardsList? cards) => new()
    {
        ConstructableTowerList = [.. (cards?.CaptureAreaTowers ?? []).Select(static (card, id) => new ConstructableTower(id, card))],
    };
}
