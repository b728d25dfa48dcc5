namespace Engine.Graphics;

/// <summary>
/// A little stage of its own, whose picture the interface shows: a hero that turns in a popup, a chest that opens. All
/// renderers, lights and cameras below its object stand here, and nobody else sees them. What is not covered is clear.
/// </summary>
public sealed class Studio : Scenelet
{
    /// <summary>In pixels of the picture.</summary>
    public Vector2 Size { get; init; } = new(512, 512);

    public Stage Stage => field ??= new() { Studio = this };

    /// <summary>What its camera sees. <see cref="Texture.Whole"/> is the sprite for the interface.</summary>
    public Texture Picture => field ??= new((int)Size.X, (int)Size.Y, []) { Name = $"Studio {Name}" };

    /// <summary>What a window draws it with, while it is shown.</summary>
    public IDisposable? DeviceCopy { get; set; }

    protected override void OnEnabled() => Stage.Of(World).Add(this);

    protected override void OnDisabled()
    {
        Stage.Of(World).Remove(this);
        DeviceCopy?.Dispose();
        DeviceCopy = null;
    }

    protected override void OnDestroyed() => Picture.Unload();
}
