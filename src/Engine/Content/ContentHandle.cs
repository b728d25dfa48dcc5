using System.Runtime.CompilerServices;

namespace Engine;

public enum LoadStatus { Running, Succeeded, Failed }

/// <summary>How far a download has come, in bytes.</summary>
public readonly record struct DownloadStatus(long Total, long Downloaded)
{
    public bool IsDone => Downloaded >= Total;

    public float Fraction => IsDone ? 1 : (float)((double)Downloaded / Total);
}

/// <summary>
/// Something that the content system does for a caller, and the caller's claim on the result. It never throws: what
/// failed yields none, and says why in <see cref="Error"/>.
/// </summary>
public sealed class ContentHandle<T>
{
    readonly TaskCompletionSource<T?> done = new();
    readonly Func<float> progress;
    readonly Func<DownloadStatus> download;
    readonly Action? release;
    Action<ContentHandle<T>>? completed;

    internal ContentHandle(Func<float> progress, Func<DownloadStatus> download, Action? release = null) =>
        (this.progress, this.download, this.release) = (progress, download, release);

    public LoadStatus Status { get; private set; }
    public T? Result { get; private set; }
    public Exception? Error { get; private set; }
    public bool IsDone => Status != LoadStatus.Running;

    /// <summary>From 0 to 1, by the bytes that have been dealt with.</summary>
    public float Progress => IsDone ? 1 : progress();

    /// <summary>What had to be fetched from elsewhere for it.</summary>
    public DownloadStatus Download => download();

    /// <summary>False once it was released or has failed.</summary>
    public bool IsValid { get; private set; } = true;

    public Task<T?> Task => done.Task;

    public TaskAwaiter<T?> GetAwaiter() => done.Task.GetAwaiter();

    /// <summary>Raised once, on the world's thread; whoever comes late is called at once.</summary>
    public event Action<ContentHandle<T>> Completed
    {
        add
        {
            if (IsDone) value(this);
            else completed += value;
        }
        remove => completed -= value;
    }

    /// <summary>Gives the result back. It stays in memory for as long as anybody else uses it.</summary>
    public void Release()
    {
        if (!IsValid) return;
        IsValid = false;
        Result = default;
        release?.Invoke();
    }

    /// <summary>Does the work; the result arrives in the next step at the earliest, however near it was.</summary>
    internal async Task Run(Func<Task<T>> work, Logger log)
    {
        await System.Threading.Tasks.Task.Yield();
        try
        {
            var result = await work();
            Result = IsValid ? result : default;
            Status = LoadStatus.Succeeded;
        }
        catch (Exception error)
        {
            Error = error;
            Status = LoadStatus.Failed;
            Release();
            log.Error(error.Message);
        }
        try
        {
            completed?.Invoke(this);
        }
        catch (Exception error)
        {
            log.Exception(error);
        }
        done.SetResult(Result);
    }
}
