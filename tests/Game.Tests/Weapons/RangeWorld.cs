using WeaponSystem;

namespace Game.Tests.Weapons;

static class RangeWorld
{
    /// <summary>The shooting range, open for half a second.</summary>
    public static World Open(params string[] arguments)
    {
        var world = new World(new() { IsHeadless = false, Arguments = arguments });
        world.Run(() =>
        {
            GameProgram.Define(world);
            world.Scenes.Load(ShootingRange.Name);
        });
        for (var frame = 0; frame < 30; frame++) world.Frame(1 / 60.0);
        return world;
    }
}
