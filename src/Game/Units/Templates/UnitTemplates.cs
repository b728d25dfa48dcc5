using Engine.Graphics;
using Engine.Navigation;
using Engine.Physics;
using Game.Presentation;
using Units.ActionSystemRelativeScripts;
using Units.Brains.ActionScripts;

namespace Units;

/// <summary>Makes the template of every unit from its record.</summary>
public static class UnitTemplates
{
    static readonly Dictionary<string, int> ids =
        ZarnPrefabs.Names.Index().ToDictionary(known => known.Item, known => known.Index + 1, StringComparer.Ordinal);

    /// <summary>Templates that every match needs.</summary>
    static readonly string[] common =
        ["BotControllers", "CardControllerClient", "EnergyController", "BaseBlue", "TowerBlue", "TowerConstruction"];

    public static string KeyOf(string unit) => $"units/{unit}";

    /// <summary>The number by which the network knows a unit's template.</summary>
    public static int IdOf(string unit) =>
        ids.TryGetValue(unit, out var id)
            ? id
            : throw new ArgumentException($"The network knows no template named {unit}.");

    sealed class State
    {
        public Task Ready = Task.CompletedTask;
    }

    /// <summary>Reads the files beside the world's thread, so that no player waits for them at the start.</summary>
    public static void DefineSoon(World world)
    {
        if (world.IsRealTime) world.Slot<State>().Ready = ReadAndDefine(world);
        else Define(world);
    }

    static async Task ReadAndDefine(World world)
    {
        await Task.Run(() => UnitFiles.Of(world));
        Define(world);
    }

    /// <summary>Makes all units and shots known to a world's content.</summary>
    public static void Define(World world)
    {
        if (!world.Options.IsHeadless) UnitFigure.Define(world);
        var files = UnitFiles.Of(world);
        IEnumerable<string> Media(UnitRecord unit) => world.Options.IsHeadless ? [] : UnitFigure.Needs(world, unit);
        foreach (var unit in files.Units)
            world.Content.Define(KeyOf(unit.Name), () => Build(unit, world), unit.Needs.Concat(Media(unit)));
        foreach (var (name, shot) in files.Shots)
        {
            IEnumerable<string> pieces = world.Options.IsHeadless ? [] : ["models/effects", "models/palette"];
            world.Content.Define(name, () => shot.Build(world), shot.Needs.Concat(pieces));
            if (world.Options.IsHeadless) continue;
            foreach (var isEnemy in (bool[])[false, true])
                world.Content.Define(UnitFigure.SeenShot(name, isEnemy), () => shot.Build(world, isEnemy), [.. pieces, UnitMaterials.KeyOf("enemy")]);
        }
        world.Settings.Define($"{ZarnAddressablePrefabDatabase.Folder}/{nameof(ZarnAddressablePrefabDatabase)}",
            () => MakeDatabase(world));
    }

    /// <summary>Everything that the network can name and that there is a template of.</summary>
    static ZarnAddressablePrefabDatabase MakeDatabase(World world) => new()
    {
        ZarnAddressableAssets = [.. from known in ids
            where world.Content.Has(KeyOf(known.Key))
            select new ZarnAddressableAsset(known.Value, world.Content.Reference(KeyOf(known.Key)))
            {
                Name = known.Key, Common = common.Contains(known.Key),
            }],
    };

    /// <summary>Loads units with all that they bring along, so that the server can make them.</summary>
    public static async Task Load(params IEnumerable<string> units)
    {
        await World.Current.Slot<State>().Ready;
        var files = UnitFiles.Of(World.Current);
        var known = new HashSet<string>();
        // All of one generation load side by side; what they bring along is the next.
        for (var keys = units.Select(KeyOf).Where(known.Add).ToList(); keys.Count > 0;)
        {
            var loads = keys.ConvertAll(static key =>
                AddressableManager.LoadAssetAsyncTask<Template>(World.Current.Content.Reference(key), BattleScene.Name));
            var next = new List<string>();
            for (var i = 0; i < keys.Count; i++)
            {
                var template = await loads[i] ?? throw new InvalidOperationException($"{keys[i]} could not be loaded.");
                if (files.Shots.TryGetValue(keys[i], out var shot)) next.AddRange(shot.Needs);
                if (!ids.TryGetValue(template.Name, out var id)) continue;
                AddressableManager.ZarnPrefabDictionary[id] = template;
                if (template.Sample.Get<QualityController>() is { } clothes) await clothes.LoadMat(preloadOnly: true);
                next.AddRange(files.Units.Where(unit => unit.Name == template.Name).SelectMany(static unit =>
                    unit.Needs));
            }
            keys = next.FindAll(known.Add);
        }
    }

    /// <summary>
    /// A unit as it is before it is played: a copy that nobody wakes further shows where a card will land.
    /// </summary>
    static SceneObject Build(UnitRecord record, World world)
    {
        var muzzle = new SceneObject("Muzzle").At(record.Muzzle);
        var heart = new SceneObject("Heart").At(new(0, record.Height / 2, 0));
        var unit = new SceneObject(record.Name) { new NetworkEntity(UnitState_Meta.Instance), muzzle, heart };
        if (record.Parts.OfType<ChainPart>().Any())
        {
            foreach (var part in record.Parts) part.AddTo(unit, record);
            if (!world.Options.IsHeadless) UnitFigure.Dress(unit.Require<UfoChainController>());
            return unit; // a bolt has no body
        }

        var ghost = new DragDropController();
        unit.Add(Behaviour(record, heart));
        unit.Add(StatsOf(record));
        unit.Add(new TargetController());
        AddBody(unit, record, ghost);
        if (record.Brain is { } brain)
        {
            unit.Add(brain.Build());
            AddMuzzles(unit, brain, muzzle);
        }
        foreach (var part in record.Parts) part.AddTo(unit, record);
        unit.Add(new ImpulseSource());
        unit.Add(ghost);
        unit.Add(new TargetedRotationModule { rotateBody = !record.IsBuilding, defaultSpeed = 540 });
        if (world.Options.IsHeadless)
        {
            if (ControllerKinds.ServesServer(record.Name)) unit.Add(ControllerKinds.Make(record.Name, new()));
        }
        else if (record.Model.Length > 0) UnitFigure.Dress(unit, record, world);
        return unit;
    }

    static BasicUnitBehaviour Behaviour(UnitRecord record, SceneObject heart) => new()
    {
        unitType = record.Type,
        isObjective = record.Objective is not null,
        objectiveType = record.Objective ?? default,
        isCardUnit = record.Objective is null,
        damageSourceTypeTag = record.Objective is null ? World.Current.Slot<TagSystem.DamageSourceTypeTag>() : null,
        unitGridSize = record.Footprint,
        damageTypes = record.Deals,
        damageTypesEffected = record.Suffers,
        canAttackFlying = record.HitsFlyers,
        canAttackHiddenGround = record.HitsHidden,
        deployTime = record.DeployTime,
        startStateBrainInActive = record.Sleeps,
        autoToggleStateBrain = !ControllerKinds.ServesServer(record.Name), // its controller wakes it
        dontSubscribeToObjectiveTargetManagerOnAttach = record.Unseen || record.Type == UnitTypes.HiddenGround,
        doBurnHp = record.BurnsFor > 0,
        burnLifeTime = record.BurnsFor,
        deathAnimDelay = record.DeathDelay,
        positionsToGetAttacked = [heart],
    };

    /// <summary>Most units only have numbers; a few have rules of their own about them.</summary>
    static ServerStatController StatsOf(UnitRecord record) => record.Name switch
    {
        "TowerBlue" => new TowerBlueStatController(),
        "BaseBlue" => new BaseBlueStatController(),
        "FlamethrowerTower" => new FlamethrowerTowerStatController(),
        _ when Does<DealStageDamageActionObject>(record.Brain) => new LaserTowerStatController(),
        _ when Does<ExplodeSelfSpawnBombActionObject>(record.Brain) => new JeepStatController(),
        _ => new(),
    };

    static bool Does<T>(BrainRecord? brain) =>
        brain?.All.Any(state => state.Do.Exists(action => action.Object is T)) == true;

    static void AddBody(SceneObject unit, UnitRecord record, DragDropController ghost)
    {
        if (record.Objective == ObjectiveType.MainBase)
            unit.Add(unit.Get<BasicUnitBehaviour>()!.bombSpawnPosition = new SceneObject("Roof").At(new(0, record.Height, 0)));
        var flies = record.Type == UnitTypes.FlyingSoldier;
        ghost.coll = unit.Add(new CapsuleCollider
        {
            Radius = Math.Min(record.Footprint.X, record.Footprint.Y) / 2, Height = record.Height,
            Center = new(0, record.Height / 2, 0), Layer = Layers.Units, Enabled = false,
        });
        if (record.Legs is { } legs)
        {
            ghost.agent = unit.Add(new NavigationAgent
            {
                Speed = legs.Speed,
                Radius = legs.Radius,
                AvoidancePriority = legs.GivesWay,
                AreaMask = flies ? 1 << Areas.Air : Areas.Ground | 1 << Areas.Path | (legs.Leaps ? 1 << Areas.Leap : 0),
                Enabled = false,
            });
            unit.Add(new AgentMovementModule());
        }
        else if (record.IsBuilding)
        {
            var obstacle = new NavigationObstacle { Size = record.Footprint, AreaMask = Areas.Ground, Enabled = false };
            unit.Add(obstacle);
            unit.Get<BasicUnitBehaviour>()!.navMeshObstacle = obstacle;
            ghost.monosToEnable.Add(obstacle);
        }
        if (record.Objective is { } objective)
            unit.Add(new ObjectiveDeathController
            {
                objectiveType = objective == ObjectiveType.MainBase
                    ? ObjectiveDeathController.ObjectiveType.Base : ObjectiveDeathController.ObjectiveType.Tower,
            });
    }

    static void AddMuzzles(SceneObject unit, BrainRecord brain, SceneObject muzzle)
    {
        if (Does<CurvedProjectileActionObject>(brain)) unit.Add(new CurvedProjectileSpawner { firePosition = muzzle });
        if (Does<FireCannonActionObject>(brain)) unit.Add(new CannonSpawner { firePosition = muzzle });
    }
}
