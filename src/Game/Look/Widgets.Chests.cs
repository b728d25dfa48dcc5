using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    static readonly Vector2 slotSize = new(238, 262);

    /// <summary>The place of a chest: a button that says what its chest waits for.</summary>
    public static ModifiedButton ChestSlot(in ShapeLook look, Sprite? chest, params ReadOnlySpan<IScenePart?> below)
    {
        var words = Column(2, below).Pin(new(0.5f, 0), 0, 10);
        var shadow = GroundShadow(190, 34).Pin(new(0.5f, 0), 12, below.Length > 1 ? 86 : 62);
        var size = below.Length > 1 ? 176 : 216; // the less there is to say, the larger the chest
        var glow = below.Length > 1 ? null : Glow(Color.White.Fade(0.85f)).Pin(new(0.5f, 1), 0, -16, 238, 238);
        var picture = new Image { Sprite = chest, KeepsAspect = true, CatchesInput = false };
        var face = look with { Glint = default, Sheen = default, Radius = 40, LipShare = 0.055f };
        return Button(face, null, glow, shadow, picture.Pin(new(0.5f, 1), 0, 10, size, size), words)
            .Sounding(SoundType.ChestTapToUnlock)
            .Named("Chest").Sized(slotSize.X, slotSize.Y);
    }

    /// <summary>What something costs, on a white pill.</summary>
    public static SceneObject Price(string icon, string amount) =>
        Price(icon, Label(amount, 32));

    /// <summary>A price that changes while one looks at it.</summary>
    public static SceneObject Price(string icon, Func<int> amount, float size = 32) =>
        Price(icon, Label("", size).Follows(amount, static value => Texts.Number(value)));

    static SceneObject Price(string icon, Text amount) =>
        Plate(new(Color.White, 34) { RadiusShare = 0.46f }, Row(6, Icon(icon, amount.FontSize * 1.5f), amount))
            .Named("Price").Sized(amount.FontSize * 5.2f, amount.FontSize * 1.5f);

    /// <summary>The outline of what may come.</summary>
    public static Image Silhouette(Sprite? sprite, float size) => new Image
    {
        Sprite = sprite, KeepsAspect = true, CatchesInput = false, Look = new(Color.White) { Cover = "#7A72BC" },
    }.Sized(size, size);

    /// <summary>A place where something may come.</summary>
    public static SceneObject EmptySlot(params ReadOnlySpan<IScenePart?> parts) =>
        Plate(Looks.Empty, parts).Named("Empty").Sized(slotSize.X - 10, slotSize.Y - 10);
}
