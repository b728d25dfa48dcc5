using ChestSystem;
using Engine.Interface;
using GameCore.ArenaSystem;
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
    readonly SceneObject things = Layer("Things");
    readonly List<ArenaCardUIItem> _cardsList = [];
    readonly List<ModifiedButton> _buttons = [];
    ArenaReward reward = null!;
    Action taken = null!;

    ArenaRewardPopupPanel() => Layer(Key, this,
        Layer("Dark", new Shape(new(Palette.Dimming.Fade(0.45f)))).Stretch(new Margins(-600)), // the road is bright
        MainPanel.Upright(Layer("Rays", new TurningRays(rays)).At(-860, -400, 2800, 2800), Glow("#FFF3B090").At(-20, 380, 1120, 1120),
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
        for (var i = 0; i < _cardsList.Count; i++)
        {
            var (item, middle) = (_cardsList[i], 540 + (i - (_cardsList.Count - 1) / 2f) * 508);
            things.With(item.At(middle - ArenaCardUIItem.Width / 2, 620, ArenaCardUIItem.Width, 700));
            if (reward.Selectable) Offer(Button("Arenas.Take", Looks.Leaf, () => GetItemReward(item), 56).Named("Take").At(middle - 200, 1360, 400, 136));
        }
        if (!reward.Selectable) Offer(Button("Arenas.Get", Looks.Sun with { RimWidth = 8 }, () => GetItemReward(_cardsList[0]), 72).Named("Take").At(230, 1360, 620, 168));

        void Offer(ModifiedButton button)
        {
            _buttons.Add(button);
            things.With(button);
        }
    }

    void EnableButtons(bool enable) => _buttons.ForEach(button => button.IsAvailable = enable);

    async Task GetItemReward(ArenaCardUIItem chosen)
    {
        if (reward.RewardObtained || _buttons.Exists(static button => !button.IsAvailable)) return; // two fingers
        EnableButtons(false);
        try
        {
            var answer = await Ask.For<ObtainResponseDto>((done, failed) => TrophyService.Instance!.ObtainTrophy(
                new() { Id = reward.Obtainables[0].TrophyID, IsObtainOptionalContent = chosen.IsOptional }, done, failed));
            if (!answer.Result) throw new Refusal(ErrorCode.Failed);
            await OnObtainResponse(answer, chosen);
        }
        catch (Refusal)
        {
            EnableButtons(true);
            ArenaPopupPanel.LoadData(); // another device may have taken it
            throw;
        }
    }

    async Task OnObtainResponse(ObtainResponseDto answer, ArenaCardUIItem chosen)
    {
        reward.RewardObtained = true;
        taken();
        if (ArenaMainsceneWidget.InstanceExists) ArenaMainsceneWidget.Instance.LoadArenaWidgedData(trophyLoaded: true);
        if ((chosen.IsOptional ? reward.OptionalObtainables : reward.Obtainables).Find(static item => item.Type == ObtainableType.Chest) is { ItemCard: Chest chest })
        {
            ClosePopup();
            await ChestReveal.Show(chest, answer.RewardItems);
            return;
        }
        InventoryManager.Instance?.UpdateInventory();

        // An earlier claim whose answer was lost may have named the other one: what was taken stays taken.
        var granted = _cardsList.Find(item => item.ObtainableID == answer.ObtainableIds.FirstOrDefault()) ?? chosen;
        foreach (var button in _buttons) button.Self.Active = false;
        foreach (var item in _cardsList)
        {
            if (item == granted) item.Shine();
            else item.GoDark();
        }
        await World.Scheduler.Delay(Shining, realTime: true);
        if (IsOpen) ClosePopup();
    }

    public static void ShowSample() => Open(static reward => reward.Selectable);

    static async void Open(Predicate<ArenaReward> which)
    {
        var reward = GameCore.ProfileSystem.ProfileManager.Instance.ArenaData.SelectMany(static arena => arena.Rewards).First(reward => which(reward) && !reward.RewardObtained);
        if (await PopupManager.Show<ArenaRewardPopupPanel>(Key) is { } popup) popup.Show(reward, static () => { });
    }
}
