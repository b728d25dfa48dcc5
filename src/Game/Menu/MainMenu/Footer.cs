using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The pages of the menu at the lower edge. The one that is open stands out; a lock lies on those that are not there yet.</summary>
public static class Footer
{
    const float Height = 208, Tab = 202, Chosen = 272;

    static readonly (string Icon, string Words, bool IsOpen)[] pages =
        [("shop", "Menu.Shop", false), ("cards", "Menu.Cards", false), ("battle", "Menu.Battle", true), ("events", "Menu.Events", false), ("clan", "Menu.Clan", false)];

    public static SceneObject Build(Action onClosed)
    {
        var bar = Plate(Looks.Dusk with { Radius = 0, ShadowDrop = -6 }).Named("Footer").Pin(new(0.5f, 0), 0, 0, 1080 / Portraits.PageScale, Height);
        var x = (bar.Box().Width - 1080) / 2;
        foreach (var (icon, words, isOpen) in pages)
        {
            var width = isOpen ? Chosen : Tab;
            bar.With((isOpen ? Open(icon, words) : Closed(icon, words, onClosed)).Pin(default, x, 0, width, isOpen ? Height + 24 : Height));
            x += width;
        }
        return bar;
    }

    static readonly ShapeLook chosen = new(Looks.Sun.Top, Looks.Sun.Bottom, 12) { Form = Looks.Gable, Rim = Color.White, RimWidth = 5 };

    static SceneObject Open(string icon, string words) => Plate(chosen,
        Icon(icon, 140).Pin(new(0.5f, 1), 0, 12, 150, 150), Label(words, 38).Pin(new(0.5f, 0), 0, 36)).Named(words);

    static SceneObject Closed(string icon, string words, Action onPress)
    {
        var button = new Button();
        button.Clicked.Bind(onPress);
        return new SceneObject(words)
        {
            button, new TouchArea(), new UIObjectSoundSetter { SoundType = SoundType.BottomButtons },
            Icon(icon, 92).Pin(new(0.5f, 1), 0, -22, 92, 92), Label(words, 30, new(Color.White.Fade(0.8f))).Pin(new(0.5f, 0), 0, 44),
        };
    }
}
