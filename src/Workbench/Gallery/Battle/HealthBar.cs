using Engine.Interface;
using Game.Look;
using static Game.Look.Widgets;

namespace Workbench.Gallery.Battle;

/// <summary>A bar on a board that stands in the world, with the level of what it belongs to.</summary>
static class HealthBar
{
    public static SceneObject Make(int side, float health, int level = 0)
    {
        var board = new SceneObject("Bar") { new Canvas { IsBoard = true } }
            .With(Bar(health, "", side == 0 ? Looks.BlueFill : new("#FF9A8F", "#E2405A", 8)).Stretch())
            .Sized(level == 0 ? 90 : 150, 26);
        if (level > 0) board.With(Plate(side == 0 ? Looks.Own : Looks.Foe, Label($"{level}", 32, Letters.Light))
            .Pin(new(0, 0.5f), -30, 0, 54, 54));
        return board;
    }
}
