/*
 * Builds the row of five tabs at the lower edge and rearranges it when another page opens. Build
 * makes the buttons, gives the selector its plate and resting places, and sets everything for the
 * home page without motion. Show later runs the same Arrange with a duration, so both take their
 * positions from one formula. A tab's index is its page number throughout, in tabs, parts and
 * footerPosition.
 */
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The way to the pages of the menu, at the lower edge. The one that is open stands out, on a plate that follows.</summary>
public sealed class Footer : Scenelet
{
    /// <summary>
    /// Four resting tabs and the chosen one fill the row exactly: 4 * 202 + 272 = 1080.
    /// </summary>
    const float Height = 208, Tab = 202, Chosen = 272, Seconds = 0.25f, Grown = 1.5f;

    static readonly ShapeLook plateLook = new(Looks.Sun.Top, Looks.Sun.Bottom, 12) { Form = Looks.Gable, Rim = Color.White, RimWidth = 5 };
    static readonly TextLook quiet = new(Color.White.Fade(0.8f));

    /// <summary>In the order of the pages.</summary>
    static readonly (string Icon, string Words)[] tabs =
        [("shop", "Menu.Shop"), ("cards", "Menu.Cards"), ("battle", "Menu.Battle"), ("events", "Menu.Events"), ("clan", "Menu.Clan")];

    readonly ToggleButtonImages selector = new() { footerSelectorImage = new Shape(plateLook).Named("Selector").Pin(default, 0, 0, Chosen, Height + 24) };
    readonly List<(Button Button, Image Icon, Text Words)> parts = [];

    public IEnumerable<Button> Buttons => parts.Select(static part => part.Button);

    public static Footer Build(Action<int> onPage)
    {
        var footer = new Footer();
        var row = new SceneObject("Tabs") { footer, footer.selector, footer.selector.footerSelectorImage!.Self }.Pin(new(0.5f, 0), 0, 0, 1080, Height);
        for (var i = 0; i < tabs.Length; i++)
        {
            // Each round has its own copy for the closure; one over i itself would report 5 from
            // every button once the loop is over.
            var (page, (icon, words)) = (i, tabs[i]);
            var button = new ModifiedButton();
            button.Clicked.Bind(() => onPage(page));
            var (picture, label) = (Icon(icon, 92).Pin(new(0.5f), 0, 30, 92, 92), Label(words, 30, quiet).Pin(new(0.5f, 0), 0, 44));
            row.With(new SceneObject(words)
            {
                button, new TouchArea(), new UIObjectSoundSetter { SoundType = SoundType.BottomButtons }, picture, label,
            }.Pin(default, 0, 0, Tab, Height));
            footer.parts.Add((button, picture, label));
        }
        footer.selector.footerPosition = [.. tabs.Select((_, page) => new SceneObject("Place").Pin(default, page * Tab, 0, Chosen, Height + 24))];
        row.With(footer.selector.footerPosition);
        footer.Arrange(UIFitAndSlideController.Home, 0);
        // Upright scales this plate by PageScale later, so dividing by it here keeps the plate
        // 1080 wide in the end, while the row inside shrinks with the page.
        Plate(Looks.Dusk with { Radius = 0, ShadowDrop = -6 }, row).Named("Footer").Pin(new(0.5f, 0), 0, 0, 1080 / Portraits.PageScale, Height);
        return footer;
    }

    public void Show(int page) => Arrange(page, Seconds);

    void Arrange(int page, float seconds)
    {
        if (seconds == 0) Slide(selector.footerSelectorImage!.Self, page * Tab, 0, Ease.Linear);
        else selector.FooterSelectorTransform(page);
        for (var i = 0; i < parts.Count; i++)
        {
            var (button, icon, words) = parts[i];
            var isChosen = i == page;
            // Tabs before the chosen one stay, those after it move on by 70, and the chosen one by
            // 35, which centres it on the plate. With page 2 open the left edges are 0, 202, 439,
            // 676 and 878, and the plate covers 404 to 676.
            Slide(button.Self, i * Tab + (Chosen - Tab) * (i < page ? 0 : isChosen ? 0.5f : 1), seconds, Ease.OutCubic);
            words.Look = isChosen ? Letters.Dark : quiet;
            var (size, y) = isChosen ? (Grown, 54f) : (1, 30f);
            if (seconds == 0)
            {
                (icon.Self.LocalScale, icon.Self.Box().AnchoredPosition) = (new(size), new(0, y));
                words.Self.LocalScale = new(isChosen ? 1.2f : 1);
                continue;
            }
            // Tweens of an earlier change are stopped first, or they would pull the icon towards
            // its old size. The chosen icon then grows to 1.65 and settles at 1.5.
            icon.Self.KillTweens();
            icon.ScaleTo(isChosen ? size * 1.1f : size, seconds, Ease.OutCubic).SlideTo(new Vector2(0, y), seconds, Ease.OutCubic)
                .Then().ScaleTo(size, 0.1f).RealTime();
            words.ScaleTo(isChosen ? 1.2f : 1, seconds).RealTime();
        }
    }

    static void Slide(SceneObject element, float x, float seconds, Ease ease)
    {
        // x is a left edge, but the position is that of the pivot: 202 wide with a pivot of 0.5,
        // an edge at 404 becomes 505.
        if (seconds == 0) element.Box().AnchoredPosition = new(x + element.Box().Width * element.Box().Pivot.X, element.Box().AnchoredPosition.Y);
        else element.SlideTo(Axis.X, x + element.Box().Width * element.Box().Pivot.X, seconds, ease).RealTime();
    }
}
