using Engine.Graphics;
using Game.Presentation;
using GameCore.ProfileSystem;

namespace GameCore.UI;

/// <summary>The player's arena as a floating island, alive behind the battle page, and away with it.</summary>
public sealed class IslandStage : Scenelet
{
    const float FieldOfView = 40;
    const string Colors = "models/palette_";

    public static readonly string[] Needs =
        ["models/palette", "models/island", $"{Colors}tokyo", $"{Colors}dungeon", $"{Colors}courtyard"];

    readonly Material paint = new(Shader.Diffuse);
    string arena = "";
    SceneObject? sky;

    public required UIFitAndSlideController Pages { get; init; }
    public required Camera Camera { get; init; }
    public required SceneObject View { get; init; }

    public static IEnumerable<SceneObject> Build(UIFitAndSlideController pages)
    {
        var camera = new Camera();
        yield return new SceneObject("Camera") { camera, new PostProcessing() };
        // The own castle stands in front on the left. Looking a little below the island lifts it above the buttons.
        var view = new SceneObject("View") { new VirtualCamera { FieldOfView = FieldOfView } }.At(new(0, 24, -46), new(32, 0, 0));
        yield return new SceneObject("Centre") { new Sway { Degrees = 5, Seconds = 18 }, view }.At(default, new(0, 38, 0));
        yield return new SceneObject("Island") { new IslandStage { Pages = pages, Camera = camera, View = view } };
    }

    protected override void OnCreated()
    {
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        Paint();
        Self.Add(World.Content.Get<Model>("models/island").Build(paint).At(default, new(0, 180, 0)));
        ProfileManager.Instance.UpdatedProfileInfo += Paint;
    }

    protected override void OnDestroyed() => ProfileManager.Instance.UpdatedProfileInfo -= Paint;

    /// <summary>The island goes with its page, and isn't drawn while that is out of sight.</summary>
    protected override void OnLateUpdate()
    {
        var away = Pages.Place - UIFitAndSlideController.Home;
        Camera.Enabled = Math.Abs(away) < 1;
        var place = away == 0 ? default : -away * WidthAtIsland * Vector3.Transform(Vector3.UnitX, View.Rotation);
        if (Self.LocalPosition != place) Self.LocalPosition = place;
    }

    /// <summary>How much of the world a page shows there.</summary>
    static float WidthAtIsland => 2 * 52 * MathF.Tan(FieldOfView * MathF.PI / 360) * Screen.Current.Size.X / Screen.Current.Size.Y;

    public static Texture ColorsOf(string arena) =>
        World.Current.Content.Find<Texture>($"{Colors}{arena.ToLowerInvariant()}") ?? World.Current.Content.Get<Texture>("models/palette");

    /// <summary>Each arena has its colours and its hour.</summary>
    void Paint()
    {
        var now = ProfileManager.Instance.CurrentArena?.Name ?? "Tokyo";
        if (now == arena) return;
        arena = now;
        paint.MainTexture = ColorsOf(now);
        sky.OrNone()?.Destroy();
        View.Add(sky = Backdrop.Make(Palette.SkyOver(now), FieldOfView, center: 0.1f));
    }
}
