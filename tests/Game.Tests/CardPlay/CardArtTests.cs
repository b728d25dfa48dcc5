using Engine.Graphics;
using GameCore.Multiplayer;

namespace Game.Tests.CardPlay;

/// <summary>The large picture of a card is in memory only while somebody sees it.</summary>
public class CardArtTests : TestWorld
{
    [Fact]
    public void The_large_picture_comes_and_goes_with_the_element()
    {
        foreach (var (key, width) in new[] { ("small", 2), ("large", 6) })
            world.Content.Define(key, () => new Texture(width, width, new byte[width * width * 4]));
        var card = new Card { ArtReference = world.Content.Reference("small"), ArtInfoReference = world.Content.Reference("large") };
        var needs = card.ArtReference.Load<Sprite>();
        world.Step();

        var art = new CardArt { Card = card };
        var shown = world.Spawn(new SceneObject("Popup") { art });
        Assert.Equal(2, art.Sprite!.Size.X);
        world.Step();
        Assert.Equal(6, art.Sprite!.Size.X);

        shown.Active = false;
        Assert.Equal(2, art.Sprite!.Size.X);
        shown.Active = true;
        art.Card = null; // before its picture has come
        world.Step();
        Assert.Null(art.Sprite);
        GC.KeepAlive(needs);
    }
}
