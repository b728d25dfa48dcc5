using Engine.Graphics;
using Engine.Interface;
using Engine.Sound;

namespace Game.Presentation;

/// <summary>Puts on a unit all that players see and hear of it.</summary>
public static partial class UnitFigure
{
    const float BarScale = 0.0056f;

    static readonly Vector3 TowerBarPlace = new(0.3f, 2.2f, 1.9f);

    /// <summary>Makes known what units are dressed with.</summary>
    public static void Define(World world)
    {
        UnitMaterials.Define(world);
        EffectFiles.Define(world);
        UnitSounds.Define(world);
        DeployTimer.Define(world.Content);
    }

    /// <summary>The template of a shot as players see it: their own, or the enemy's.</summary>
    public static string SeenShot(string shot, bool isEnemy) => $"{shot}/{(isEnemy ? "Enemy" : "Own")}";

    /// <summary>The media that it needs beside its model.</summary>
    public static IEnumerable<string> Needs(World world, UnitRecord record)
    {
        if (record.Model.Length == 0)
            return record.Parts.OfType<ChainPart>().Any() ? [EffectFiles.KeyOf("Stunned")] : [];
        var look = UnitLook.Of(world, record.Name);
        List<string> needs =
            [$"models/{record.Model}", .. UnitMaterials.Keys, "textures/NoiseTexture", "models/effects", DeployTimer.Key];
        if (look.Status is { } status) needs.Add(EffectFiles.KeyOf(status));
        if (Shot(record, look) is var (shot, _, _)) needs.AddRange(SeenShot(shot, isEnemy: false), SeenShot(shot, isEnemy: true));
        return needs;
    }

    public static void Dress(SceneObject unit, UnitRecord record, World world)
    {
        var (look, model) = (UnitLook.Of(world, record.Name), world.Content.Get<Model>($"models/{record.Model}"));
        var (rig, size) = (new Rig(model), look.SizeOf(record));
        var moves = MovesOf(world, record, look);
        var flies = record.Type == UnitTypes.FlyingSoldier;
        var animator = new Animator(world.Slot<UnitAnimators>().For(record, look, rig, moves));
        var body = model.Build(world.Content.Get<MaterialList>(UnitMaterials.KeyOf("own")).Materials[0]);
        body.Add(animator);
        Spin(body, rig);
        if (rig.Kind == RigKind.Vehicle) LetDrive(unit, body, rig);
        var figure = new SceneObject("Figure") { new SceneObject("Pose") { body } };
        figure.LocalScale = new(size);
        unit.Add(figure);
        var bar = AddBar(unit, record, rig, size, figure);

        var renderers = body.GetAll<Renderer>();
        if (!record.IsBuilding) (body.FindInAllChildren("body") ?? unit).Add(new BlobShadow // it goes where the body does
        {
            Radius = Math.Max(0.85f, record.Footprint.X * (record.Footprint.X > 1.4f ? 0.8f : 0.7f)) * size,
            Strength = flies ? 0.3f : 0.6f,
        });
        Wire(unit.Require<BasicUnitBehaviour>(), record, look, rig, figure, renderers, bar);
        unit.Add(Wardrobe(renderers, record.Model));
        unit.Add(new DissolveFxController
        {
            rendererGroups = renderers.ConvertAll(static renderer => new RendererGroup { Renderer = renderer }),
        });
        AddSounds(unit, body, world, record.Name);
        AddWeapons(unit, record, look, rig, body, moves, animator);
        Aim(unit.Require<TargetedRotationModule>(), rig, body);
        var controller = unit.Add(ControllerKinds.Make(record.Name, moves));
        (controller.animator, controller.muzzles) = (animator, Muzzles(body));
        (controller.muzzleEffect, controller.stream, controller.around) =
            (look.Muzzle ?? "MuzzleFlash", look.Stream, look.Around);
        controller.statusEffect = look.Status is { } status ? StatusEffects.Of(world, status) : null;
        controller.blurs = Blurs(body);
        controller.extra = body.FindInAllChildren("ship") ?? body.FindInAllChildren("special_1");
        controller.Equip(body, record);
    }

    /// <summary>The bar over the unit, and what keeps bar and figure turned to the camera.</summary>
    static SceneObject AddBar(SceneObject unit, UnitRecord record, Rig rig, float size, SceneObject figure)
    {
        var isTroop = record.Objective is null;
        var bar = record.Objective is { } objective ? ObjectiveBar(objective)
            : HealthBars.Make(isObjective: false, isAlwaysSeen: false, GameTables.Current.Card(record.Name) is { Count: > 1 } ? 128 : 160) // groups need room
                .At(default, default, BarScale);
        var holder = new SceneObject("BarHolder") { bar };
        unit.Add(holder);
        if (isTroop && bar.Require<HpBar>().multipleHpBarHolder is { } shown)
            bar.Add(new StackingBar { Bar = shown, Size = bar.Box().Size * BarScale });
        var height = (isTroop ? Math.Max(record.Height, 2) : record.Height) * size;
        unit.Add(new Poise
        {
            Figure = figure, Bar = holder, Lean = rig.Kind == RigKind.Troop ? 12 : 0,
            BarPlace = record.Objective switch
            {
                null => new(0, height + 0.35f, 0.35f),
                ObjectiveType.SideTower => TowerBarPlace with { Y = height },
                _ => new(0.3f, height, 0.2f), // the clock covers what is higher
            },
        });
        return bar;
    }

    static SceneObject ObjectiveBar(ObjectiveType objective) => HealthBars.Make(isObjective: true, isAlwaysSeen: objective == ObjectiveType.SideTower,
        width: 290, ownLower: objective == ObjectiveType.MainBase ? 3.6f : 4.7f).At(default, default, BarScale * 1.3f);

    /// <summary>Changes the bar of a building for that of a tower, which always shows its level and what is left of it.</summary>
    public static HpBar GiveTowerBar(BasicUnitBehaviour building)
    {
        var (poise, bar) = (building.Self.Require<Poise>(), ObjectiveBar(ObjectiveType.SideTower));
        building.hpBar!.Self.Destroy();
        building.World.Spawn(bar, poise.Bar);
        poise.BarPlace = TowerBarPlace;
        return bar.Require<HpBar>();
    }

    /// <summary>Lightning has no body.</summary>
    public static void Dress(UfoChainController chain) => (chain.lightning, chain.particleOnHit, chain.statusEffect) =
        (chain.Self.Add(new LightningPath { Width = 0.13f }), "GroundElectric", StatusEffects.Of(World.Current, "Stunned"));

    /// <summary>Its own line, or that of its family.</summary>
    internal static UnitMoves MovesOf(World world, UnitRecord record, UnitLook look)
    {
        var all = UnitMoves.Of(world);
        return all.GetValueOrDefault($"{look.Moves ?? record.Name}AnimationController")
            ?? all[record.IsBuilding ? "MortarAnimationController" : "MegaMechAnimationController"];
    }

    static void Wire(BasicUnitBehaviour unit, UnitRecord record, UnitLook look, Rig rig, SceneObject figure,
        List<Renderer> renderers, SceneObject bar)
    {
        unit.onDamageScaleModelTransform = figure.Children[0];
        unit.hitEffectSpawnPositions = HitPlaces(unit.Self, record, look.SizeOf(record));
        unit.renderersToChangeColor = unit.renderersOnDeath = renderers;
        unit.hpBar = bar.Require<HpBar>();
        unit.Self.Add(unit.rangeIndicator = GroundMarks.Range(World.Current));
        unit.Self.Add(unit.alertIndicator = GroundMarks.Alert(World.Current, Math.Max(2, record.Footprint.X * 1.6f)));
        unit.hasEnemyMat = true;
        unit.cameraShakeAmount = record is { Objective: null, Footprint.X: > 1.4f } ? 0.12f : 0;
        unit.punchScale = new(0.1f, -0.14f, 0.1f);
        if (record.Type != UnitTypes.FlyingSoldier) unit.spawnedObjectsOnSpawn.Add(record.Footprint.X > 1.2f
            ? new("HeavyLanding") { SizeMultiplier = new(Math.Min(record.Footprint.X, 1.6f)) } : new("Landing"));
        if (!TeamUnits.IsTowerOrBase(record.Name)) unit.spawnedObjectsOnDeath.Add(new(look.Death ?? rig.Kind switch
        {
            RigKind.Troop => "TroopDeath",
            RigKind.Building => "BuildingDeath",
            _ => "MachineDeath",
        })
        { SizeMultiplier = new(Math.Clamp(record.Footprint.X * 0.8f, 1, 1.6f)), Point = figure.FindInAllChildren("body") });
    }

    /// <summary>Blows are seen on its upper body, on the side of the camera or beside it.</summary>
    static SceneObject[] HitPlaces(SceneObject unit, UnitRecord record, float size)
    {
        var aside = Math.Min(record.Footprint.X, 2) * 0.25f * size;
        return [.. new[] { -aside, 0, aside }.Select((x, i) =>
        {
            var place = new SceneObject($"hit_{i + 1}").At(new(x, record.Height * 0.75f * size, 0));
            unit.Add(place);
            return place;
        })];
    }

    static QualityController Wardrobe(List<Renderer> renderers, string model)
    {
        static List<AssetReference> Skin(string name, bool isLow) =>
            [World.Current.Content.Reference(UnitMaterials.KeyOf(name, isLow))];
        return new()
        {
            lowMeshReference = World.Current.Content.Reference($"models/light/{model}"),
            renderers = renderers, hasEnemySkin = true, hasOnDeathMat = true,
            matReferences = Skin("own", false), lowMatReferences = Skin("own", true),
            enemyMat = Skin("enemy", false), lowEnemyMat = Skin("enemy", true),
            blueMaterialOnDeath = Skin("own_ruin", false), blueMaterialOnDeathLow = Skin("own_ruin", true),
            redMaterialOnDeath = Skin("enemy_ruin", false), redMaterialOnDeathLow = Skin("enemy_ruin", true),
        };
    }

    static void AddSounds(SceneObject unit, SceneObject body, World world, string name)
    {
        unit.Add(new AudioSource { MinDistance = RecentSounds.FullDistance });
        var sounds = unit.Add(new UnitSoundModule { usedUnitAudioProfile = UnitSounds.Find(world, name) });
        if (sounds.usedUnitAudioProfile is { FollowsModel: true }) body.Add(new AnimationSoundEvent { unitSoundModule = sounds });
    }

}
