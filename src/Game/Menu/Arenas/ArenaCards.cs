using Engine.Interface;
using GameCore.ArenaSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A sheet over the road with all cards that can be found from an arena on.</summary>
sealed class ArenaCards : BoxPart
{
    const float Scale = 0.92f;

    readonly SceneObject grid = Grid(4, CardTile.Size * Scale, new(20, 24)).Padded(new(27, 24, 27, 40));
    readonly Text title = Title("");
    readonly ScrollView view;

    public ArenaCards()
    {
        view = Scroll(grid);
        var beside = new Button();
        beside.Clicked.Bind(Hide);
        Layer("ArenaCards", this,
            Layer("Dimming", new Shape(new(Palette.Dimming)), beside).Stretch(new Margins(-600)),
            Plate(Looks.Paper with { Radius = 64 },
                title.Pin(new(0.5f, 1), 0, -36),
                view.Stretch(new Margins(20, 136, 20, 16)),
                CloseButton(Hide).Pin(new(1, 1), 12, 28, 104, 104)).Named("Paper").Sized(1000, 1240)).Hidden();
    }

    public void Show(Arena arena)
    {
        title.Key = $"Menu.Arena.{arena.Name}";
        grid.DestroyChildren();
        foreach (var card in arena.RarestCards)
        {
            var shown = new UICard { IsBare = true };
            shown.SetCard(card);
            shown.Clicked.Bind(() => HeroInfoPopup.Open(card, shown.IsLocked));
            shown.Self.LocalScale = new(Scale);
            grid.With(Layer(card.Name, shown.Sized(CardTile.Size.X, CardTile.Size.Y)));
        }
        view.VerticalPosition = 1;
        Self.Active = true;
    }

    public void Hide() => Self.Active = false;
}
