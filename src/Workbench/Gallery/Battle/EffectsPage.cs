using Engine.Graphics;
using Game.Presentation;

namespace Workbench.Gallery.Battle;

/// <summary>All effects of battles, again and again; those that are left behind go round in circles.</summary>
static class EffectsPage
{
    const int Columns = 6;

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new("Effects", () => Build(world)) { Needs = [.. BattleStage.Needs(world)] });
        world.Scenes.Load("Effects");
    }

    static IEnumerable<SceneObject> Build(World world)
    {
        yield return new SceneObject("Camera") { new Camera { FieldOfView = 27 }, new PostProcessing() }
            .At(new(0, 62, -38), new(60, 0, 0));
        var ground = new MeshRenderer { Mesh = world.Slot<Shapes>().Box, Materials = [new(Shader.Diffuse, "#88BC4A")] };
        yield return new SceneObject("Ground") { ground }.At(new(0, -50, 0), default, 100);
        var i = 0;
        foreach (var (name, effect) in EffectFiles.Of(world))
        {
            var place = new Vector3(i % Columns * 3.1f - 7.75f, 0, 16 - i / Columns * 3.6f);
            i++;
            yield return UnitsPage.Sign(name).At(place + new Vector3(0, 0.05f, -1.4f), new(90, 0, 0), 0.009f);
            if (effect.Loops)
                yield return new SceneObject(name)
                {
                    new Enemy.Nav_AI.RotateAroundSelf { rotateDir = Vector3.UnitY, rotateSpeed = 300 },
                    EffectFiles.Trail(name).Self.At(new(1, 0.5f, 0)),
                }.At(place);
            else yield return new SceneObject(name) { new Again(name, i * 0.07) }.At(place + new Vector3(0, 0.6f, 0));
        }
    }

    sealed class Again(string name, double delay) : Scenelet
    {
        protected override void OnStart() => StartRoutine(Repeat());

        IEnumerator<Wait> Repeat()
        {
            yield return Wait.Seconds(delay % 0.4);
            while (true)
            {
                Effect.Spawn(name, Self.Position, Angles.Yaw(90));
                yield return Wait.Seconds(1.5);
            }
        }
    }
}
