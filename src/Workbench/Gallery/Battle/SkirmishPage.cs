/*
 * Runs small fights over and over in a grid of two columns, so that units and spells can be
 * watched at work. Fill takes the names from the world's Cast slot, or the built-in list when none
 * are chosen, and loads a scene that Build furnishes with a camera, the ground and a Fights
 * scenelet. Fights makes one stage, shared by its routines, and starts a routine for each name:
 * spells go to the Cast method, the rest to Fight.
 */
using Engine.Graphics;
using GameCore.Audio;
using GameCore.Multiplayer;
using Units;
using Workbench.Battle;

namespace Workbench.Gallery.Battle;

/// <summary>Whom a page is to show, when that has been chosen: "--units Ozuren,Drill --foe Knight --foes 3".</summary>
sealed class Cast
{
    public string[] Names { get; set; } = [];
    public string? Foe { get; set; }
    /// <summary>
    /// Counts the first foe too, so 1 adds nobody. Fight needs at least 1, because Enumerable.Range
    /// throws on a negative count.
    /// </summary>
    public int Foes { get; set; } = 1;
}

/// <summary>
/// Six small fights side by side, in which units do what their brains tell them, each against a building, or against a
/// knight if it looks for soldiers. Spells fall into the middle of a brawl.
/// </summary>
static class SkirmishPage
{
    static readonly string[] troops = ["Ozuren", "BigFist", "LaserTank", "Drill", "MiningMech", "FlamethrowerTank"];

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        AudioManager.FirstInitialize();
        var names = world.Slot<Cast>().Names is { Length: > 0 } chosen ? chosen : troops;
        // Whatever the routines put on the field is loaded beforehand. OfType drops the nulls of
        // spells that have no unit.
        world.Scenes.Define(new("Skirmish", () => Build(names), _ => UnitTemplates.Load([.. names.Except(SpellTemplates.Names),
            .. names.Select(SpellTemplates.UnitOf).OfType<string>(), world.Slot<Cast>().Foe ?? "Knight", "Knight", "Barbarians", "PowerGenerator"]))
        {
            Needs = [.. BattleStage.Needs(world)],
        });
        world.Scenes.Load("Skirmish");
    }

    static IEnumerable<SceneObject> Build(string[] names)
    {
        yield return new SceneObject("Camera") { new Camera { FieldOfView = 17.2f }, new PostProcessing() }
            .At(new(0, 62, -36), new(60, 0, 0));
        yield return new SceneObject("Ground")
        {
            new MeshRenderer { Mesh = World.Current.Slot<Shapes>().Box, Materials = [new(Shader.Diffuse, "#88BC4A")] },
        }.At(new(0, -50, 0), default, 100);
        yield return new SceneObject("Fights") { new Fights(names) };
    }

    sealed class Fights(string[] names) : Scenelet
    {
        protected override void OnStart()
        {
            foreach (var profile in World.Settings.LoadAll<UnitAudioProfile>(UnitSounds.Folder)) profile.LoadAllSounds();
            var stage = new Skirmish(World, level: 3, hasRiver: false, hasClient: true);
            ClientBuffManager.Initialize();
            ClientBombManager.Initialize();
            for (var i = 0; i < names.Length; i++)
            {
                // Two to a row, 8 apart: index 0 lies at x -4, z 8, and index 3 at x 4, z 0.
                var place = new Vector3(i % 2 * 8 - 4, 0, 8 - i / 2 * 8);
                World.Spawn(UnitsPage.Sign(names[i]).At(place + new Vector3(0, 0.05f, -3.2f), new(90, 0, 0), 0.011f));
                StartRoutine(SpellTemplates.Names.Contains(names[i]) ? Cast(stage, names[i], place)
                    : Fight(stage, names[i], place));
            }
        }

        IEnumerator<Wait> Cast(Skirmish stage, string name, Vector3 place)
        {
            while (true)
            {
                foreach (var (team, z) in ((int, float)[])[(Skirmish.Blue, -0.6f), (Skirmish.Red, 0.6f)])
                    foreach (var x in (float[])[-0.8f, 0.8f]) stage.Put("Barbarians", team, place.X + x, place.Z + z);
                yield return Wait.Seconds(1);
                _ = ServerUnitManager.Instance.PlayCard(name, Skirmish.Blue, AllCardsList.Instance!.GetCardByName(name)!, place);
                // This loop removes nobody, so the next four groups join whoever is still
                // standing.
                yield return Wait.Seconds(9);
            }
        }

        IEnumerator<Wait> Fight(Skirmish stage, string name, Vector3 place)
        {
            // A chosen foe wins and skips the lookup. Otherwise First throws if no unit bears the
            // name.
            var foes = World.Slot<Cast>().Foe ?? (UnitFiles.Of(World).Units.First(unit => unit.Name == name).Seeks
                == Prey.Soldiers ? "Knight" : "PowerGenerator");
            while (true)
            {
                var own = stage.Put(name, Skirmish.Blue, place.X, place.Z - 2);
                var foe = stage.Put(foes, Skirmish.Red, place.X, place.Z + 1.8f);
                // Integer division spreads the extra foes to both sides: i = 1, 2, 3, 4 gives x
                // offsets 1.3, -1.3, 2.6, -2.6. ToList puts them on the field now; a lazy query
                // would do so only in the clean-up below.
                var others = Enumerable.Range(1, World.Slot<Cast>().Foes - 1).Select(i =>
                    stage.Put(foes, Skirmish.Red, place.X + (i % 2 * 2 - 1) * (i + 1) / 2 * 1.3f, place.Z + 2.4f)).ToList();
                while (own.Exists() && foe.Exists()) yield return Wait.Seconds(0.1);
                yield return Wait.Seconds(1.5);
                // The round ends with the unit or its first foe, so the others may still be alive
                // and must go before the next round.
                foreach (var left in others.Append(own).Append(foe))
                    if (left.Exists()) left.KillOnServer();
                yield return Wait.Seconds(1.5);
            }
        }
    }
}
