/*
 * Registers how the range's weapons, tripod and bullets are built, along with the pool pack for
 * bullets and effects. Define stores a builder under each key, with the assets it needs; the
 * builders then fetch models, sounds and templates by key and put the scene objects together. Both
 * weapons share the frame made by Hold, whose object names the builders look up again. Define has
 * to run before one of these templates is fetched, and an asset newly used in a builder belongs in
 * its list there. TracerSlide and HeatGlow are small behaviours that run on the finished objects.
 */
using Engine.Graphics;
using Engine.Sound;
using Game.Presentation;
using PoolSystem;

namespace WeaponSystem;

/// <summary>The weapons of the range and what they fire, built from their models.</summary>
static class Armoury
{
    public const string Rifle = "weapons/MosinNagart", Gun = "weapons/MG42", Tripod = "weapons/Tripod", Dampener = "weapons/Dampener";
    public const string Pools = "Weapons";
    const string GunBullet = "weapons/Bullet", RifleBullet = "weapons/SniperBullet";

    /// <summary>Where a weapon rests, as the eye sees it.</summary>
    static readonly Vector3 hip = new(0.62f, -0.92f, 3.1f), sights = new(0, -0.34f, 2.7f);

    /// <summary>
    /// Names without their folder: SoundOf turns "empty" into "sounds/range/empty". Both weapons
    /// and the rifle's bullet list all of them as needs, so a sound added here is covered for the
    /// three.
    /// </summary>
    static readonly string[] sounds =
    [
        "gun_loop", "gun_tail", "gun_reload", "gun_hot", "rifle_shot", "rifle_tail", "rifle_bolt", "rifle_reload", "empty", "bullet_ride",
    ];

    /// <summary>
    /// Each of these is listed in Needs and gets a pool of six.
    /// </summary>
    static readonly string[] effects = ["StrawHit", "DustHit", "GunFlash", "GunShells", "GunSteam", "BalloonBurst"];

    public static IEnumerable<string> Needs =>
        [Rifle, Gun, Tripod, Dampener, GunBullet, RifleBullet, .. effects.Select(EffectFiles.KeyOf)];

    static string SoundOf(string name) => $"sounds/range/{name}";
    static AudioClip Sound(string name) => World.Current.Content.Get<AudioClip>(SoundOf(name));

    public static void Define(World world)
    {
        var content = world.Content;
        string[] heard = [.. sounds.Select(SoundOf)], lit = ["models/effects", "models/palette"];
        // SpawnTripod takes a tripod's first child as the weapon's place, so "Spot" has to stay
        // first.
        content.Define(Tripod, static () => new SceneObject { new SceneObject("Spot") });
        // An empty object is enough, as SetFollowPoint uses only its place and rotation.
        content.Define(Dampener, static () => new SceneObject());
        // The bullet is among the needs because BuildGun fetches its template while the gun is
        // being built.
        content.Define(Gun, BuildGun, ["models/range_gun", "models/range_tripod", GunBullet, .. heard, .. lit]);
        content.Define(Rifle, BuildRifle, ["models/range_rifle", "models/range_tripod", RifleBullet, "pictures/range/scope", .. heard, .. lit]);
        content.Define(GunBullet, BuildGunBullet, ["models/range_tracer", EffectFiles.KeyOf("DustHit"), .. lit]);
        content.Define(RifleBullet, BuildRifleBullet, ["models/range_bullet", EffectFiles.KeyOf("DustHit"), .. heard, .. lit]);
        world.Settings.Define($"ScriptableObjects/Pools/PoolPacks/{Pools}", () => new PoolPack
        {
            pools =
            [
                Pool(GunBullet, 12), Pool(RifleBullet, 1), .. effects.Select(effect => Pool(EffectFiles.KeyOf(effect), 6)),
            ],
        });
        Pool Pool(string key, int count) => new() { prefab = content.Reference(key), startingQuantity = count };
    }

    static Template Template(string key) => World.Current.Content.Get<Template>(key);
    static Template EffectOf(string name) => Template(EffectFiles.KeyOf(name));
    /// <summary>
    /// A new material for each model, so a change to one does not colour the others; the palette
    /// texture is shared.
    /// </summary>
    static Material Paint() => new(Shader.Diffuse) { MainTexture = World.Current.Content.Get<Texture>("models/palette") };
    static SceneObject Model(string name) => World.Current.Content.Get<Model>($"models/range_{name}").Build(Paint());

    /// <summary>A weapon as the player holds it: it turns about the eye, and its model sits in front on the right.</summary>
    static SceneObject Hold(Weapon weapon, SceneObject model, Animator handling, out SceneObject muzzle, Vector3 place)
    {
        muzzle = new SceneObject("Flash");
        // Hanging on the barrel, the muzzle follows the kick and tilt of the body. The model must
        // contain this path.
        model.Find("body/barrel_1/muzzle_1")!.Add(muzzle);
        // The spawn point belongs to the weapon's root and not to the model, so the animations of
        // firing and reloading do not shift where bullets start.
        var spawn = new SceneObject("Spawn").At(new(0, 0.14f, 2.6f));
        (weapon.bulletSpawnPoint, weapon.aimOffset) = (spawn, new(0, 1, 20));
        (weapon.audioSourceOne, weapon.audioSourceTwo) = (Voice(), Voice());
        // The clips in Handling name parts from "body" downwards, so their animator has to sit on
        // the model itself.
        model.Add(handling);
        // "Hip" and "Pivot" are looked up by name in the builders, so renaming them breaks those.
        // The tripod stands beside the pivot and stays still when the pivot moves.
        return new SceneObject
        {
            weapon, spawn, new SceneObject("Voice") { weapon.audioSourceOne }, new SceneObject("Tail") { weapon.audioSourceTwo },
            new SceneObject("Hip") { new SceneObject("Pivot") { model }, Model("tripod") }.At(place),
        };

        static AudioSource Voice() => new() { Group = MixerGroup.GameSfx };
    }

    static SceneObject BuildGun()
    {
        var (model, handling) = (Model("gun"), new Animator(Handling.Gun));
        // Its clips name no part and so move the object they sit on. That is why it is added to
        // "Hip" below and not to the model, where the other animator works.
        var aiming = new Animator(Handling.Aiming(hip, sights));
        var view = new VirtualCamera { Enabled = false, Priority = 12, Damping = 0 };
        var weapon = new MG42
        {
            weaponName = "MG42", weaponItemName = "MG42", animator = handling, reticleAnimator = aiming,
            UsedWeaponStatTemplate = new()
            {
                Damage = 9, FireRate = 600, Recoil = 0.9f, ReloadTime = 2.4f, MagazineSize = 50, Spread = new(0.03f, 0.03f),
                OverheatTime = 4, CoolDownTime = 2.5f,
            },
            availableShootingModes = [Weapon.ShootingMode.Auto, Weapon.ShootingMode.Burst, Weapon.ShootingMode.Single],
            recoilDirection = new(0.25f, 1), multiDirectionalXRecoil = true, maxShakeGain = 0.16f,
            usesIronSightsInZoom = true, ironSightCamera = view, magnification = 1.6f,
            availableAmmunition = [Template(GunBullet)],
            fullAutoLoop = Sound("gun_loop"), fireTail = Sound("gun_tail"), reloadSound = Sound("gun_reload"),
            overHeat = Sound("gun_hot"), outOfAmmoSound = Sound("empty"), singleShotSounds = [Sound("gun_tail")],
        };
        // The place has to equal the hip given to Aiming, or the gun would jump when the animator
        // takes hold.
        var gun = Hold(weapon, model, handling, out var muzzle, hip);
        weapon.muzzleFlashFx = Along("GunFlash", muzzle);
        // The shells come from the magazine, which the reload animation lowers and raises, so
        // their source moves with it.
        weapon.bulletCapsuleFx = Along("GunShells", model.Find("body/magazine")!);
        weapon.overheatFx = Along("GunSteam", model.Find("body/barrel_1")!);
        gun.Find("Hip")!.Add(aiming);
        // Sits on the root, so it turns with the gun but follows neither the kick nor the move to
        // the eye. The noise starts at zero gain.
        gun.Add(new SceneObject("Sights") { view, new CameraNoise { AmplitudeGain = 0 } }.At(default, new(-3, 0, 0)));
        gun.Add(new HeatGlow { Weapon = weapon, Vents = model.Find("body/barrel_1/heat")! });
        return gun;
    }

    static SceneObject BuildRifle()
    {
        var (model, handling) = (Model("rifle"), new Animator(Handling.Rifle));
        var scope = new VirtualCamera { Enabled = false, Priority = 12, Damping = 0, IsCut = true };
        var (canvas, picture) = RangeScreen.Scope();
        var weapon = new MosinNagantSniper
        {
            weaponName = "MosinNagart", weaponItemName = "MosinNagart", animator = handling,
            UsedWeaponStatTemplate = new() { Damage = 100, FireRate = 20, Recoil = 5, ReloadTime = 3.2f, MagazineSize = 5 },
            recoilDirection = new(0.1f, 1), multiDirectionalXRecoil = true, recoilReturn = 1, maxShakeGain = 0.45f, magnification = 4.4f,
            availableAmmunition = [Template(RifleBullet)], chamberSpeed = 1.6f,
            zoomedViewCanvas = canvas, scopeViewImage = picture, scopeCamera = scope,
            sniperBody = model.Find("body")!.Require<MeshRenderer>(), breechRenderer = model.Find("body/breech")!,
            bulletHolder = model.Find("body/bullet_holder")!,
            scopeRenderer = [.. model.Find("body/scope")!.GetAll<MeshRenderer>(), .. model.Find("body/barrel_1")!.GetAll<MeshRenderer>()],
            singleShotSounds = [Sound("rifle_shot")], sniperTailSound = Sound("rifle_tail"), chamberSound = Sound("rifle_bolt"),
            reloadSound = Sound("rifle_reload"), outOfAmmoSound = Sound("empty"),
        };
        // The rifle has its own place, lower and further forward than the gun's. It has no aiming
        // animator, so it need not match hip.
        var rifle = Hold(weapon, model, handling, out var muzzle, new(0.66f, -1.15f, 3.6f));
        // The weapon gets the parent of the model. What it does to the pivot adds to the animation
        // of the body instead of being overwritten by it.
        weapon.weaponPivot = rifle.Find("Hip/Pivot")!;
        weapon.muzzleFlashFx = Along("GunFlash", muzzle);
        rifle.Add(new SceneObject("Scope") { scope, new CameraNoise { AmplitudeGain = 0 } }.At(default, new(-3, 0, 0)));
        // The scope's picture becomes part of the rifle and so comes and goes with it.
        rifle.Add(canvas);
        return rifle;
    }

    /// <summary>An effect that stays with a part and is played again and again.</summary>
    static Effect Along(string name, SceneObject part)
    {
        var effect = EffectFiles.Lasting(name);
        // As a child the effect keeps to its part through every movement; the weapon holds the
        // returned effect to play it.
        part.Add(effect.Self);
        return effect;
    }

    static SceneObject BuildGunBullet() => new()
    {
        new FiftyCaliber { velocity = 110, lifeTime = 2.5f, impactFx = EffectOf("DustHit") }, new PoolObject(),
        new TracerSlide { Model = Model("tracer") },
    };

    /// <summary>
    /// Bullets fly along the view, or they would miss what one aims at; one sees them come out of the barrel all the same.
    /// </summary>
    sealed class TracerSlide : Scenelet, IPoolable
    {
        const float Seconds = 0.14f;

        public required SceneObject Model { get; init; }

        /// <summary>
        /// The model is a child of the bullet, so the slide shifts only what is seen and leaves the
        /// flight alone.
        /// </summary>
        protected override void OnCreated() => Self.Add(Model);

        public void OnPoolSpawn()
        {
            // Must be set on every spawn: a reused bullet still has its model where the last slide
            // ended. From (0.62, -0.86, 3.1) it moves to the bullet's centre.
            Model.LocalPosition = hip + new Vector3(0, 0.06f, 0);
            Model.MoveLocalTo(default, Seconds);
        }

        /// <summary>
        /// Stops a slide cut short by an early hit, so it does not run on in the pool or into the
        /// next shot.
        /// </summary>
        public void OnGoToPool() => Model.KillTweens();
    }

    static SceneObject BuildRifleBullet()
    {
        // The priority of 30 lies above the 12 of the weapons' own views, so the ride ranks before
        // the scope.
        var (view, sound) = (new VirtualCamera { Priority = 30, FieldOfView = 62, Damping = 0, IsCut = true },
            new AudioSource { Clip = Sound("bullet_ride"), Group = MixerGroup.GameSfx });
        return new()
        {
            new FiftyCaliberSniper { velocity = 90, lifeTime = 3, bulletVcam = view, bulletAudio = sound, impactFx = EffectOf("DustHit"),
                minBulletCamDistance = 22 },
            new PoolObject(), Model("bullet").At(default, default, 0.5f), Ribbons(), new SceneObject("Ride") { sound },
            new SceneObject("Eye") { view }.At(new(1.12f, 0.85f, -1.7f), new(4, -17, 0)),
        };
    }

    /// <summary>Two ribbons of light wind around the bullet's way and fade.</summary>
    static SceneObject Ribbons()
    {
        // Points along one ribbon; 120 of them make 119 pieces. With two ribbons and both faces
        // that comes to 476 quads.
        const int count = 120;
        var builder = new MeshBuilder();
        for (var ribbon = 0; ribbon < 2; ribbon++)
            for (var i = 0; i < count - 1; i++)
            {
                // The corners go around the piece: both edges at this point, then both at the next
                // in reverse. Another order would twist the quad.
                var (a, b, c, d) = (At(ribbon, i, -1), At(ribbon, i, 1), At(ribbon, i + 1, 1), At(ribbon, i + 1, -1));
                builder.Quad(a, b, c, d);
                builder.Quad(d, c, b, a); // seen from inside too
            }
        var mesh = builder.Build();
        return new SceneObject("Ribbons")
        {
            new MeshRenderer { Mesh = mesh, SharedMaterials = [new(Shader.Unlit)], CastsShadow = false },
            new RotateAroundSelf { rotateDir = Vector3.UnitZ, rotateSpeed = 2400 },
        }.At(default, default, 0.8f);

        static Vertex At(int ribbon, int i, int side)
        {
            // The second ribbon starts half a turn from the first, so they lie opposite each
            // other. At 0.09 radians a step, 119 steps make about 1.7 turns.
            var (sin, cos) = MathF.SinCos(ribbon * MathF.PI + i * 0.09f);
            // Half the width, falling from 0.06 at the front to 0 at the last point. The f in 1f
            // matters: whole-number division would give 0 until the end, and the ribbon would not
            // taper.
            var wide = 0.06f * (1 - i / (count - 1f));
            // The points run from 1.3 ahead of the centre to about 1.32 behind it, on a circle of
            // radius 0.52.
            return new(new(sin * 0.52f, cos * 0.52f, 1.3f - i * 0.022f + side * wide), new(sin, cos, 0), default, ((Color)"#8CF4FF").ToLinear());
        }
    }

    /// <summary>The vents of the jacket go from dark to glowing.</summary>
    sealed class HeatGlow : Scenelet
    {
        public required AutomaticWeapon Weapon { get; init; }
        public required SceneObject Vents { get; init; }

        protected override void OnUpdate()
        {
            // Turns a level of 0 to 100 into a share of 0 to 1.
            var heat = Weapon.CurrentHeatLevel / 100;
            // At 5 percent or less the vents are hidden, so a cold gun shows no glow.
            Vents.Active = heat > 0.05f;
            // Half heat gives a width of 0.71 and full heat 1.02, slightly more than the model's
            // own; the length along Y stays the same.
            if (Vents.Active) Vents.LocalScale = new(0.4f + 0.62f * heat, 1, 0.4f + 0.62f * heat);
        }
    }
}
