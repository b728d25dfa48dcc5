using Engine.Desktop;
using Engine.Graphics;
using GameCore.Audio;
using GameCore.Multiplayer;
using GameData;
using Units;
using Workbench.Battle;
using Workbench.Play;

namespace Workbench.Gallery.Battle;

/// <summary>What a card does in battle, filmed for its page: whom it meets at which distance, and when the film begins.</summary>
sealed record CardFilm(string Card, string Foe, int Foes = 1, float Apart = 3, float Begins = 2, float Width = 7.5f)
{
    public const int Pictures = 29;

    /// <summary>Further pictures, into which the end fades so that the film can begin anew.</summary>
    const int Seam = 5;

    const float Pace = 0.1f;

    /// <summary>Twice as large as they are kept.</summary>
    const int Wide = 640, High = 672;

    public static readonly IReadOnlyList<CardFilm> All =
    [
        new("FlamethrowerTank", "Barbarians", 3, 4, 2, 6),
        new("Arrows", "Barbarians", 5, 0, 1.6f),
        new("LaserTank", "Barbarians", 2, 4.2f, 1.3f, 7.4f),
        new("Drill", "TowerBlue", 1, 4.2f, 3, 7),
        new("GiantBomb", "Barbarians", 3, 0, 1.6f, 6),
        new("BallDroidLab", "Knight", 1, 4.6f, 1.7f, 7),
        new("BallDroidArmy", "PowerGenerator", 1, 4, 1, 6.5f),
        new("Bunker", "Barbarians", 3, 4.2f, 1.2f, 7.2f),
        new("RocketBarrage", "Barbarians", 5, 0, 0.9f, 6.5f),
        new("TankFactory", "PowerGenerator", 1, 4.6f, 8, 7),
        new("Swarm", "Knight", 1, 4, 1, 7),
        new("Heli", "PowerGenerator", 1, 3.2f, 1.2f, 8.6f),
        new("MissileTower", "CruiserTank", 1, 4.8f, 1.2f, 8.2f),
    ];

    /// <summary>"workbench film CARD FILE.png": its pictures in rows of six. Without a name, the cards that have one.</summary>
    public static void Write(Arguments arguments)
    {
        if (arguments.Word(0) is not { } name)
        {
            foreach (var (card, atlas) in GameCore.Multiplayer.Card.Films) Console.WriteLine($"{card} {atlas}");
            return;
        }
        using var display = VirtualDisplay.StartIfNeeded();
        All.First(film => film.Card == name).Shoot().Save(arguments.Word(1, "FILE.png"));
    }

    Texture Shoot()
    {
        using var world = new World(new() { IsHeadless = false });
        world.Run(() => Fill(world));
        using var window = new DesktopWindow(world, new() { Size = (Wide, High), IsHidden = true });
        var shot = Enumerable.Range(0, Pictures + Seam).Select(i => window.Picture(i == 0 ? Begins : Pace)).ToList();
        for (var i = 0; i < Seam; i++) Blend(shot[i], shot[Pictures + i], (i + 1f) / (Seam + 1));
        var strip = new FilmStrip(6);
        foreach (var picture in shot.Take(Pictures)) strip.Add(picture);
        return strip.Join();
    }

    static void Blend(Texture picture, Texture old, float share)
    {
        for (var i = 0; i < picture.Pixels.Length; i++)
            picture.Pixels[i] = (byte)float.Lerp(old.Pixels[i], picture.Pixels[i], share);
    }

    public void Fill(World world)
    {
        GameProgram.Define(world);
        AudioManager.FirstInitialize();
        world.Scenes.Define(new("Film", Build, _ => UnitTemplates.Load([.. new[] { Card, Foe }.Except(SpellTemplates.Names),
            .. SpellTemplates.UnitOf(Card) is { } brought ? [brought] : Array.Empty<string>()]))
        {
            Needs = [.. BattleStage.Needs(world)],
        });
        world.Scenes.Load("Film");
    }

    static readonly Vector3 middle = new(0, 0, -6.5f);

    IEnumerable<SceneObject> Build()
    {
        var flies = UnitFiles.Of(World.Current).Unit(Card) is { Type: UnitTypes.FlyingSoldier };
        var look = Angles.Rotation(40, 0, 0);
        yield return new SceneObject("Camera") { new Camera { FieldOfView = 30 }, new PostProcessing() }
            .At(middle + new Vector3(0, flies ? 2.2f : 0.7f, 0) - Vector3.Transform(Vector3.UnitZ, look) * (Width * 1.9f), new(40, 0, 0));
        yield return BattleStage.Place("brazil");
        yield return new SceneObject("Action") { new Action(this) };
    }

    sealed class Action(CardFilm film) : Scenelet
    {
        protected override void OnStart()
        {
            var stage = new Skirmish(World, level: 3, hasClient: true);
            ClientBuffManager.Initialize();
            ClientBombManager.Initialize();
            var row = GameTables.Current.Card(film.Card)!;
            var isSpell = SpellTemplates.Names.Contains(film.Card);
            Group(stage, film.Foe, Skirmish.Red, film.Foes, isSpell ? 0 : film.Apart / 2);
            if (isSpell) Delay(1, () => _ = ServerUnitManager.Instance.PlayCard(
                film.Card, Skirmish.Blue, AllCardsList.Instance!.GetCardByName(film.Card)!, middle));
            else Group(stage, film.Card, Skirmish.Blue, row.Count, -film.Apart / 2);
        }

        /// <summary>Whoever comes last is what the others march for.</summary>
        static void Group(Skirmish stage, string name, int team, int count, float aside)
        {
            BasicUnitBehaviour last = null!;
            for (var i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
                var reach = count == 1 ? 0 : 0.45f + 0.12f * count;
                last = stage.Put(name, team, middle.X + aside + cos * reach, middle.Z + sin * reach);
            }
            ObjectiveTargetManager.Instance.TeamObjectivesList.Add(new(team, last, last, last));
        }

        /// <summary>Nothing but what the card does.</summary>
        protected override void OnLateUpdate()
        {
            foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
                if (unit.Self.Find("BarHolder") is { Active: true } bar) bar.Active = false;
        }
    }
}
