namespace Backend.Hosting;

/// <summary>For trials: a line that takes only so many bytes a second, and one that breaks off after so many.</summary>
sealed class SlowStream(Stream line, int speed, long breaksAfter, Action breakOff) : Stream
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
            if (speed > 0) await Task.Delay(TimeSpan.FromSeconds(piece.Length / (double)speed), stop);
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
