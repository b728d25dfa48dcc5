namespace Engine.Sound;

/// <summary>
/// Keeps the sum of all sounds from clipping: it hears each block before it has to come out, and turns the sound down
/// in time and slowly up again.
/// </summary>
sealed class Limiter
{
    const float Ceiling = 0.97f;

    /// <summary>How much the gain recovers in a block: all of it in half a second.</summary>
    const float Recovery = 2f * Mixer.Block / Mixer.Rate;

    readonly float[] held = new float[Mixer.Block * 2];
    float heldNeed = 1, gain = 1;

    /// <summary>Takes a new block and leaves the one before it, limited, in its place.</summary>
    public void Process(Span<float> block)
    {
        var peak = 0f;
        foreach (var sample in block) peak = Math.Max(peak, Math.Abs(sample));
        var need = peak > Ceiling ? Ceiling / peak : 1;

        // Where two blocks meet, the gain suits both; between, it runs straight, so it suits every sample.
        var next = Math.Min(Math.Min(heldNeed, need), gain + Recovery);
        var step = (next - gain) / Mixer.Block;
        for (var i = 0; i < block.Length; i++)
        {
            var sample = held[i] * (gain + step * (i / 2));
            held[i] = block[i];
            block[i] = sample;
        }
        (heldNeed, gain) = (need, next);
    }
}
