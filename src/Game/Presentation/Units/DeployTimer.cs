using Engine.Interface;

namespace Game.Presentation;

/// <summary>The small clock over a unit that has just landed: when it has run down, the unit begins to fight.</summary>
public static class DeployTimer
{
    public const string Key = "Common/Timer";
    const float Side = 96, Scale = 0.0062f;

    static readonly ShapeLook face = new("#2A1A5E", Side / 2) { Rim = Color.White, RimWidth = 9 };

    public static void Define(Content content) => content.Define(Key, Make);

    static SceneObject Make()
    {
        var hand = new Image
        {
            Sprite = World.Current.Slot<HealthBars.Blank>().White, IsRadial = true, CatchesInput = false,
            Look = new(Color.White) { Radius = Side / 2 },
        };
        return new SceneObject("Timer")
        {
            new Canvas { IsBoard = true }, new TimerUI { timerRotate = hand },
        }.Sized(Side, Side).With(new Shape(face).Stretch(), hand.Stretch(16)).At(default, default, Scale);
    }
}
