using Engine.Graphics;

namespace Game.Presentation;

/// <summary>A unit that only stands about, for pages that show it outside a match.</summary>
public static class StandingFigure
{
    /// <summary>From whatever thread; the first figure would else wait for it.</summary>
    public static void ReadTables(World world) => _ = (UnitFiles.Of(world), UnitLook.Of(world, ""), UnitMoves.Of(world));

    public static IEnumerable<string> Needs(World world, string unit) =>
        [$"models/{UnitFiles.Of(world).Unit(unit)!.Model}", .. UnitMaterials.Keys];

    public static SceneObject Build(string unit, bool isFoe = false)
    {
        var world = World.Current;
        var (record, look) = (UnitFiles.Of(world).Unit(unit)!, UnitLook.Of(world, unit));
        var model = world.Content.Get<Model>($"models/{record.Model}");
        var body = model.Build(world.Content.Get<MaterialList>(UnitMaterials.KeyOf(isFoe ? "enemy" : "own")).Materials[0]);
        var animator = new Animator(world.Slot<UnitAnimators>().For(record, look, new(model), UnitFigure.MovesOf(world, record, look)));
        body.Add(animator);
        body.Add(new Rest { Animator = animator });
        var size = look.SizeOf(record);
        body.LocalScale = new(size);
        return new SceneObject(unit) { body, new BlobShadow { Radius = 0.85f * size } };
    }

    /// <summary>Everybody breathes at his own time.</summary>
    sealed class Rest : Scenelet
    {
        public required Animator Animator { get; init; }

        protected override void OnStart()
        {
            Animator.Speed = World.ShowRandom.Range(0.85f, 1.15f);
            Animator.Play("Rest");
        }
    }
}
