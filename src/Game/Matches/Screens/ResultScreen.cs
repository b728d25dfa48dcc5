using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using GameCore.Multiplayer;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The end of a match: who has won, by how many crowns, and what the player takes home.</summary>
public static class ResultScreen
{
    const float Step = 0.08f;

    static readonly Gradient
        bright = new("#2A62E6", "#4E8DF6", "#8B8DF8", "#5A44BE", "#3D2A94"),
        dim = new("#3B3B8C", "#54539F", "#6A5CA8", "#45357F", "#2C2060");

    static readonly ShapeLook rays = new("#FFFFFF3A", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 14 };

    public static SceneObject Build(MatchSummary match, Action onContinue)
    {
        var hasWon = match.HasWon == true;
        var words = match.HasWon switch { true => "Result.Victory", false => "Result.Defeat", _ => "Result.Draw" };
        var onward = Button("Common.Continue", Looks.Sun with { RimWidth = 8 }, onContinue, 72)
            .Named("Continue").At(230, 1530, 620, 168);
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(
            Side(match.Enemy, false, match.EnemyCrowns).At(136, 90, 808, 116),
            Crown(match.Crowns > 1, 262, 14).At(126, 462, 262, 262),
            Crown(match.Crowns > 2, 262, -14).At(692, 462, 262, 262),
            Crown(match.Crowns > 0, 370, 0).At(355, 340, 370, 370),
            InTurn(Label(words, Letters.Result, Letters.Banner), 4).Pin(new(0.5f, 1), 0, -714),
            Side(match.Me, true, match.Crowns).At(136, 978, 808, 116),
            InTurn(onward, 12));
        for (var i = 0; i < match.Gains.Count; i++)
            page.With(InTurn(Plate(match.Gains[i]), 7 + i).At(60 + 328 * i, 1150, 304, 300));
        page.LocalScale = new(Portraits.PageScale);
        return Sheet("Result", 5,
            new Entrance { Sound = hasWon ? "victory" : match.HasWon == false ? "defeat" : "draw" }, new CanvasGroup(),
            Layer("Sky", new Shape(new(default) { Fill = hasWon ? bright : dim })),
            Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 0.7f), 0, 0, 2700, 2700),
            Glow(hasWon ? "#FFF1B090" : "#FFFFFF30").Pin(new(0.5f, 0.72f), 0, 0, 1000, 1000),
            Layer("Streaks", new FallingLight()),
            hasWon ? Layer("Confetti", new Confetti()) : null, page);
    }

    static SceneObject Side(PlayerInfo player, bool isOwn, int crowns)
    {
        var names = Column(-8, Label(ClientMatchManager.PlainName(player), 42, Letters.Light),
            Row(6, Icon("trophy", 44), Label($"{player.CurrentTrophies}", 34, Letters.Light))).Pin(new(0, 0.5f), 126, 2);
        names.Require<LineLayout>().Align = new(0, 0.5f);
        var row = Row(-2).Pin(new(1, 0.5f), -28, 4);
        for (var i = 0; i < 3; i++) row.With(SmallCrown(i < crowns));
        return Widgets.Plate(isOwn ? Looks.Own : Looks.Foe,
            Portraits.Face(isOwn, 92).Pin(new(0, 0.5f), 14, 0, 92, 92),
            names, row);
    }

    static Image SmallCrown(bool isWon)
    {
        var crown = Icon(isWon ? "crown" : "crown_plain", isWon ? 92 : 76);
        if (!isWon) (crown.Look, crown.Color) = (new(Color.White) { Cover = Palette.Shadow }, Color.White.Fade(0.3f));
        return crown.Sized(92, isWon ? 92 : 76);
    }

    /// <summary>One that was not won is only an outline in the sky.</summary>
    static Image Crown(bool isWon, float size, float tilt)
    {
        var crown = isWon ? Icon("crown", size) : Silhouette(Icons.Get("crown_plain"), size);
        if (!isWon) crown.Color = Color.White.Fade(0.35f);
        crown.Self.LocalAngles = new(0, 0, tilt);
        return InTurn(crown, isWon ? 2 : 0);
    }

    static SceneObject Plate(Gain gain) => Widgets.Plate(Looks.Paper,
        Note(gain.Words).Pin(new(0.5f, 1), 0, -22), GroundShadow(170, 34).Pin(new(0.5f, 0), 0, 92, 170, 34),
        Icon($"{gain.Icon}_plain", 118).Pin(new(0.5f, 0), 0, 104, 118, 118),
        Label(gain.Amount, 56).Pin(new(0.5f, 0), 0, 22));

    static T InTurn<T>(T element, int turn) where T : IScenePart =>
        element.With(new Appearing { After = 0.2f + turn * Step });

    sealed class Entrance : Scenelet
    {
        public required string Sound { get; init; }

        protected override void OnStart()
        {
            BattleSounds.Play(Sound);
            Self.Require<CanvasGroup>().Alpha = 0;
            Self.FadeGroupTo(1, 0.25f).RealTime();
        }
    }
}
