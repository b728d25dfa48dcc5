namespace Engine.Tests;

/// <summary>What the calling thread allocates.</summary>
static class Allocated
{
    /// <summary>
    /// Bytes that some work takes. A collection, which any other test may cause, counts the free rest of the thread's own
    /// share as taken: then the work is measured again.
    /// </summary>
    public static long By(Action work)
    {
        while (true)
        {
            var (pauses, before) = (GC.GetTotalPauseDuration(), GC.GetAllocatedBytesForCurrentThread());
            work();
            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            if (bytes == 0 || GC.GetTotalPauseDuration() == pauses) return bytes;
        }
    }
}
