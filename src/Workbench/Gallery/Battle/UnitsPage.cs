/*
 * Parades the units that have a model, in batches of up to 24, each facing its double in the other
 * colour. Fill filters the units by the names in the Cast slot and loads the scene; Play then
 * starts a Duel for each unit of a batch and moves on after a fixed time. Duel scripts entry,
 * walking, blows and death by waits alone, on the one Skirmish that the duels share.
 */
using Engine.Graphics;
using Engine.Interface;
using Engine.Navigation;
using GameCore.Audio;
using Units;
using Workbench.Battle;

namespace Workbench.Gallery.Battle;

/// <summary>
/// Every unit in both colours: it stands, walks, fights its double and dies, all as in a match, only that nobody but
/// this page tells it to. Where there are more than fit, the others follow.
/// </summary>
static class UnitsPage
{
    const int Columns = 3, Rows = 8;

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        AudioManager.FirstInitialize();
        var chosen = world.Slot<Cast>().Names;
        // An empty choice lets every unit with a model through.
        var units = UnitFiles.Of(world).Units
            .Where(unit => unit.Model.Length > 0 && (chosen.Length == 0 || chosen.Contains(unit.Name))).ToList();
        world.Scenes.Define(new("Units", () => Build(units), _ => UnitTemplates.Load(units.Select(unit => unit.Name)))
        {
            Needs = [.. BattleStage.Needs(world)],
        });
        world.Scenes.Load("Units");
    }

    static IEnumerable<SceneObject> Build(List<UnitRecord> units)
    {
        // As far back as it is high and tilted by 45 degrees, so it looks at the origin, the
        // middle of the grid.
        yield return new SceneObject("Camera") { new Camera { FieldOfView = 22.5f }, new PostProcessing() }
            .At(new(0, 62, -62), new(45, 0, 0));
        var box = World.Current.Slot<Shapes>().Box;
        yield return new SceneObject("Ground")
        {
            new MeshRenderer { Mesh = box, Materials = [new(Shader.Diffuse, "#EBCB94")] },
        }.At(new(0, -50, 0), default, 100);
        yield return new SceneObject("Play") { new Play(units) };
    }

    sealed class Play(List<UnitRecord> units) : Scenelet
    {
        Skirmish stage = null!;

        protected override void OnStart()
        {
            foreach (var profile in World.Settings.LoadAll<UnitAudioProfile>(UnitSounds.Folder)) profile.LoadAllSounds();
            stage = new(World, level: 5, hasRiver: false, hasClient: true) { GamePlaying = false };
            StartRoutine(Acts());
        }

        IEnumerator<Wait> Acts()
        {
            // With 50 units the batches start at 0, 24 and 48, then at 0 again. With 24 or fewer
            // the same batch repeats.
            for (var first = 0; ; first = first + Columns * Rows < units.Count ? first + Columns * Rows : 0)
            {
                var cast = units.Skip(first).Take(Columns * Rows).ToList();
                // Index 0 stands at x -5.6, z 18, and index 23 at x 5.6, z -17.
                for (var i = 0; i < cast.Count; i++)
                    StartRoutine(Duel(cast[i], new(i % Columns * 5.6f - 5.6f, 0, 18 - i / Columns * 5)));
                // Must outlast a Duel, whose waits add up to 8.5 seconds, or two batches would
                // share the same places.
                yield return Wait.Seconds(9);
            }
        }

        IEnumerator<Wait> Duel(UnitRecord record, Vector3 place)
        {
            var sign = Sign(record.Name).At(place + new Vector3(0, 0.05f, -1.35f), new(90, 0, 0), 0.011f);
            World.Spawn(sign);
            // Half the gap between the two: a footprint 2 wide gives 1.7, a narrow one at least
            // 1.15. Units with an Objective are shown at half size and stand 1.2 from the middle.
            var distance = record.Objective is null ? Math.Max(1.15f, record.Footprint.X * 0.85f) : 1.2f;
            var size = record.Objective is null ? 1 : 0.5f;
            var pair = new[] { Enter(Skirmish.Blue, -distance, 115), Enter(Skirmish.Red, distance, -115) };
            yield return Wait.Seconds(1.4);
            Tell(AnimationState.Moving);
            yield return Wait.Seconds(1.6);
            Tell(AnimationState.Attacking1);
            yield return Wait.Seconds(0.3);
            for (var blow = 1; blow <= 4; blow++)
            {
                for (var i = 0; i < 2; i++)
                {
                    var (unit, other) = (pair[i], pair[1 - i]);
                    unit.Get<IAnimationController>()?.OnAttackNormal(other);
                    // Health is set by hand, to 80, 60, 40 and then 20 percent, so both are alive
                    // for the final hit whatever their strength.
                    other.CurrentHp = other.MaxHp * (1 - blow * 0.2f);
                }
                yield return Wait.Seconds(0.9);
            }
            // Death goes through TakeDamage, with a sum far above what four blows have left and
            // several damage types at once.
            foreach (var unit in pair)
                unit.TakeDamage(new(1e6f, [DamageType.Melee, DamageType.Ranged, DamageType.Building], null, null),
                    false);
            yield return Wait.Seconds(1.6);
            sign.Destroy();

            BasicUnitBehaviour Enter(int team, float x, float yaw)
            {
                var unit = stage.Put(record.Name, team, place.X + x, place.Z);
                // Switched off before the position is set, so that navigation does not steer the
                // unit away from its place.
                if (unit.Get<NavigationAgent>() is { } legs) legs.Enabled = false;
                unit.Self.Position = new(place.X + x, record.Type == UnitTypes.FlyingSoldier ? 0.8f : 0, place.Z);
                unit.Self.Rotation = Angles.Yaw(yaw);
                unit.Self.LocalScale = new(size);
                return unit;
            }

            void Tell(AnimationState state)
            {
                foreach (var unit in pair) unit.State.AnimationState = (int)state;
            }
        }
    }

    /// <summary>A name that lies on the ground.</summary>
    public static SceneObject Sign(string words) => new SceneObject("Sign") { new Canvas { IsBoard = true } }
        .Sized(400, 50).With(Game.Look.Widgets.Label(words, 40).Stretch());
}
