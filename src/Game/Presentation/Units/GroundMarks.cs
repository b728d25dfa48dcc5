using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// Rings about a unit, which are hidden until a player places a card: how far a ghost will reach, and which enemies reach
/// the ghost.
/// </summary>
sealed class GroundMarks
{
    const float Height = 0.2f; // above the grass, which isn't even

    readonly Mesh reach = Shapes.Disc((0, 0.1f), (0.46f, 0.16f), (0.475f, 0.9f), (0.495f, 0.9f), (0.5f, 0));
    readonly Mesh alarm = Shapes.Disc((0, 0.7f), (0.3f, 0.5f), (0.4f, 0.3f), (0.42f, 1), (0.5f, 0));
    readonly Material reachLight = new(Shader.Glow, "#BFEBFF"), alarmLight = new(Shader.Sprite, "#FF2E3CC0"),
        ownLight = new(Shader.Sprite, "#2B9BFF90");

    /// <summary>Of diameter 1: scaled by twice a unit's range it tells the truth.</summary>
    public static SceneObject Range(World world) => Make(world.Slot<GroundMarks>().reach, world.Slot<GroundMarks>().reachLight, 1);

    public static SceneObject Alert(World world, float width) =>
        Make(world.Slot<GroundMarks>().alarm, world.Slot<GroundMarks>().alarmLight, width);

    /// <summary>Where a spell that is still on its way will strike.</summary>
    public static SceneObject Target(World world, bool isEnemy, bool isRound)
    {
        var (shapes, marks) = (world.Slot<DropMarks.Meshes>(), world.Slot<GroundMarks>());
        return Make(isRound ? shapes.Round : shapes.Straight, isEnemy ? marks.alarmLight : marks.ownLight, 1);
    }

    static SceneObject Make(Mesh mesh, Material light, float width)
    {
        var mark = new SceneObject("Mark")
        {
            new SceneObject("Disc")
            {
                new MeshRenderer { Mesh = mesh, SharedMaterials = [light], CastsShadow = false },
            }.At(default, new(90, 0, 0)),
        }.At(new(0, Height, 0), default, width);
        mark.Active = false;
        return mark;
    }
}
