using CameraSystem;
using Engine.Graphics;
using Engine.Interface;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace WeaponSystem;

/// <summary>What lies over the range. The middle of the screen is where the shot goes: nothing covers it.</summary>
static class RangeScreen
{
    const string Folder = "pictures/range/";

    public static readonly string[] Needs =
    [
        "pictures/icons", .. ((string[])["cross", "cross_edge", "dot", "hit", "arc", "arc_edge", "rifle", "gun", "bullet", "speed"])
            .Select(static name => Folder + name),
    ];

    static Image Picture(string name) => new Image
    {
        Sprite = World.Current.Content.Get<Sprite>(Folder + name), KeepsAspect = true, CatchesInput = false,
    }.Named(name).Stretch();

    public static IEnumerable<SceneObject> Build()
    {
        var canvas = new Canvas { Order = 2 };
        var (aim, hands) = (Layer("Aiming", Layer("Bars", new TargetBars()), Cross()), Hands(canvas));
        var (speed, flash) = (Picture("speed").Hidden(), new Shape(new(Color.White.Fade(0.6f))).Stretch().Hidden());
        yield return Sheet("Aim", 0, aim);
        yield return new SceneObject("Hands") { canvas, hands };
        yield return Sheet("Ride", 3, speed, flash, new Ride { Speed = speed, Flash = flash.Self, Aim = aim, Hands = hands });
    }

    // ---- The crosshair ----

    static SceneObject Cross()
    {
        var (arms, dot, hit) = (Picture("cross"), Picture("dot").Sized(24, 24), Picture("hit"));
        var (left, right) = (Arc(), Arc());
        var heat = Label("Range.Overheated", 72, Letters.Light).Pin(new(0.5f), 0, -220, 900, 96);
        var crosshair = new CrosshairController
        {
            middle = dot.Self, targetedCrosshair = arms, hitmarker = hit.Self, leftHeatBar = left, rightHeatBar = right,
            overHeatedTextObject = heat.Self, overHeatedTextMesh = heat, heatBarGradient = new("#6ADB69", "#FFD936", "#FF9A24", "#FF3B4E"),
        };
        return Layer("Crosshair", crosshair, arms.With(Picture("cross_edge")).Sized(400, 400), dot, hit.Sized(400, 400),
            Heat(left, mirrored: true), Heat(right, mirrored: false), heat);
    }

    static Image Arc()
    {
        var arc = Picture("arc");
        arc.IsRadial = true;
        return arc;
    }

    static SceneObject Heat(Image fill, bool mirrored)
    {
        var bar = Layer("Heat", new HeatFade(), new CanvasGroup(), Picture("arc_edge"), fill).Sized(400, 400);
        bar.LocalScale = new(mirrored ? -1 : 1, -1, 1); // it fills from below
        return bar;
    }

    /// <summary>Cold weapons have no bars; those of the rifle never show.</summary>
    sealed class HeatFade : Scenelet
    {
        const float Seconds = 0.3f;

        protected override void OnUpdate()
        {
            var group = Get<CanvasGroup>()!;
            var wanted = WeaponManager.Instance.OverHeatPercentage > 0 ? 1f : 0;
            if (group.Alpha != wanted)
                group.Alpha = Math.Clamp(group.Alpha + MathF.CopySign(World.Time.RealDelta / Seconds, wanted - group.Alpha), 0, 1);
        }
    }

    // ---- Riding on a bullet ----

    /// <summary>No controls, lines of speed that flicker, and a white moment when it lands.</summary>
    sealed class Ride : Scenelet
    {
        const double SecondsOfFlash = 0.05;

        public required Image Speed { get; init; }
        public required SceneObject Flash { get; init; }
        public required SceneObject Aim { get; init; }
        public required SceneObject Hands { get; init; }

        bool rides;
        double flashUntil;

        protected override void OnUpdate()
        {
            var now = WeaponManager.Instance.CurrentWeapon.OrNone() is SniperRifle { IsInBulletCamera: true };
            if (rides != now)
            {
                rides = now;
                Aim.Active = Hands.Active = !now;
                Speed.Self.Active = now;
                if (!now) flashUntil = World.Time.RealNow + SecondsOfFlash;
            }
            if (rides) Speed.Color = Color.White.Fade(0.2f + 0.25f * Noise.At((float)(World.Time.RealNow * 12 % 1000), 1));
            var isBright = World.Time.RealNow < flashUntil;
            if (Flash.Active != isBright) Flash.Active = isBright;
        }
    }

    // ---- Buttons and ammunition ----

    static SceneObject Hands(Canvas canvas)
    {
        var bullet = Picture("bullet").Sized(200, 120);
        bullet.Self.LocalAngles = new(0, 0, 32);
        var shoot = Button(Looks.Sun, null, bullet).Closing(ButtonCloseType.None); // a held finger must always be let go
        var (other, otherOfKey) = (Picture("gun").Named("Other"), Picture("gun"));
        var swap = Button(Looks.Pale, null, Icon("sign_swap", 60).Tinted("#5A30BC").Pin(new(0, 0.5f), 36, 0, 60, 60),
            other.Pin(new(1, 0.5f), -24, 0, 272, 120)).Closing(ButtonCloseType.None);
        var reload = IconButton("sign_refresh", Looks.Sky, null, 144).Closing(ButtonCloseType.None);
        var zoom = IconButton("sign_search", Looks.Sky, null, 144).Closing(ButtonCloseType.None);
        var ammo = new AmmoPlate();
        var buttons = Layer("Buttons",
            IconButton("sign_left", Looks.Pale, Leave).Tinted("#5A30BC").Named("Back").Pin(new(0, 1), 24, -40, 112, 112),
            swap.Pin(new(0, 0), 24, 56, 416, 144), reload.Pin(new(0, 0), 464, 56, 144, 144), zoom.Pin(new(0, 0), 628, 56, 144, 144),
            shoot.Pin(new(1, 0), -24, 56, 264, 264));
        return Layer("Hands",
            new WeaponButtons { ScreenDragCanvasToAvoid = canvas, ShootButton = shoot, ReloadButton = reload, ZoomButton = zoom, SwitchWeaponButton = swap },
            new HandsState { Reload = reload, Zoom = zoom, Others = [other, otherOfKey] }, ammo.Build().Pin(new(0, 0), 24, 224, 416, 144),
            RangeKeys.Or(buttons, otherOfKey));
    }

    static void Leave()
    {
        if (ThirdPartyServiceManager.InstanceAwake) AddressableManager.LoadAddressableScene(MainScene.Name);
        else World.Current.Quit(); // makers have opened the range alone
    }

    /// <summary>Buttons rest while the weapon can't do what they are for.</summary>
    sealed class HandsState : Scenelet
    {
        public required ModifiedButton Reload { get; init; }
        public required ModifiedButton Zoom { get; init; }
        public required Image[] Others { get; init; }

        string shown = "";

        protected override void OnUpdate()
        {
            if (WeaponManager.Instance.CurrentWeapon.OrNone() is not { } weapon) return;
            var isBusy = weapon.IsReloading;
            Reload.IsAvailable = !isBusy && weapon.Magazine.CurrentAmmoInClip < weapon.Magazine.CurrentClipSize;
            Zoom.IsAvailable = !isBusy || weapon is SniperRifle { IsUsingChamberCycle: true };
            var next = WeaponManager.Instance.QueuedWeapon;
            if (next == shown) return;
            shown = next;
            foreach (var other in Others) other.Sprite = World.Content.Get<Sprite>(Folder + (next == "MG42" ? "gun" : "rifle"));
        }
    }

    /// <summary>How much is left: a bar and a number, which turn to amber when it is little.</summary>
    sealed class AmmoPlate : Scenelet
    {
        static readonly Color few = "#FFB21C";
        readonly Text left = Label("", 72, Letters.Light), size = Label("", 32, Letters.Light);
        Slider bar = null!;

        public SceneObject Build()
        {
            bar = Bar(1, "", Looks.SunFill);
            left.Align = TextAlign.Right;
            return Plate(Looks.Dusk, this,
                Picture("bullet").Pin(new(0, 1), 18, -10, 110, 66), left.Pin(new(1, 1), -96, -2, 200, 90), size.Pin(new(1, 1), -20, -36, 76, 44),
                bar.Pin(new(0.5f, 0), 0, 16, 368, 34));
        }

        protected override void OnCreated() => Weapon.AmmoCountChanged += Show;
        protected override void OnDestroyed() => Weapon.AmmoCountChanged -= Show;

        void Show()
        {
            if (WeaponManager.Instance.CurrentWeapon.OrNone() is not { Magazine: { } magazine }) return;
            var (now, all) = (magazine.CurrentAmmoInClip, magazine.CurrentClipSize);
            (left.Value, size.Value) = ($"{now}", $"/{all}");
            left.Color = now * 5 <= all ? few : Color.White;
            bar.Value = (float)now / all;
            if (now == 0) Self.ShakePosition(new(10, 0, 0), 0.3f);
        }
    }

    // ---- The scope ----

    public static (SceneObject Canvas, SceneObject Picture) Scope()
    {
        var (scope, reticle) = (Picture("scope").Sized(1080, 1920), new Image { CatchesInput = false }.Named("Reticle").Stretch());
        scope.KeepsAspect = false;
        var picture = Layer("Picture", scope, reticle);
        var view = new ScopeView
        {
            eyePieceImage = scope, reticleImage = reticle, eyePieceSprite = scope.Sprite, baseTransform = picture,
            _backgroundPhoneScale = Vector3.One, _backgroundTabletScale = Vector3.One,
        };
        return (Sheet("ScopeView", 1, view, picture).Hidden(), picture);
    }

    // ---- Health over the targets ----

    /// <summary>A small bar over each target that has been hurt.</summary>
    sealed class TargetBars : Scenelet
    {
        readonly List<(RangeTarget Target, Slider Bar)> bars = [];

        protected override void OnStart()
        {
            foreach (var root in World.Scenes.Active.Roots)
                foreach (var target in root.GetAll<RangeTarget>())
                {
                    var bar = Bar(1, "", new ShapeLook("#FF8F8F", "#F0485A", 9)).Hidden();
                    World.Spawn(bar.Self, Self);
                    bars.Add((target, bar));
                }
        }

        protected override void OnLateUpdate()
        {
            if (CameraManager.Instance.MainCamera is not { } eye) return;
            var scale = 1080 / World.Slot<Screen>().Size.X;
            foreach (var (target, bar) in bars)
            {
                var health = target.Health;
                var place = eye.WorldToScreen(target.Self.ToWorld(target.BarPlace)) * scale;
                var isSeen = health.CurrentHp < health.maxHp && !health.IsDead && place.Z > 0;
                if (bar.Self.Active != isSeen) bar.Self.Active = isSeen;
                if (!isSeen) continue;
                bar.Pin(new(0, 0), place.X - 66, place.Y, 132, 26);
                bar.Value = health.CurrentHp / health.maxHp;
            }
        }
    }
}
