/*
 * Stages a fight that feeds itself with units. Fill sets the game mode, picks the army and loads
 * the scene; Course then starts a routine that puts up the buildings, plays the opening and sends
 * in reinforcements. The mode travels through the static GameModeManager, so it has to be set
 * before the scene loads. The names in the world's Cast replace the usual army, and with them the
 * opening falls away.
 */
using GameCore.Audio;
using GameCore.Multiplayer;
using Units;
using VelnorHttpService;
using Workbench.Battle;

namespace Workbench.Gallery.Battle;

/// <summary>
/// Two sides fight in the arena, seen as a player sees it. New units come as long as the match goes on.
/// </summary>
static class BattlePage
{
    /// <summary>
    /// Looked at before a pair is put, so at exactly 24 another pair still comes.
    /// </summary>
    const int MostUnits = 24;

    static readonly string[] usual =
        ["Knight", "BazookaTroop", "Barbarians", "Wasp", "CruiserTank", "Ozuren", "BigFist", "ToxicTurret",
            "BoarRider"];

    public static void Fill(World world) => Fill(world, "brazil", GameMode.Clash);

    /// <summary>A page for each map, as one finds it in a mode.</summary>
    public static Action<World> On(string map, GameMode mode) => world => Fill(world, map, mode);

    static void Fill(World world, string map, GameMode mode)
    {
        GameProgram.Define(world);
        GameModeManager.CurrentGameMode = mode;
        AudioManager.FirstInitialize();
        var chosen = world.Slot<Cast>().Names;
        // Keeps the very array usual when nobody is chosen: Course compares by reference, so a
        // copy with the same names would lose the opening.
        var army = chosen.Length > 0 ? chosen : usual;
        world.Scenes.Define(new("Battle", () =>
            [.. BattleStage.Build(map), new SceneObject("Course") { new Course(army) }],
            _ => UnitTemplates.Load([.. army, .. usual, "BaseBlue", "TowerBlue", "LaserTower"]))
        {
            Needs = [.. BattleStage.Needs(world, map)],
        });
        world.Scenes.Load("Battle");
    }

    sealed class Course(string[] army) : Scenelet
    {
        /// <summary>
        /// Seconds from the start, in rising order, because the routine waits for the difference
        /// between neighbours. Blue stands at negative Z, Red at positive.
        /// </summary>
        static readonly (double At, string Name, int Team, float X, float Z)[] opening =
        [
            (0.2, "ToxicTurret", Skirmish.Blue, -1.8f, -5.2f), (0.3, "Barbarians", Skirmish.Red, -5, 6),
            (0.3, "Barbarians", Skirmish.Red, -6, 6.6f), (0.3, "Barbarians", Skirmish.Red, -4.2f, 6.8f),
            (0.8, "Ozuren", Skirmish.Blue, -5.2f, -5), (1, "CruiserTank", Skirmish.Red, 5.5f, 6.4f),
            (1.2, "Knight", Skirmish.Blue, 5, -4.5f), (1.4, "Barbarians", Skirmish.Blue, 6, -5),
            (1.4, "Barbarians", Skirmish.Blue, 4.4f, -5.6f),
            (2, "BazookaTroop", Skirmish.Blue, 5, -7), (2.2, "BazookaTroop", Skirmish.Blue, 6.6f, -6.6f),
            (2.4, "Wasp", Skirmish.Blue, 0, -5), (2.6, "Wasp", Skirmish.Blue, 1.4f, -5.4f),
            (3, "Wasp", Skirmish.Red, -0.6f, 7),
            (3, "Knight", Skirmish.Red, 4.6f, 7), (3.4, "BazookaTroop", Skirmish.Red, 3.6f, 8.4f),
            (4, "BigFist", Skirmish.Red, -5.4f, 7.4f),
        ];

        protected override void OnStart() => StartRoutine(Fight());

        IEnumerator<Wait> Fight()
        {
            // Done before the first unit is put, so that sounds needn't be loaded in the middle of
            // the fight.
            foreach (var profile in World.Settings.LoadAll<UnitAudioProfile>(UnitSounds.Folder)) profile.LoadAllSounds();
            var isClash = GameModeManager.CurrentGameMode == GameMode.Clash;
            var fight = new Skirmish(World, level: 5, hasRiver: isClash, hasClient: true);
            // Outside Clash each side gets a base and a laser tower by hand. The side's sign
            // mirrors them: Blue's at Z -13 and -8, Red's at 13 and 8.
            if (isClash) fight.PutObjectives();
            else
                foreach (var (team, side) in ((int, int)[])[(Skirmish.Blue, -1), (Skirmish.Red, 1)])
                {
                    fight.Put("BaseBlue", team, 0, 13 * side);
                    SceneLayoutManager.Instance.CaptureAreaTowerSpots.Add(new SceneObject("CapturedGround").At(new(5.5f, 0, 8 * side)));
                    fight.Put("LaserTower", team, 5.5f, 8 * side);
                }
            var now = 0.0;
            foreach (var (at, name, team, x, z) in army == usual ? opening : [])
            {
                // From 0.3 to 0.8 it waits half a second; entries with the same time come without
                // a wait between them.
                if (at > now) yield return Wait.Seconds(at - now);
                now = at;
                fight.Put(name, team, x, z);
            }
            while (fight.GamePlaying)
            {
                // Stands before the check for the crowd, so that "continue" can't go round without
                // giving up control.
                yield return Wait.Seconds(3);
                if (fight.Units.Count > MostUnits) continue;
                foreach (var team in (int[])[Skirmish.Blue, Skirmish.Red])
                {
                    // One of two lanes, then up to 1 to either side: X lies between 4.5 and 6.5,
                    // left or right. The depth is drawn as a positive number, and Blue's is
                    // negated to land on its own half.
                    var (lane, depth) = (World.ShowRandom.Chance(0.5f) ? -5.5f : 5.5f, World.ShowRandom.Range(4.5f, 7));
                    fight.Put(World.ShowRandom.Pick(army), team, lane + World.ShowRandom.Range(-1f, 1f),
                        team == Skirmish.Blue ? -depth : depth);
                }
            }
        }
    }
}
