using Engine.Graphics;
using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>What answers a drop at once, while the server still decides: a ring on the ground, and the price.</summary>
static class DropMarks
{
    static readonly Color light = "#BFEBFF";

    /// <summary>Flat on the ground. A spell's area has the size 1.</summary>
    internal sealed class Meshes
    {
        public readonly Mesh Ring = Shapes.Disc((0.8f, 0), (0.86f, 1), (0.94f, 1), (1, 0));
        public readonly Mesh Round = Shapes.Disc((0, 0.25f), (0.46f, 0.4f), (0.47f, 1), (0.5f, 1));
        public readonly Mesh Straight = Frame(0.46f, 0.48f);

        /// <summary>Bright along its long sides only.</summary>
        public readonly Mesh Band = Frame(0.5f, 0.4f);

        /// <summary>A square in a bright frame.</summary>
        static Mesh Frame(float x, float y)
        {
            var mesh = new MeshBuilder();
            Lay(-x, -y, x, y, 0.35f);
            Lay(-0.5f, -0.5f, 0.5f, -y, 1);
            Lay(-0.5f, y, 0.5f, 0.5f, 1);
            Lay(-0.5f, -y, -x, y, 1);
            Lay(x, -y, 0.5f, y, 1);
            return mesh.Build();

            void Lay(float left, float low, float right, float high, float shine) =>
                mesh.Quad(At(left, low, shine), At(left, high, shine), At(right, high, shine), At(right, low, shine));

            static Vertex At(float x, float y, float shine) => new(new(x, y, 0), -Vector3.UnitZ, default, new(1, 1, 1, shine));
        }
    }

    static SceneObject Flat(Mesh mesh, float strength) => Flat(mesh, new Material(Shader.Glow, light with { A = strength }));

    static SceneObject Flat(Mesh mesh, Material material)
    {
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

    /// <summary>A line of sites has fallen to a side.</summary>
    public static void ShowLine(float z, bool isOwn)
    {
        var world = World.Current;
        if (world.Options.IsHeadless) return;
        var line = world.Spawn(Flat(world.Slot<Meshes>().Band, new Material(Shader.Sprite, isOwn ? "#2B9BFFD0" : "#FF2E3CD0")).At(new(0, 0.2f, z)));
        line.LocalScale = new(4, 1, 1.6f);
        line.ScaleTo(new Vector3(16, 1, 1.6f), 0.3f, Ease.OutCubic).RealTime().Then(0.5f).ScaleTo(new Vector3(16, 1, 0), 0.25f).Then(line.Destroy);
    }

    /// <summary>Stands for a spell, which has no figure: the area that it will reach.</summary>
    public static SceneObject Aim(Card card)
    {
        var meshes = World.Current.Slot<Meshes>();
        var area = new SpellIndicatorController { Type = card.spellAreaType };
        var aim = Flat(card.spellAreaType == Card.SpellAreaType.Rectangular ? meshes.Straight : meshes.Round, 0.8f).With(area);
        area.SetDimension(card);
        return World.Current.Spawn(aim);
    }
}
