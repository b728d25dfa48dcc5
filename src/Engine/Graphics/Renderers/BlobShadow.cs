namespace Engine.Graphics;

/// <summary>The soft dark spot on the ground that ties a thing to it, wherever the thing is above.</summary>
public sealed class BlobShadow : Renderer
{
    public BlobShadow() => CastsShadow = false;

    public float Radius { get; set; } = 0.85f;

    /// <summary>How dark its middle is.</summary>
    public float Strength { get; set; } = 0.6f;

    /// <summary>How far above the stage's floor the ground is here.</summary>
    public float GroundHeight { get; set; }

    public override void Show(View view)
    {
        var place = Self.Position with { Y = Stage.Floor + GroundHeight + 0.03f };
        if (view.IsForShadows || !view.Sees(place, Radius)) return;
        var shapes = World.Slot<Shapes>();
        var instance = new Instance
        {
            X = new(Radius, 0, 0, place.X), Y = new(0, 0, -Radius, place.Y), Z = new(0, Radius, 0, place.Z),
            Surface = shapes.BlobMaterial.Surface,
        };
        instance.Surface.Tint = new(0, 0, 0.03f, Strength);
        view.Add(shapes.Spot, 0, shapes.BlobMaterial, instance);
    }
}
