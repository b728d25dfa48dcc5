using GameCore.Bots;

namespace GameCore.Multiplayer;

/// <summary>The scene in which matches are played, for server and clients alike.</summary>
public static class BattleScene
{
    public const string Name = "GameScene";

    /// <summary>Where a lesson has a scene of its own, its match is loaded as any other.</summary>
    public const string Lesson = "TutorialScene";

    const string Managers = "battle/ServerManagers";

    public static void Define(World world)
    {
        world.Scenes.Define(new(Name, Build, Prepare) { Needs = [Managers, .. ClientScene.Needs(world)] });
        SpellTemplates.Define(world);
        world.Content.Define(Managers, static () => new SceneObject
        {
            new ServerMatchManager(), new ObjectiveTargetManager(), new ServerUnitManager(), new ServerEmoteManager(),
        });
        ConstructionSite.Define(world);
        CoinDropper.Define(world);
        world.Content.Define(UnitTemplates.KeyOf(nameof(ZarnPrefabs.BotControllers)), BuildBot);
        world.Content.Define(UnitTemplates.KeyOf(nameof(ZarnPrefabs.EnergyController)), static () => new SceneObject
        {
            new NetworkEntity(EnergyControllerState_Meta.Instance), new ServerEnergyController(), new ClientEnergyController(),
        });
    }

    static SceneObject BuildBot() => new()
    {
        new NetworkEntity(EnergyControllerState_Meta.Instance), new BotEnergyControllerServer(), new BotCardControllerServer(),
        new BotBrain(),
    };

    /// <summary>Nobody enters before all that may be played is in memory.</summary>
    static async Task Prepare(SceneLoad load)
    {
        if (!World.Current.Options.IsHeadless) ClientScene.LoadSounds();
        if (Architecture.IsClient) await ClientScene.LoadPictures();
        await LoadCards(CardsOfMatch());
    }

    /// <summary>What the cards put on the field. A client may begin while it still joins.</summary>
    public static async Task LoadCards(IEnumerable<Card> played)
    {
        var cards = played.ToLookup(card => card.type is Card.CardType.Unit or Card.CardType.Objective);
        var common = ZarnAddressablePrefabDatabase.Instance.GetCommonPrefabReferences().Select(asset => asset.Name);
        var brought = cards[false].Select(card => SpellTemplates.UnitOf(card.Name)).OfType<string>();
        await UnitTemplates.Load([.. common, .. cards[true].Select(card => card.Name), .. brought]);
        foreach (var spell in cards[false]) await spell.GetServerUnitPrefab();
    }

    /// <summary>The cards that the players have brought, and the towers that they may build; all cards where that is not known.</summary>
    static IEnumerable<Card> CardsOfMatch()
    {
        var all = AllCardsList.Instance?.AllCards ?? [];
        if (ServerPlayerManager.Instance is not { playerInfos.Count: > 1 } players) return all;
        var users = players.serverUserInfos;
        var bot = players.CurrentBotProfile?.BotDeck.ConvertAll(static card => card.Card) ?? [];
        var towers = GameModeManager.CurrentGameMode == GameMode.CaptureArea ? AllCardsList.Instance?.CaptureAreaTowers : null;
        return users.Count + (bot.Count > 0 ? 1 : 0) == players.playerInfos.Count && users.TrueForAll(user => user.Deck.Count > 0)
            ? all.Where(card => bot.Contains(card.Name) || users.Exists(user => user.Brings(card))).Union(towers ?? [])
            : all;
    }

    static IEnumerable<SceneObject> Build()
    {
        var isClash = GameModeManager.CurrentGameMode == GameMode.Clash;
        var content = World.Current.Content;
        yield return Battleground.Build(hasRiver: isClash);
        yield return Layout();
        var setup = new SceneSetupManager
        {
            serverManagersPrefab = content.Get<Template>(Managers), towersList = ConstructableTowers.Of(AllCardsList.Instance),
        };
        yield return new SceneObject("Setup") { new ZarnEventMediator(), setup };
        if (!Architecture.IsClient || World.Current.Options.IsHeadless) yield break;
        foreach (var part in ClientScene.Build(setup)) yield return part;
    }

    /// <summary>The first player's side is the near one. What stands on one side stands point-mirrored on the other.</summary>
    static SceneObject Layout()
    {
        var layout = new SceneLayoutManager
        {
            ClashCenterTowerA = Spot(0, -13), ClashCenterTowerB = Spot(0, 13),
            ClashLeftTowerA = Spot(-5.5f, -9), ClashLeftTowerB = Spot(-5.5f, 9),
            ClashRightTowerA = Spot(5.5f, -9), ClashRightTowerB = Spot(5.5f, 9),
            CaptureCenterTowerA = Spot(0, -13), CaptureCenterTowerB = Spot(0, 13),
            CaptureAreaTowerSpots = [Spot(-5.5f, -8), Spot(5.5f, -8), Spot(0, 0), Spot(-5.5f, 8), Spot(5.5f, 8)],
        };
        SceneObject?[] spots =
        [
            layout.ClashCenterTowerA, layout.ClashCenterTowerB, layout.ClashLeftTowerA, layout.ClashLeftTowerB,
            layout.ClashRightTowerA, layout.ClashRightTowerB, layout.CaptureCenterTowerA, layout.CaptureCenterTowerB,
            .. layout.CaptureAreaTowerSpots,
        ];
        var root = new SceneObject("Layout") { layout };
        foreach (var spot in spots) root.Add(spot!);
        return root;

        static SceneObject Spot(float x, float z) => new SceneObject("Spot").At(new(x, 0, z));
    }
}
