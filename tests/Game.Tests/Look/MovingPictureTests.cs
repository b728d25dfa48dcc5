using Engine.Interface;
using GameCore;
using GameCore.AdressableManagement;
using GameCore.UI;

namespace Game.Tests.Look;

/// <summary>Pictures out of atlases, and those that move.</summary>
public sealed class MovingPictureTests : IDisposable
{
    readonly World world = new(new() { IsHeadless = false });
    readonly Image image = new();
    readonly ImageAnimator animator = new() { atlasType = AtlasType.DrillSpriteAnim };

    public MovingPictureTests()
    {
        GameProgram.Define(world);
        world.Run(() => world.Spawn(new SceneObject("Film") { image, animator }));
        world.Step();
    }

    public void Dispose() => world.Dispose();

    static int Held => AddressableManager.HeldFor("MainScene").Count;

    [Fact]
    public void A_film_is_in_memory_only_while_it_plays()
    {
        Assert.False(image.Enabled);
        world.Run(animator.SetSpriteAnim);
        world.Advance(0.5);
        Assert.True(image.Enabled);
        Assert.DoesNotContain(null, animator.images);
        HashSet<object?> seen = [];
        for (var i = 0; i < 29; i++)
        {
            world.Advance(0.1);
            seen.Add(image.Sprite);
        }
        Assert.InRange(seen.Count, 27, 29); // the steps of a test and of the film don't quite meet
        Assert.Equal(1, world.Run(static () => Held));
        world.Run(animator.ReleaseSpriteAnim);
        Assert.Equal((false, 0), (image.Enabled, world.Run(static () => Held)));
    }

    [Fact]
    public void Whoever_closes_the_page_before_its_film_has_come_leaves_nothing_behind()
    {
        world.Run(() =>
        {
            animator.SetSpriteAnim();
            animator.ReleaseSpriteAnim();
        });
        world.Advance(0.5);
        Assert.Equal((false, 0), (image.Enabled, world.Run(static () => Held)));
    }

    [Theory]
    [InlineData("coin", true)]
    [InlineData("nonsense", false)]
    public void An_image_takes_its_sprite_from_a_loaded_atlas(string sprite, bool isThere)
    {
        var (picture, taker) = (new Image(), new SpriteFromAtlas { atlasType = AtlasType.UIComponentsAtlasPack1, SpriteName = sprite });
        world.Run(() => AddressableManager.LoadAtlasesForScene("MainScene"));
        world.Advance(0.2);
        world.Run(() => world.Spawn(new SceneObject("Icon") { picture, taker }));
        world.Step();
        Assert.Equal((isThere, isThere), (picture.Sprite is not null, taker.SpriteLoadingTask.IsCompleted));
    }
}
