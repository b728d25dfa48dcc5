using System.Globalization;
using _Utilities;
using Engine.Graphics;
using Engine.Interface;

namespace Foundation;

public class ExtensionsTests : TestWorld
{
    public ExtensionsTests() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    [Theory]
    [InlineData(-1_234_567, "-1,234,567")]
    [InlineData(9_999, "9,999")]
    [InlineData(10_000, "10K")]
    [InlineData(12_500, "12.5K")]
    [InlineData(99_999, "100K")]
    [InlineData(100_000, "100.0K")]
    [InlineData(9_999_999, "10000.0K")]
    [InlineData(10_000_000, "10M")]
    [InlineData(12_340_000, "12.3M")]
    [InlineData(123_456_789, "123.5M")]
    [InlineData(50_000L, "50,000")]
    [InlineData(999_999L, "1000.0K")]
    [InlineData(1_000_000L, "1.0M")]
    [InlineData(123_456_789L, "123.5M")]
    public void Counts_are_written_short(object number, string expected) => world.Run(() =>
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE"); // the system's language has no say
        Assert.Equal(expected, number is int small ? small.FormatNumber() : ((long)number).FormatNumber());
    });

    [Theory]
    [InlineData(370, 10, 30, 10)]
    [InlineData(20, 10, 30, 10)]
    [InlineData(21, 30, 10, 30)]
    [InlineData(-10, 10, 30, 350)]
    [InlineData(31, 10, 30, 31)]
    public void Angles_are_pushed_out_of_the_forbidden_band(float angle, float min, float max, float expected) =>
        Assert.Equal(expected, Extensions.ClampEulerAngles(angle, min, max), 3);

    [Theory]
    [InlineData("HTMLParser", true, "HTML Parser")]
    [InlineData("HTMLParser", false, "HTMLParser")]
    [InlineData("MainMenuPanel", false, "Main Menu Panel")]
    [InlineData("Main Menu", true, "Main Menu")]
    [InlineData(" ", true, "")]
    public void Names_become_sentences(string text, bool preserveAcronyms, string expected) =>
        Assert.Equal(expected, text.AddSpacesToSentence(preserveAcronyms));

    [Fact]
    public void Small_helpers_do_what_they_say()
    {
        Assert.Equal(("100", "1.234.567"), ("100".AddDotsToNumber(), "1234567".AddDotsToNumber()));
        Assert.Equal((15, 360), (0.5f.Remap(0, 1, 10, 20), Extensions.ClampAngle(725, 0, 360)));
        Assert.Equal(("ell", "no"), ("hello".ClampString(3, 1), "no".ClampString(3)));
        Assert.Equal((true, false), (5.IsBetween(5, 10), 5.IsBetween(10, 5)));
        Assert.Equal((1, -1), ("abc".IndexOf<char>('b'), "abc".FindIndex(c => c == 'x')));
        Assert.Equal("List[2] :\n[1]\n[2]\n", new[] { 1, 2 }.ConvertToString());
        Assert.Throws<ArgumentNullException>("items", () => ((IEnumerable<int>)null!).IndexOf(1));
    }

    [Fact]
    public void Chance_draws_one_number_whatever_the_odds() => world.Run(() =>
    {
        var twin = new World();
        for (var i = 0; i < 100; i++)
        {
            Assert.False(Extensions.CalculateRngChange(0));
            Assert.True(Extensions.CalculateRngChange(100));
        }
        for (var i = 0; i < 200; i++) twin.Random.Value();
        Assert.Equal(twin.Random.Value(), world.Random.Value());
        Assert.Throws<ArgumentOutOfRangeException>(() => new List<int>().PickRandom());
    });

    [Fact]
    public void An_arc_joins_its_ends_and_rises_between_them()
    {
        Vector3 start = new(0, 1, 0), level = new(10, 1, 0), above = new(10, 6, 0);
        Assert.Equal(new Vector3(5, 4, 0), Extensions.SampleParabola(start, level, 3, 0.5f));
        foreach (var end in new[] { level, above })
        {
            Assert.Equal(start, Extensions.SampleParabola(start, end, 3, 0));
            Assert.Equal(end, Extensions.SampleParabola(start, end, 3, 1));
        }
        var top = Extensions.SampleParabola(start, above, 3, 0.5f) - (start + above) / 2;
        Assert.Equal(3, top.Length(), 4);
        Assert.Equal(0, Vector3.Dot(top, above - start), 4);
        Assert.True(top.Y > 0);
    }

    [Fact]
    public void History_forgets_the_oldest()
    {
        var history = new Extensions.HistoryStack<string>(2);
        foreach (var item in new[] { "a", "b", "c" }) history.Push(item);
        Assert.Equal(["b", "c"], history.Items);
        Assert.Equal(["c", "b", null], new[] { history.Pop(), history.Pop(), history.Pop() });
    }

    [Fact]
    public void A_cooldown_is_ready_first_and_after_its_time()
    {
        var cooldown = new Cooldown(2);
        Assert.True(cooldown.IsReady);
        cooldown.EnterCooldown();
        cooldown.Step(1.5f);
        Assert.False(cooldown.IsReady);
        cooldown.Step(1.5f);
        Assert.Equal((true, 3), (cooldown.IsReady, cooldown.timer));
    }

    [Fact]
    public void A_wait_on_the_worlds_thread_runs_on_real_time()
    {
        var (asked, isOver) = (0, false);
        Task wait = null!;
        world.Time.Scale = 0;
        world.Run(() => wait = AsyncHelper.WaitWhile(() => ++asked > 0 && !isOver));
        world.Advance(1);
        Assert.InRange(asked, 15, 21);
        isOver = true;
        world.Advance(0.1);
        Assert.True(wait.IsCompletedSuccessfully);
    }

    [Fact]
    public async Task A_wait_on_another_thread_has_a_limit()
    {
        var asked = 0;
        await TaskExtensions.WaitUntil(() => ++asked == 3, frequency: 1, timeout: 10_000);
        await TaskExtensions.WaitWhile(() => throw new InvalidOperationException(), timeout: 10_000);
        await Assert.ThrowsAsync<TimeoutException>(() => TaskExtensions.WaitWhile(() => true, 1, timeout: 20));
    }

    [Fact]
    public void Objects_are_found_below_and_under_the_finger()
    {
        var button = new SceneObject("Button") { new TouchArea() }.At(0, 0, 100, 100);
        var canvas = new Canvas();
        var panel = new SceneObject("Panel") { button }.Stretch();
        world.Spawn(new SceneObject("Root") { canvas, new SceneObject("Other"), panel });
        world.Step();
        Assert.Same(button, canvas.Self.FindInAllChildren("Button"));
        Assert.Null(canvas.Self.FindInAllChildren("Root"));
        Assert.Equal("/Root/Panel/Button", button.GetFigurelPath());
        Assert.True(canvas.IsPointerOverUIObject(new Vector2(50, 1900)));
        Assert.False(new List<Canvas> { canvas }.IsPointerOverUIObject(new(150, 1900)));
    }

    [Fact]
    public void A_surface_changes_between_solid_and_fading()
    {
        var material = new Material(Shader.Diffuse);
        material.ToFadeMode();
        Assert.Equal((Blending.Fade, 3000), (material.Blending, material.Queue));
        material.ToOpaqueMode();
        Assert.Equal((Blending.Opaque, 2000), (material.Blending, material.Queue));
    }
}
