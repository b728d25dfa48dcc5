using System.Reflection;

namespace Engine.Tests.Motion;

public class CurveTests
{
    public static TheoryData<string> Eases =>
        [.. typeof(Ease).GetFields(BindingFlags.Public | BindingFlags.Static).Select(f => f.Name)];

    static Ease Named(string name) => (Ease)typeof(Ease).GetField(name)!.GetValue(null)!;

    [Theory, MemberData(nameof(Eases))]
    public void Every_ease_starts_at_0_ends_at_1_and_never_jumps(string name)
    {
        var ease = Named(name);
        Assert.Equal(0, ease.At(0), 1e-4f);
        Assert.Equal(1, ease.At(1), 1e-4f);
        for (var (i, last) = (1, 0f); i <= 1000; i++)
        {
            var now = ease.At(i / 1000f);
            Assert.True(MathF.Abs(now - last) < 0.06f, $"{name} jumps at {i / 1000f}");
            last = now;
        }
    }

    [Theory]
    [InlineData("InQuad", 0.5, 0.25)]
    [InlineData("OutQuad", 0.5, 0.75)]
    [InlineData("InOutCubic", 0.25, 0.0625)]
    [InlineData("OutSine", 0.5, 0.7071)]
    [InlineData("InBack", 0.4, -0.0995)]
    [InlineData("OutBounce", 0.545454, 0.75)]
    [InlineData("Flash", 0.4, 0)]
    [InlineData("Flash", 0.6, 1)]
    public void Eases_keep_their_known_values(string name, float t, float expected) =>
        Assert.Equal(expected, Named(name).At(t), 1e-3f);

    [Fact]
    public void A_curve_goes_through_its_keys_and_never_beyond()
    {
        var curve = new Curve((0, 0), (1, 1), (2, 1), (3, 5), (4, 2, Ease.Linear));
        foreach (var key in curve.Keys) Assert.Equal(key.Value, curve.At(key.Time), 1e-5f);
        for (var time = 0f; time < 2; time += 0.01f) Assert.InRange(curve.At(time), 0, 1.0001f);
        Assert.Equal(3.5f, curve.At(3.5f), 1e-4f);
        Assert.Equal(0, curve.At(-1));
        Assert.Equal(2, curve.At(9));
    }
}
