namespace Backend.Hosting;

/// <summary>For trials: lets only so many bytes pass in a second, whoever sends them. 0 sets no limit.</summary>
sealed class Narrows(int speed)
{
    readonly Lock gate = new();
    long free;

    public async Task Pass(int bytes, CancellationToken stop)
    {
        if (speed == 0) return;
        long wait;
        lock (gate)
        {
            var now = Environment.TickCount64;
            free = Math.Max(free, now) + bytes * 1000L / speed;
            wait = free - now;
        }
        await Task.Delay((int)wait, stop);
    }
}

/// <summary>For trials: a line that is slow, or breaks off after so many bytes.</summary>
sealed class SlowStream(Stream line, Narrows narrows, long breaksAfter, Action breakOff) : Stream
{
    const int Piece = 16 << 10;

    long sent;

    public override async ValueTask WriteAsync(ReadOnlyMemory<byte> data, CancellationToken stop = default)
    {
        for (var at = 0; at < data.Length; at += Piece)
        {
            var piece = data[at..Math.Min(data.Length, at + Piece)];
            if (breaksAfter > 0 && (sent += piece.Length) > breaksAfter)
            {
                breakOff();
                return;
            }
            await line.WriteAsync(piece, stop);
            await narrows.Pass(piece.Length, stop);
        }
    }

    public override Task WriteAsync(byte[] data, int offset, int count, CancellationToken stop) =>
        WriteAsync(data.AsMemory(offset, count), stop).AsTask();

    public override Task FlushAsync(CancellationToken stop) => line.FlushAsync(stop);

    public override bool CanRead => false;
    public override bool CanSeek => false;
    public override bool CanWrite => true;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }
    public override void Flush() => line.Flush();
    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => line.Write(buffer, offset, count);
}
