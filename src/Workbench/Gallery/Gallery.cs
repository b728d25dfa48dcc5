using Engine.Interface;

namespace Workbench.Gallery;

/// <summary>The pages of the gallery: each fills the active scene of a fresh world with what it shows.</summary>
static class Gallery
{
    public static readonly SortedDictionary<string, Action<World>> Pages = new()
    {
        ["battle"] = Battle.BattlePage.Fill,
        ["effects"] = Battle.EffectsPage.Fill,
        ["hud"] = Battle.HudPage.Fill,
        ["loading"] = LoadingPage.Fill,
        ["looks"] = Painted(LooksPage.Draw),
        ["match"] = Battle.MatchPage.Fill,
        ["menu"] = MenuPage.Fill,
        ["result"] = Battle.ResultPage.Fill,
        ["scene"] = Battle.ScenePage.Fill,
        ["skirmish"] = Battle.SkirmishPage.Fill,
        ["splash"] = GameProgram.Start,
        ["studio"] = Battle.StudioPage.Fill,
        ["text"] = Painted(TextPage.Draw),
        ["tweens"] = TweensPage.Fill,
        ["units"] = Battle.UnitsPage.Fill,
        ["versus"] = Battle.VersusPage.Fill,
        ["widgets"] = WidgetsPage.Fill,
    };

    /// <summary>A page that is drawn by hand rather than made of widgets.</summary>
    static Action<World> Painted(Action<Painter> draw) => world =>
        world.Spawn(Elements.Sheet("Page", 0, Elements.Layer("Picture", new Painting(draw))));

    sealed class Painting(Action<Painter> draw) : Graphic
    {
        readonly Painter painter = new();

        protected override void Draw(DrawList list, Rect area)
        {
            (painter.List, painter.Height) = (list, area.Height);
            list.Transform = Matrix3x2.CreateTranslation(area.Min) * list.Transform;
            draw(painter);
        }
    }
}
