namespace Engine;

/// <summary>
/// What a window or a sound device made of an asset. It is freed on the world's thread: when the asset is unloaded, or
/// when nobody uses the asset any more and the garbage collector finds its copy.
/// </summary>
public abstract class DeviceCopy : IDisposable
{
    readonly SynchronizationContext home = SynchronizationContext.Current
        ?? throw new InvalidOperationException("Device copies are made while a world runs.");

    protected abstract void Free();

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Free();
    }

    ~DeviceCopy() => home.Post(static copy => ((DeviceCopy)copy!).Free(), this);
}
