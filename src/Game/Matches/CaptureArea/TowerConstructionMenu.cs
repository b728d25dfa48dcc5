using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>The towers that can be built on a piece of ground. It stands above the hand, out of the fight's way.</summary>
public sealed class TowerConstructionMenu : Scenelet
{
    const float Width = 196, Height = 204;

    readonly List<(ModifiedButton Button, CanvasGroup Colors, int Cost)> choices = [];
    readonly SceneObject panel;

    public TowerConstructionMenu(ConstructableTowers towers)
    {
        panel = Plate(Looks.Paper with { Radius = 40 },
            Row(16, [.. towers.ConstructableTowerList.Select(Choice)])).Hidden();
        panel.Sized(choices.Count * (Width + 16) + 24, Height + 44);
        _ = new SceneObject("TowerMenu") { this, panel }.Pin(default, 0, 0, 0, 0);
    }

    /// <summary>The ground that the menu is for; none while it is closed.</summary>
    public ConstructionBaseController? Ground { get; private set; }

    SceneObject Choice(ConstructableTowers.ConstructableTower tower)
    {
        var colors = new CanvasGroup();
        var figure = new Image { Sprite = tower.TowerCard.CardSprite, KeepsAspect = true, CatchesInput = false };
        var name = Label($"Card.{tower.TowerCard.Name}", 28, Letters.Outlined);
        name.MinFontSize = 18;
        var button = Button(Looks.Sky.OnPaper(), () => SendTowerPlayedEvent(tower.Id), figure.Stretch(new Margins(4, 0, 4, 40)),
            name.Pin(new(0.5f, 0), 0, 16, Width - 16, 36),
            Layer("Cost", Icon("shard", 84), Label($"{tower.TowerCard.manaCost}", 40, Letters.Outlined))
                .Pin(new(0, 1), -14, 14, 84, 84)).Closing(ButtonCloseType.CloseSelf).Named("Tower").Sized(Width, Height);
        choices.Add((button, colors, tower.TowerCard.manaCost));
        return button.With(colors).Self;
    }

    public void Open(ConstructionBaseController ground)
    {
        Close();
        Ground = ground;
        ground.BaseTeamChanged += Close;
        var scale = Portraits.PageScale;
        Self.LocalScale = new(scale);
        Self.Box().AnchoredPosition = new(Canvas.DesignWidth / 2, scale * (BattleHud.TrayHeight + panel.Box().Height / 2 + 12));
        panel.Active = true;
        panel.LocalScale = new(0.6f);
        panel.ScaleTo(1, 0.2f, Ease.OutBack).RealTime();
    }

    public void Close()
    {
        if (Ground.OrNone() is { } ground) ground.BaseTeamChanged -= Close;
        (Ground, panel.Active) = (null, false);
    }

    void SendTowerPlayedEvent(int tower)
    {
        if (Ground.OrNone() is { } ground && ClientPlayerManager.MyPlayerInfo is { } me)
            ConstructUnitEvent.Post(ground.Construction.ConstructableBaseID, tower, me.Id);
        Close();
    }

    /// <summary>What can't be paid yet has colour only as far as the energy goes.</summary>
    protected override void OnLateUpdate()
    {
        if (Ground is null) return;
        if (!Ground.Exists() || !Ground.State.IsVisible || !ClientMatchManager.GamePlaying)
        {
            Close();
            return;
        }
        if (ClientEnergyController.MyClientEnergyController is not { } energy) return;
        foreach (var (button, colors, cost) in choices)
        {
            button.IsAvailable = energy.CurrentEnergy >= cost;
            colors.Colored = energy.TotalEnergyPercentage * ClientEnergyController.MaxEnergy / cost;
        }
    }
}
