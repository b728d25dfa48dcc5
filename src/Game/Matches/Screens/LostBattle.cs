using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The match has ended without an end: says so, and leads back to the menu.</summary>
public static class LostBattle
{
    public static SceneObject Build(string words, Action onLeave) => Sheet("LostBattle", 5,
        Popup("Lost", new(820, 640), null,
            Icon("sign_offline", 150).Tinted("#FF9F43"), Heading("Battle.Lost"), Body(words),
            Button("Finding.Back", Looks.Sun, onLeave).Named("Continue").Sized(380, 128)));
}
