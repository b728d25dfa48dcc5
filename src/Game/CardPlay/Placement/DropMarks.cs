using Engine.Graphics;
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>What answers a drop at once, while the server still decides: a ring on the ground, and the price.</summary>
static class DropMarks
{
    static readonly Color light = "#BFEBFF";

    /// <summary>Rings of radius 1, flat on the ground.</summary>
    sealed class Meshes
    {
        public readonly Mesh Ring = Shapes.Disc((0.8f, 0), (0.86f, 1), (0.94f, 1), (1, 0));
        public readonly Mesh Area = Shapes.Disc((0, 0.25f), (0.9f, 0.4f), (0.92f, 1), (1, 1));
    }

    static SceneObject Flat(Mesh mesh, float strength)
    {
        var material = new Material(Shader.Glow, light with { A = strength });
        return new SceneObject("Ring")
        {
            new SceneObject("Disc")
            {
                new MeshRenderer { Mesh = mesh, SharedMaterials = [material], CastsShadow = false },
            }.At(new(0, 0.08f, 0), new(90, 0, 0)),
        };
    }

    public static void Show(List<Vector3> places, int cost)
    {
        var world = World.Current;
        foreach (var place in places)
        {
            var ring = world.Spawn(Flat(world.Slot<Meshes>().Ring, 0.9f).At(place));
            ring.LocalScale = new(0.4f);
            ring.ScaleTo(2.2f, 0.4f, Ease.OutCubic).RealTime().Then(ring.Destroy);
        }
        BattleOverlay.Float($"-{cost}", places[0]);
    }

    /// <summary>Stands for a spell, which has no figure: the area that it will reach.</summary>
    public static SceneObject Aim(Card card)
    {
        var aim = Flat(World.Current.Slot<Meshes>().Area, 0.8f);
        var reach = AllCardsList.Instance?.GetStatDefinition(card.Name)?.ExplosionRange is [var first, ..] ? first : 2;
        aim.LocalScale = new(Math.Max(1, reach));
        return World.Current.Spawn(aim);
    }
}
