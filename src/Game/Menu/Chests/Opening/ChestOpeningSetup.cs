using ChestSystem;
using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>
/// The chest that is being opened, on a little stage of its own whose picture lies in the popup: the menu's island goes
/// on behind it, and neither knows of the other's camera.
/// </summary>
public sealed class ChestOpeningSetup : Scenelet
{
    /// <summary>Units of the page that one unit of the stage takes.</summary>
    const float UnitsPerMetre = 288;
    const float Distance = 15, Nod = 20, Turn = 24;

    const string Folder = "models/", Fallback = "chest_super";

    public static readonly string[] Needs =
    [
        $"{Folder}palette", $"{Folder}coin", $"{Folder}gem",
        .. ChestPictures.Looks.Select(static look => $"{Folder}chest_{look}"),
    ];

    readonly SceneObject place = new("Place") { LocalPosition = new(0, 0, Distance), LocalAngles = new(-Nod, 0, 0) };
    readonly Camera camera = new() { NearClip = 1, FarClip = 60, BlendSeconds = 0 };
    readonly Material paint = new(Shader.Diffuse), light = new(Shader.Unlit);
    SceneObject? _chestObj;
    Animator? moves;

    /// <summary>The chests that have been shown so far.</summary>
    public List<SceneObject> chestPrefabs = [];

    /// <summary>The popup's stage, wherever it is.</summary>
    public static ChestOpeningSetup? Instance => Registration<ChestOpeningSetup>.Current.Instance;

    public SceneObject? ChestObject => _chestObj;

    /// <summary>The stage's picture, as large as the page that it lies on.</summary>
    public static ChestOpeningSetup Build(Vector2 page)
    {
        var (setup, studio) = (new ChestOpeningSetup(), new Studio { Size = page });
        setup.camera.FieldOfView = 2 * MathF.Atan(page.Y / UnitsPerMetre / 2 / Distance) * 180 / MathF.PI;
        _ = new SceneObject("ChestOpeningSetup")
        {
            setup, studio, new Image { Sprite = studio.Picture.Whole, CatchesInput = false },
            new SceneObject("Eye") { setup.camera, setup.place }.At(default, new(Nod, 0, 0)),
        };
        return setup.Sized(page.X, page.Y);
    }

    /// <summary>How far the chest's feet are from the middle of the page, in its units.</summary>
    public float Height
    {
        get => place.LocalPosition.Y * UnitsPerMetre;
        set => place.LocalPosition = place.LocalPosition with { Y = value / UnitsPerMetre };
    }

    public float Size
    {
        get => place.LocalScale.X;
        set => place.LocalScale = new(value);
    }

    /// <summary>The waiting chest has hopped, and come down.</summary>
    public Signal Hopped { get; } = new();

    /// <summary>The lid flies up.</summary>
    public Signal Burst { get; } = new();

    protected override void OnCreated()
    {
        paint.MainTexture = light.MainTexture = World.Content.Get<Texture>($"{Folder}palette");
        light.SetKeyword("_EMISSION", true);
        light.SetColor("_EmissionColor", "#FFC860");
    }

    protected override void OnEnabled() => Registration<ChestOpeningSetup>.Current.Instance = this;

    SceneObject Build(string name)
    {
        var chest = World.Content.Get<Model>(Folder + name).Build(paint);
        chest.Find("body")!.Add(Hoard());
        var shine = chest.Find("body/shine")!;
        shine.Require<MeshRenderer>().SharedMaterials = [light];
        shine.LocalPosition += new Vector3(0, 0.02f, 0); // clear of the wood below
        chest.Add(new Animator(ChestMoves.Controller) { RealTime = true }.On(ChestMoves.Lands, Hopped.Raise).On(ChestMoves.Bursts, Burst.Raise));
        var turned = new SceneObject(name) { chest }.At(default, new(0, 180 + Turn, 0));
        place.Add(turned);
        chestPrefabs.Add(turned);
        return turned;
    }

    /// <summary>A heap of coins that show their faces, three gems on top, and light between them.</summary>
    SceneObject Hoard()
    {
        const int count = 15;
        var hoard = new SceneObject("Hoard")
        {
            new SceneObject("Light") { new PointLight { Color = "#FFD98A", Range = 3.4f } }.At(new(0, 0.9f, 0.1f)),
        }.At(new(0, 0.94f, 0));
        for (var i = 0; i < count; i++)
        {
            var up = 1 - (i + 0.5f) / count;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var way = new Vector3(cos * MathF.Sqrt(1 - up * up), up, sin * MathF.Sqrt(1 - up * up));
            hoard.Add(Thing("coin", way * new Vector3(0.78f, 0.5f, 0.46f), Angles.Look(way)));
        }
        foreach (var (x, y, z) in new[] { (0.5f, 0.46f, 0.28f), (-0.46f, 0.44f, 0.3f), (0.04f, 0.8f, 0.1f) })
            hoard.Add(Thing("gem", new(x, y, z), Angles.Rotation(16, 0, -x * 30)));
        return hoard;
    }

    SceneObject Thing(string name, Vector3 place, Quaternion turn)
    {
        var thing = World.Content.Get<Model>(Folder + name).Build(paint);
        thing.Children[0].LocalPosition = default; // it turns about its middle
        (thing.LocalPosition, thing.LocalRotation, thing.LocalScale) = (place, turn, new(0.5f));
        return thing;
    }

    /// <summary>Puts a chest on the stage, closed.</summary>
    public void SetChestObject(Chest? chest)
    {
        _chestObj.OrNone()?.Hidden();
        var name = chest?.chest3DName ?? Fallback;
        _chestObj = chestPrefabs.Find(shown => shown.Name == name) ?? Build(World.Content.Has(Folder + name) ? name : Fallback);
        _chestObj.Active = true;
        moves = _chestObj.Children[0].Get<Animator>()!;
        moves.Play(ChestMoves.Waiting);
    }

    public void EnableChestOpeningSetup() => Self.Active = true;

    public void DisableChestOpeningSetup()
    {
        Self.Active = false;
        _chestObj.OrNone()?.Hidden();
    }

    public void Play(string move) => moves.OrNone()?.Play(move);
}
