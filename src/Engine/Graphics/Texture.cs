namespace Engine.Graphics;

/// <summary>A picture: rows of RGBA bytes, the top one first. A window keeps its own copy beside it.</summary>
public sealed class Texture(int width, int height, byte[] pixels) : Asset
{
    public int Width => width;
    public int Height => height;
    public byte[] Pixels { get; private set; } = pixels;

    /// <summary>Nobody changes or reads it: a window that has its copy may drop the pixels here.</summary>
    public bool IsFinal { get; init; }

    public void DropPixels()
    {
        Pixels = [];
        holds = null; // the file's data, which are the same pixels
    }

    /// <summary>The sprite that shows all of it.</summary>
    public Sprite Whole => field ??= new(this, new(0, 0, width, height)) { Name = Name };

    /// <summary>Sampled without blending between pixels, as palettes need it.</summary>
    public bool IsSharp { get; init; }

    /// <summary>Counts the changes of <see cref="Pixels"/>.</summary>
    public int Version { get; set; }

    /// <summary>What a window made of it; it is disposed with the texture.</summary>
    public IDisposable? DeviceCopy { get; set; }

    protected override void OnUnload() => DeviceCopy?.Dispose();
}
