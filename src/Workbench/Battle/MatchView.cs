using Engine.Desktop;
using Engine.Graphics;
using Engine.Interface;
using GameCore;
using Units;
using Workbench.Gallery.Battle;
using static Engine.Interface.Elements;

namespace Workbench.Battle;

/// <summary>A match from above: where units go (thin), whom they are after (bright), and how far they reach.</summary>
sealed class MatchView(Costumes costumes) : Graphic
{
    static readonly Color blue = "#49A6FF", red = "#FF5A5F";
    readonly HashSet<BasicUnitBehaviour> dressed = [];

    /// <summary>Opens a window, or takes a picture when the switch names a file.</summary>
    public static void Open(Arguments arguments)
    {
        var file = arguments["view"] is { } name && name.EndsWith(".png", StringComparison.Ordinal) ? name : null;
        using var world = new World(new() { Seed = (ulong)arguments.Number("seed", 1), IsHeadless = false });
        using var display = file is null ? null : VirtualDisplay.StartIfNeeded();
        var device = DeviceProfile.Named("phone");
        using var window = new DesktopWindow(world,
            new()
            {
                Device = device, Size = (device.Width, device.Height), Title = "Match",
                IsHidden = file is not null
            });
        world.Run(() => Begin(world, arguments));
        if (file is null) window.Run();
        else window.Picture(arguments.Number("at", 60)).Save(file);
    }

    static async void Begin(World world, Arguments arguments)
    {
        MapTemplates.Define(world);
        foreach (var key in MapTemplates.Needs("brazil")) await world.Content.Load<Asset>(key);
        var duel = new Duel(world, MatchBench.ModeOf(arguments), (int)arguments.Number("level", 1));
        duel.Happened += MatchBench.Print;
        world.Scenes.Loaded += _ => Show(world);
    }

    static void Show(World world)
    {
        var costumes = new Costumes(world.Content.Get<Texture>("models/palette"));
        world.Spawn(new SceneObject("Eye") { new Camera { FieldOfView = 46 } }.At(new(0, 50, 0), new(90, 0, 0)));
        world.Spawn(MapTemplates.Build("brazil"));
        world.Spawn(Sheet("Plans", 0, Layer("Lines", new MatchView(costumes))));
    }

    protected override void Draw(DrawList list, Rect area)
    {
        if (Camera.Main is not { } camera) return;
        var scale = area.Width / camera.Pixels.X;
        var unitLength = (On(Vector3.UnitX) - On(default)).Length();
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
        {
            var (color, at) = (unit.State.Team == Duel.Blue ? blue : red, On(unit.Self.Position));
            if (unit.AttackRange > 0)
                list.Arc(at, (unit.Radius + unit.AttackRange) * unitLength, 2, 0, 1,
                    color.Fade(unit.IsObjective ? 0.35f : 0.5f));
            list.Arc(at, unit.Radius * unitLength + 6, 7, 0,
                Math.Clamp(unit.CurrentHp / Math.Max(1, unit.MaxHp), 0, 1), color);
            var from = at;
            foreach (var corner in unit.Get<Engine.Navigation.NavigationAgent>()?.Way ?? [])
                Line(list, from, from = On(corner), 3, color.Fade(0.7f));
            if (unit.Get<TargetController>()?.Target is { } target)
                Line(list, at, On(target.Self.Position), 5, Color.White.Fade(0.85f));
        }

        Vector2 On(Vector3 place) =>
            camera.WorldToScreen(place) is var pixel ? area.Min + new Vector2(pixel.X, pixel.Y) * scale : default;
    }

    static void Line(DrawList list, Vector2 from, Vector2 to, float width, Color color)
    {
        var (before, way) = (list.Transform, to - from);
        list.Transform = Matrix3x2.CreateRotation(MathF.Atan2(way.Y, way.X))
            * Matrix3x2.CreateTranslation(from) * before;
        list.Shape(new(0, -width / 2, way.Length(), width), new(color, width / 2));
        list.Transform = before;
    }

    /// <summary>Newcomers put on their side's colours.</summary>
    protected override void OnUpdate()
    {
        dressed.RemoveWhere(static unit => unit.IsDestroyed);
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
            if (dressed.Add(unit))
                foreach (var renderer in unit.renderersToChangeColor)
                    renderer.SharedMaterial = costumes.Skins[unit.State.Team - Duel.Blue];
    }
}
