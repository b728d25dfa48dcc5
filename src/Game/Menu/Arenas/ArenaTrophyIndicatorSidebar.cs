using Engine.Interface;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>The piece of the rail that leads from one step up to the next. All of them read as one bar.</summary>
public sealed class ArenaTrophyIndicatorSidebar : BoxPart
{
    const float Middle = 540, Width = 50;

    static readonly ShapeLook rim = new(Color.White, 30), well = new(Palette.Well, 25), filled = new("#4E9FF9", 12), shine = new("#8AD3FF", 6);

    readonly long from;
    readonly float start, length;
    readonly SceneObject barFillImage;

    /// <param name="from">The trophies of the step below.</param>
    /// <param name="start">Where that one is, from the road's upper end.</param>
    public ArenaTrophyIndicatorSidebar(long from, long to, float start, float length)
    {
        (this.from, To, this.start, this.length) = (from, to, start, length);
        barFillImage = Layer("Fill", new Shape(filled), new Shape(shine).Stretch(new Margins(4, 4, 24, 4))).Pin(new(0.5f, 0)).Hidden();
        Layer("Rail", this, new Shape(rim).Stretch(new Margins(-5)), new Shape(well).Stretch(), barFillImage);
    }

    /// <summary>Whether nothing that is to be read stands on the right of its lower and upper end.</summary>
    public required (bool Below, bool Above) RoomOnRight { get; init; }

    public bool HasRoomOnRight(float trophies) => ShareOf(trophies) < 0.5f ? RoomOnRight.Below : RoomOnRight.Above;

    /// <summary>The trophies of the step above.</summary>
    public long To { get; }

    /// <summary>Puts it into a part of the road that begins at some height.</summary>
    public ArenaTrophyIndicatorSidebar Under(float top) => this.At(Middle - Width / 2, start - length - top, Width, length);

    public bool Holds(float trophies) => trophies >= from && trophies <= To;

    /// <summary>Where so many trophies are, from the road's upper end.</summary>
    public float PlaceOf(float trophies) => start - ShareOf(trophies) * length;

    public void FillBar(float trophies)
    {
        var height = ShareOf(trophies) * length;
        barFillImage.Active = height > 0;
        barFillImage.Box().Size = new(Width - 14, height);
    }

    float ShareOf(float trophies) => To > from ? Math.Clamp((trophies - from) / (To - from), 0, 1) : 1;
}
