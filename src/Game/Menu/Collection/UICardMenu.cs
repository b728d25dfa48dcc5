using Engine.Interface;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What can be done with a card: it rises from its place on a sheet of paper with buttons.</summary>
public sealed class UICardMenu : AutoSingleton<UICardMenu>
{
    const float Step = 100, FlySpeed = 5000;

    SceneObject body = null!, paper = null!, useButton = null!, upgradeButton = null!, infoButton = null!;
    Text upgradeCost = null!;
    bool isLocked;

    /// <summary>The copy of the card that lies on the paper.</summary>
    public UICard HoverCardUI { get; private set; } = null!;

    /// <summary>The card that the menu is open on; none while it is closed.</summary>
    public UICard? ReferencedUICard { get; private set; }

    /// <summary>For those who show newcomers around; none while the menu is closed, or the card can't rise.</summary>
    public SceneObject? UpgradeButton => ReferencedUICard is not null && upgradeButton.Active ? upgradeButton : null;

    public Card? CurrentCard => HoverCardUI.Card;

    /// <summary>The lowest part of the menu, seen from the top of the page.</summary>
    public float Bottom => -Self.Box().AnchoredPosition.Y - UICard.Size.Y / 2 - paper.Box().OffsetMin.Y;

    public static SceneObject Build()
    {
        var menu = new UICardMenu { HoverCardUI = new() { IsBare = true }, upgradeCost = Label("", 32) };
        menu.useButton = Button("Collection.Use", Looks.Sun.OnPaper(), menu.OnClickUse, 38).Sounding(SoundType.UseButton).Named("Card.Use").Self;
        menu.upgradeButton = Button(Looks.Leaf.OnPaper(), menu.OnClickUpgrade,
            Column(-12, Label("Collection.Upgrade", 28), Row(4, Icon("coin", 40), menu.upgradeCost)))
            .Sounding(SoundType.UpgradeButton).Named("Card.Upgrade").Self;
        menu.infoButton = Button("Collection.Info", Looks.Sky.OnPaper(), menu.OnClickInfo, 38).Sounding(SoundType.InfoButton).Named("Card.Info").Self;
        menu.HoverCardUI.Clicked.Bind(menu.Deactivate);
        menu.paper = Plate(Looks.Paper with { Radius = 44, Lip = default, LipHeight = 0 });
        menu.body = Layer("Body", menu.paper, menu.HoverCardUI.At(0, 0, UICard.Size.X, UICard.Size.Y),
            menu.useButton, menu.upgradeButton, menu.infoButton).Hidden();
        return Layer("CardMenu", menu, menu.body).At(0, 0, UICard.Size.X, UICard.Size.Y);
    }

    /// <summary>Opens on a card. A second tap on the same one closes it.</summary>
    public void Activate(UICard card)
    {
        if (ReferencedUICard == card)
        {
            Deactivate();
            return;
        }
        (ReferencedUICard, isLocked) = (card, card.IsLocked);
        Self.CompleteTweens();
        body.Active = true;
        Self.LocalScale = Vector3.One;
        Self.Box().AnchoredPosition = card.Box.AnchoredPosition;
        HoverCardUI.SetCard(card.Card!);
        HoverCardUI.Tile.IsChosen = false;
        upgradeCost.Value = Texts.Number(card.UpgradeGoldCost);
        useButton.Active = !card.IsLocked && !card.InDeck;
        upgradeButton.Active = !card.IsLocked && card.CardsEnough;
        infoButton.Active = paper.Active = true;
        SetLayoutTranform();
        DoPunchScale();
    }

    /// <summary>The paper is as long as its buttons ask for.</summary>
    void SetLayoutTranform()
    {
        var y = CardTile.Size.Y + 24;
        foreach (var button in (ReadOnlySpan<SceneObject>)[useButton, upgradeButton, infoButton])
        {
            if (!button.Active) continue;
            button.At(0, y, UICard.Size.X, 88);
            y += Step;
        }
        paper.At(-22, -26, UICard.Size.X + 44, y + 26 + 10);
    }

    public void Deactivate()
    {
        ReferencedUICard = null;
        Self.KillTweens();
        body.Active = false;
    }

    public void DoPunchScale() => Self.PunchScale(0.06f, 0.4f, 2).RealTime();

    /// <summary>Leaves the paper and flies to where the card can be seen while its place is chosen.</summary>
    public void MoveToTransform(Vector2 place, float scale)
    {
        paper.Active = useButton.Active = upgradeButton.Active = infoButton.Active = false;
        HoverCardUI.Tile.IsChosen = true;
        var seconds = Math.Clamp(Vector2.Distance(place, Self.Box().AnchoredPosition) / FlySpeed, 0.12f, 0.3f);
        Self.SlideTo(place, seconds, Ease.OutCubic).ScaleTo(scale, seconds, Ease.OutBack).RealTime();
    }

    /// <summary>Lands on a card of the deck.</summary>
    public void MoveTo(UICard targetCard, float moveDuration) =>
        Self.SlideTo(targetCard.Box.AnchoredPosition, moveDuration).ScaleTo(1, moveDuration).RealTime();

    void OnClickUse()
    {
        VevovuPanel.Instance.StartReplaceCard();
        ButtonClickEvent.VevovuCardUse(CurrentCard!.Name);
    }

    void OnClickInfo()
    {
        ButtonClickEvent.VevovuCardInfo(CurrentCard!.Name);
        HeroInfoPopup.Open(CurrentCard, isLocked);
    }

    /// <summary>The card's page tells what the next level brings, and grants it.</summary>
    void OnClickUpgrade()
    {
        ButtonClickEvent.VevovuCardUpgrade(CurrentCard!.Name);
        MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.OpenCard);
        HeroInfoPopup.Open(CurrentCard, isLocked);
    }
}
