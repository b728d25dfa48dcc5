using ChestSystem;
using Engine.Interface;
using GameCore.ArenaSystem;
using GameCore.ProfileSystem;
using ItemSystem.Obtainables;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Takes what a step of the trophy road brings: the one thing, or one of two.</summary>
public sealed class ArenaRewardPopupPanel : APopupPanel
{
    public const string Key = "ArenaRewardPopup";

    /// <summary>How long the player looks at what he has got.</summary>
    const double Shining = 1;

    static readonly ShapeLook rays = new(Color.White.Fade(0.14f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    readonly Text chooseRewardText = Label("", 140, Letters.Banner);
    readonly SceneObject things = Layer("Things"), light = Layer("Light",
        Layer("Rays", new TurningRays(rays)).Sized(2800, 2800), Glow("#FFF3B0A0").Sized(1120, 1120));
    readonly List<ArenaCardUIItem> _cardsList = [];
    readonly List<ModifiedButton> _buttons = [];
    ArenaReward reward = null!;
    Action taken = null!;

    ArenaRewardPopupPanel() => Layer(Key, this,
        Layer("Dark", new Shape(new(Palette.Dimming.Fade(0.45f)))).Stretch(new Margins(-600)), // the road is bright
        MainPanel.Upright(light.At(0, 0, 1080, 1920),
            chooseRewardText.Pin(new(0.5f, 1), 0, -290), things, CloseButton(ClosePopup).At(940, 32, 104, 104)));

    public static SceneObject Build() => new ArenaRewardPopupPanel().Self;

    public override void OnOpenPanel() => things.DestroyChildren();
    public override void OnClosePanel() { }

    /// <param name="taken">Told once the player has it.</param>
    public void Show(ArenaReward reward, Action taken)
    {
        (this.reward, this.taken) = (reward, taken);
        things.DestroyChildren();
        _cardsList.Clear();
        _buttons.Clear();
        _cardsList.AddRange(reward.Obtainables.Select(static item => new ArenaCardUIItem(item, isOptional: false)));
        _cardsList.AddRange(reward.OptionalObtainables.Select(static item => new ArenaCardUIItem(item, isOptional: true)));
        chooseRewardText.Key = reward.Selectable ? "Arenas.ChooseOne" : "Arenas.YourReward";
        light.At(0, reward.Selectable ? 40 : -80, 1080, 1920);
        for (var i = 0; i < _cardsList.Count; i++)
        {
            var (item, middle) = (_cardsList[i], 540 + (i - (_cardsList.Count - 1) / 2f) * 508);
            things.With(item.At(middle - ArenaCardUIItem.Width / 2, 620, ArenaCardUIItem.Width, 700));
            if (reward.Selectable) Offer(item, Button("Arenas.Take", Looks.Leaf, () => GetItemReward(item), 56).Named("Take").At(middle - 200, 1360, 400, 136));
        }
        if (!reward.Selectable)
        {
            var get = Button("Arenas.Get", Looks.Sun with { RimWidth = 8 }, () => GetItemReward(_cardsList[0]), 72);
            Offer(_cardsList[0], get.Named("Take").At(230, 1360, 620, 168));
        }

        // A tap on the thing itself counts, too; but who still has to choose looks at the cards first.
        void Offer(ArenaCardUIItem item, ModifiedButton button)
        {
            var thing = new Button();
            if (!reward.Selectable) thing.Clicked.Bind(button.Clicked.Raise);
            else if (item.Card is { } card) thing.Clicked.Bind(() => HeroInfoPopup.Open(card, isLocked: CardStanding.Of(card).Level == 0));
            item.Self.With(thing, new TouchArea());
            _buttons.Add(button);
            things.With(button);
        }
    }

    void EnableButtons(bool enable) => _buttons.ForEach(button => button.IsAvailable = enable);

    /// <summary>The player may have closed the popup, and opened it for another step, before the answer comes.</summary>
    async Task GetItemReward(ArenaCardUIItem chosen)
    {
        var (claimed, tell) = (reward, taken);
        if (claimed.RewardObtained || _buttons.Exists(static button => !button.IsAvailable)) return; // two fingers
        EnableButtons(false);
        try
        {
            var answer = await Ask.For<ObtainResponseDto>((done, failed) => TrophyService.Instance!.ObtainTrophy(
                new() { Id = claimed.Obtainables[0].TrophyID, IsObtainOptionalContent = chosen.IsOptional }, done, failed));
            if (!answer.Result) throw new Refusal(ErrorCode.Failed);
            claimed.RewardObtained = true;
            foreach (var item in claimed.All) item.Obtained = item.ObtainableID == answer.ObtainableIds.FirstOrDefault();
            tell();
            if (ArenaMainsceneWidget.InstanceExists) ArenaMainsceneWidget.Instance.LoadArenaWidgedData(trophyLoaded: true);
            await OnObtainResponse(answer, claimed, chosen);
        }
        catch (Refusal)
        {
            if (claimed == reward) EnableButtons(true);
            _ = Refusal.Of(ArenaPopupPanel.LoadData); // another device may have taken it
            throw;
        }
    }

    async Task OnObtainResponse(ObtainResponseDto answer, ArenaReward claimed, ArenaCardUIItem chosen)
    {
        var given = chosen.IsOptional ? claimed.OptionalObtainables : claimed.Obtainables;
        if (given.Find(static item => item.Type == ObtainableType.Chest) is { ItemCard: Chest chest })
        {
            if (claimed == reward) ClosePopup();
            await ChestReveal.Show(chest, answer.RewardItems);
            return;
        }
        InventoryManager.Instance?.UpdateInventory();
        if (!IsOpen || claimed != reward) return;

        // An earlier claim whose answer was lost may have named the other one: what was taken stays taken.
        var granted = _cardsList.Find(item => item.ObtainableID == answer.ObtainableIds.FirstOrDefault()) ?? chosen;
        foreach (var button in _buttons) button.Self.Active = false;
        foreach (var item in _cardsList)
        {
            if (item == granted) item.Shine();
            else item.GoDark();
        }
        await World.Scheduler.Delay(Shining, realTime: true);
        if (IsOpen && claimed == reward) ClosePopup();
    }

    public static async void ShowSample()
    {
        var choice = ProfileManager.Instance.ArenaData
            .SelectMany(static arena => arena.Rewards)
            .First(static reward => reward is { Selectable: true, RewardObtained: false });
        if (await PopupManager.Show<ArenaRewardPopupPanel>(Key) is { } popup) popup.Show(choice, static () => { });
    }
}
