namespace Engine;

/// <summary>
/// A number that chance picks between two others: <c>Size = (0.2f, 0.4f)</c>, or one that is always the same.
/// </summary>
public readonly record struct Between(float Min, float Max)
{
    public static implicit operator Between(float value) => new(value, value);
    public static implicit operator Between((float Min, float Max) range) => new(range.Min, range.Max);

    public float Pick(RandomSource random) => Min == Max ? Min : random.Range(Min, Max);
}
