/*
 * Shows the engine's eases and tweens in one scene that keeps moving by itself. In the upper grid,
 * Family lays the Plot curves of related eases over each other and sends a Runner along each. In
 * the lower grid, Stage puts an actor on a plate with a Director that starts its tween. Both kinds
 * of motion begin in OnStart, once the objects are in the scene, and repeat from there.
 */
using Engine.Interface;
using Game.Look;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery;

/// <summary>Above, every ease as a curve with a ball running along it; below, every kind of tween at work.</summary>
static class TweensPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new SceneDefinition("Tweens", () => [Page()], _ => Icons.Load()));
        world.Scenes.Load("Tweens");
    }

    /// <summary>
    /// The two grids come out nearly equally wide: 4 * 246 + 3 * 16 = 1032 and 5 * 193 + 4 * 16 =
    /// 1029.
    /// </summary>
    static SceneObject Page() => Sheet("Tweens", 0,
        Layer("Sky", new Shape(new() { Fill = Palette.Evening })),
        Column(20,
            Row(28, Title("Eases", Letters.Outlined),
                Legend("in", In), Legend("out", Out), Legend("in and out", InOut)),
            Grid(4, new(246, 232), new(16, 16), Eases()),
            Title("Tweens", Letters.Outlined),
            Grid(5, new(193, 280), new(16, 16), Tweens())).Pin(new(0.5f, 1), 0, -30));

    // ---- Eases ----

    static readonly Color In = "#7FD0FF", Out = "#FFE14A", InOut = "#FF7FAE";

    static SceneObject Legend(string words, Color color) =>
        Row(10, Plate(Ball(color)).Sized(28, 28), Label(words, 32, Letters.Outlined));

    /// <summary>
    /// A radius of 14 is half the legend's 28 units, which makes the plate there a circle.
    /// </summary>
    static ShapeLook Ball(Color color) => new(color, 14) { Rim = Color.White, RimWidth = 4 };

    /// <summary>
    /// Within a family the order must be in, out, in and out, because Family gives the colours of
    /// the legend by position.
    /// </summary>
    static SceneObject[] Eases() =>
    [
        Family("Linear", Ease.Linear),
        Family("Sine", Ease.InSine, Ease.OutSine, Ease.InOutSine),
        Family("Quad", Ease.InQuad, Ease.OutQuad, Ease.InOutQuad),
        Family("Cubic", Ease.InCubic, Ease.OutCubic, Ease.InOutCubic),
        Family("Quart", Ease.InQuart, Ease.OutQuart, Ease.InOutQuart),
        Family("Quint", Ease.InQuint, Ease.OutQuint, Ease.InOutQuint),
        Family("Expo", Ease.InExpo, Ease.OutExpo, Ease.InOutExpo),
        Family("Circ", Ease.InCirc, Ease.OutCirc, Ease.InOutCirc),
        Family("Back", Ease.InBack, Ease.OutBack, Ease.InOutBack),
        Family("Elastic", Ease.InElastic, Ease.OutElastic, Ease.InOutElastic),
        Family("Bounce", Ease.InBounce, Ease.OutBounce, Ease.InOutBounce),
        Family("Flash", Ease.InFlash, Ease.OutFlash, Ease.InOutFlash),
    ];

    /// <summary>
    /// Takes either a single ease, drawn in white, or up to three in the order of the legend; a
    /// fourth would find no colour.
    /// </summary>
    static SceneObject Family(string name, params ReadOnlySpan<Ease> eases)
    {
        ReadOnlySpan<Color> colors = eases.Length == 1 ? [Color.White] : [In, Out, InOut];
        // The field is smaller than its plate, which leaves room for the name and for eases such
        // as Back and Elastic that swing beyond their ends.
        var field = new SceneObject("Field").Stretch(new Margins(28, 46, 28, 90));
        for (var i = 0; i < eases.Length; i++)
            field.With(Layer("Plot", new Plot(eases[i]) { Color = Color.Lerp(Looks.Dusk.Bottom, colors[i], 0.6f) }));
        // A second loop puts the balls after all the curves instead of between them. Each is 20
        // wide and pinned at -10, so its centre starts on the corner of the field, where the curve
        // starts.
        for (var i = 0; i < eases.Length; i++)
            field.With(Plate(Ball(colors[i]), new Runner(eases[i])).Pin(default, -10, -10, 20, 20));
        return Plate(Looks.Dusk, field, Label(name, 32, Letters.Light).Pin(new(0.5f, 0), 0, 8));
    }

    /// <summary>The curve of an ease over its time.</summary>
    sealed class Plot(Ease ease) : Graphic
    {
        /// <summary>
        /// The curve is drawn as this many straight pieces; fewer would show corners in quick eases
        /// such as Bounce.
        /// </summary>
        const int Pieces = 80;

        protected override void Draw(DrawList list, Rect area)
        {
            // The transform is kept aside because each piece replaces it. The first piece starts
            // at the lower corner, the value 0 at time 0.
            var (place, look, from) = (list.Transform, new ShapeLook(Color, 3), area.Min);
            for (var i = 1; i <= Pieces; i++)
            {
                var t = i / (float)Pieces;
                // Time goes across and value goes up, both as shares of the area; a value above 1
                // ends up outside it.
                var to = area.Min + new Vector2(t, ease.At(t)) * area.Size;
                var way = to - from;
                // Turns the x axis along the piece, moves it to the piece's start and only then
                // applies the page's own transform. In another order the turn would swing the
                // piece around a different point.
                list.Transform = Matrix3x2.CreateRotation(MathF.Atan2(way.Y, way.X))
                    * Matrix3x2.CreateTranslation(from) * place;
                // The bar reaches 2.5 units past both ends, so that neighbours overlap and leave
                // no gap at a bend.
                list.Shape(new(-2.5f, -2.5f, way.Length() + 5, 5), look);
                from = to;
            }
            // Puts the transform back, or what is drawn next would be turned and moved like the
            // last piece.
            list.Transform = place;
        }
    }

    /// <summary>Runs along the curve: steadily to the right, by the ease upwards.</summary>
    sealed class Runner(Ease ease) : Scenelet
    {
        protected override void OnStart()
        {
            // The way is the size of the field, which can be read here because the ball has its
            // parent by now.
            var way = Self.Parent!.Box().Size;
            // Both slides take the same 1.6 seconds, so the ball's height at each moment is that
            // of the curve below it. It rests for 0.6 seconds before the next run.
            Self.SlideTo(Axis.X, way.X, 1.6f, Ease.Linear).SlideTo(Axis.Y, way.Y, 1.6f, ease).Then(0.6f).Repeat();
        }
    }

    // ---- Tweens ----

    static SceneObject[] Tweens() =>
    [
        Stage("Move", Icon("shard", 110), shard => shard
            .MoveBy(new(80, 0, 0), 0.8f, Ease.InOutCubic).Repeat(back: true), x: -40),
        Stage("Jump", Icon("coin", 96), coin => coin
            .JumpTo(coin.Position + new Vector3(76, 0, 0), height: 70, hops: 2, 0.9f)
            .Then(0.3f).Repeat(back: true), x: -38, y: -20),
        Stage("Scale", Icon("heart", 120), heart => heart
            .ScaleTo(1.25f, 0.14f).Then().ScaleTo(1, 0.3f, Ease.OutBack).Then(0.5f).Repeat()),
        Stage("Turn", Icon("sign_gear", 124), gear => gear.TurnBy(-Vector3.UnitZ, 120, 0.9f, Ease.InOutBack).Repeat()),
        Stage("Punch", Icon("gift", 130), gift => gift
            .PunchScale(new Vector3(0.25f, -0.25f, 0), 0.7f, vibrato: 7).Then(0.5f).Repeat()),
        Stage("Kick", Icon("sword", 134), sword => sword
            .PunchRotation(new(0, 0, 50), 0.9f, vibrato: 6).Then(0.4f).Repeat()),
        Stage("Shake", Icon("sign_lock", 120), padlock => padlock
            .ShakePosition(new(14, 0, 0), 0.5f, vibrato: 24).Then(0.7f).Repeat()),
        Stage("Fade", Icon("gem", 124), gem => gem.FadeTo(0, 0.6f, Ease.InOutSine).Then(0.15f).Repeat(back: true)),
        Stage("Tint", Icon("sign_star", 130), star => star
            .TintTo(InOut, 0.5f).Then(0.1f).TintTo(Out, 0.5f).Then(0.1f).TintTo(In, 0.5f)
            .Then(0.1f).Repeat(back: true)),
        Stage("Fill", Icon("trophy", 130), trophy => trophy
            .FillTo(0, 0).Then().FillTo(1, 1.2f, Ease.InOutCubic).Then(0.8f).Repeat()),
        Stage("Count", Counter(out var number), label => label
            .Run(0, 2500, 1.2f, n => number.Value = $"{n:0}", Ease.OutCubic).Then(0.6f).Repeat()),
        Stage("Resize", Plate(Looks.Sun).Sized(70, 70), plate => plate
            .ResizeTo(new(140, 70), 0.5f, Ease.OutBack).Then(0.1f).ResizeTo(new(140, 130), 0.5f, Ease.OutBack)
            .Then(0.3f).Repeat(back: true)),
        Stage("Space", Row(-60, Card(0), Card(2), Card(4)), hand => hand
            .SpaceTo(-28, 0.6f, Ease.OutBack).Then(0.5f).Repeat(back: true)),
        Stage("All at once", Icon("crown", 104), crown => crown // what shakes and swells on its way still arrives
            .MoveBy(new(80, 0, 0), 1.2f, Ease.InOutSine).PunchScale(0.3f, 1.2f, vibrato: 6)
            .ShakeRotation(new(0, 0, 16), 1.2f, vibrato: 12).Then(0.3f).Repeat(back: true), x: -40),
        Stage("Animator", Icon("boot", 130).With(new Animator(new() { States = [new(hop)] })), y: -16),
    ];

    /// <summary>
    /// A crouch, a leap and a landing. At 0.15 the body is wide and low (1.2 by 0.7), at 0.4 it is
    /// 70 units up, at 0.65 it is down again, and at 0.7 it is squashed once more. Each track ends
    /// on the value it began with, so the loop closes without a jerk.
    /// </summary>
    static readonly AnimationClip hop = new("Hop", loops: true)
    {
        { Aspect.Position, Axis.Y, (0, 0), (0.15f, 0), (0.4f, 70, Ease.OutQuad), (0.65f, 0, Ease.InQuad), (1.4f, 0) },
        { Aspect.Rotation, Axis.Z, (0, 0), (0.25f, 0), (0.4f, 10), (0.65f, 0), (1.4f, 0) },
        { Aspect.Scale, Axis.X, (0, 1), (0.15f, 1.2f), (0.25f, 0.9f), (0.4f, 1), (0.65f, 1), (0.7f, 1.2f), (0.85f, 1) },
        { Aspect.Scale, Axis.Y, (0, 1), (0.15f, 0.7f), (0.25f, 1.2f), (0.4f, 1), (0.65f, 1), (0.7f, 0.7f), (0.85f, 1) },
    };

    /// <summary>Somebody who shows one thing over and over.</summary>
    static SceneObject Stage(string name, IScenePart actor, Func<SceneObject, Tween>? play = null,
        float x = 0, float y = 0)
    {
        // The tween works on the object that carries the actor, the same one that is placed on the
        // plate.
        var self = actor.Carrier;
        // The 16 lifts the actor clear of its name: an offset of -20 ends at -4.
        self.Box().AnchoredPosition = new(x, y + 16);
        // Without a play function there is no Director; the Animator's stage moves by its own
        // clip.
        return Plate(Looks.Dusk, play is null ? null : new Director(() => play(self)), self,
            Label(name, 30, Letters.Light).Pin(new(0.5f, 0), 0, 6));
    }

    /// <summary>
    /// Holds the tween back until the scene starts, so that it isn't begun while the page is still
    /// being put together.
    /// </summary>
    sealed class Director(Action play) : Scenelet
    {
        protected override void OnStart() => play();
    }

    /// <summary>
    /// The rarity is an index into the frames. At 76 wide and a spacing of -60, a covered card
    /// shows 16 units; at -28 it shows 48.
    /// </summary>
    static SceneObject Card(int rarity) => Plate(Looks.Frames[rarity] with { Radius = 16 }).Sized(76, 104);

    /// <summary>
    /// Hands out the text twice: as the result, to be the actor of a stage, and through the out
    /// parameter, so that the tween can write the number into it.
    /// </summary>
    static Text Counter(out Text number)
    {
        number = Label("", 56, Letters.Outlined);
        number.CountsEvenly = true;
        return number;
    }
}
