/*
 * Builds the clan page, a battlefield scene with six views of which one is shown at a time. Build
 * fills the view fields and leaves only the "Clan" view visible, with its button to the friends
 * popup. Each OnOpen method for a view goes through Show, which hides all six before it switches
 * one on.
 */
using Engine.Interface;
using PanelSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Panels;

/// <summary>The page of the clans. There are none yet, but friends.</summary>
public sealed class GunsPanel : UIPanel
{
    /// <summary>
    /// At page scale 1 on a 1080 by 1920 screen, the bottom margin leaves a picture 1750 high that
    /// keeps the 62 degrees; FieldView works out another angle for other heights. Size multiplies a
    /// figure's own scale.
    /// </summary>
    public static readonly FieldView.Scene Field = new("clan", "tokyo", GameMode.CaptureArea, new(0, 6.2f, 12.5f), new(12.5f, 180, 0), 62,
        new("Trouble_Twins", 3.75f, 1.4f, 12, Size: 0.72f), new("Mrs_Blaster", 2.05f, 1, 8, Size: 0.8f), new("Veskar_Torhald", 1.2f, -1.2f, 0, Size: 0.8f),
        new("Knight", 0, 2.2f, 0, Size: 0.9f), new("AxeKnight", -0.9f, -1.2f, -4, Size: 0.8f), new("Ozuren", -2.2f, 0.4f, -10, Size: 0.75f),
        new("MiniMech", -3.75f, 1.4f, -14, Size: 0.72f), new("Wasp", -1.8f, -5, 0, Y: 2.6f, Size: 0.9f),
        new("BaseBlue", 0, -7, 0, Size: 0.7f), new("Barracks", 3.8f, -2.6f, 10, Size: 0.8f), new("Tent", -3.8f, -2.6f, -10, Size: 0.85f))
    {
        Margins = (0, 170),
    };

    /// <summary>The last light over the roofs.</summary>
    static readonly ShapeLook dusk = new() { Fill = new((0, "#E88CC800"), (0.36f, "#E88CC8D0"), (0.5f, "#E88CC800")) },
        mist = new() { Fill = new((0, "#4A55C000"), (0.68f, "#4A55C000"), (0.92f, "#4A55C0A0")) };

    /// <summary>
    /// Filled by Build alone, so a panel made in another way has no views to show or reset.
    /// </summary>
    public SceneObject clan = null!, clanDetail = null!, clanAdvanced = null!, clanCreate = null!, clanMy = null!, clanSettings = null!;

    public static UIPanel Build()
    {
        var panel = new GunsPanel { PanelName = "GunsPanel" };
        panel.clan = Layer("Clan", MainPanel.Upright(
            Icon("clan", 190).Pin(new(0.5f, 1), 0, -180, 190, 190), Label("Menu.NotYet", 72, Letters.Outlined).Pin(new(0.5f, 1), 0, -392),
            Label("Clan.Friends", 40, Letters.Outlined).Pin(new(0.5f, 1), 0, -496),
            MainPanel.BottomGroup(Button("Clan.ToFriends", Looks.Sun with { RimWidth = 8 }, () => UIFitAndSlideController.Instance.OpenSocialPopup(), 72)
                .Named("ClanFriends").At(224, 1490, 632, 180))));
        (panel.clanDetail, panel.clanAdvanced, panel.clanCreate) = (View("Detail"), View("Advanced"), View("Create"));
        (panel.clanMy, panel.clanSettings) = (View("My"), View("Settings"));
        Layer("GunsPanel", panel,
            new Shape(dusk) { CatchesInput = false }.Named("Dusk").Stretch(),
            FieldView.Build(Field, UIFitAndSlideController.Clan),
            new Shape(mist) { CatchesInput = false }.Named("Mist").Stretch(),
            panel.clan, panel.clanDetail, panel.clanAdvanced, panel.clanCreate, panel.clanMy, panel.clanSettings);
        return panel;
    }

    /// <summary>
    /// An empty layer, hidden from the start, so that it doesn't compete with the "Clan" view.
    /// </summary>
    static SceneObject View(string name) => Layer(name).Hidden();

    /// <summary>
    /// Nothing is fetched for the views, so the page reports itself loaded at once.
    /// </summary>
    protected override void OnStart() => SetLoadComplete();

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }

    public void OnOpenClan() => Show(clan);
    public void OnOpenClanDetail() => Show(clanDetail);
    public void OnOpenClanAdvanced() => Show(clanAdvanced);
    public void OnOpenClanCreate() => Show(clanCreate);
    public void OnOpenMyClan() => Show(clanMy);
    public void OnOpenClanSettings() => Show(clanSettings);

    public void ResetPanel()
    {
        // A new view must join this list too, or it stays on when another is shown. Called alone,
        // this leaves the page without any view.
        foreach (var view in (SceneObject[])[clan, clanDetail, clanAdvanced, clanCreate, clanMy, clanSettings]) view.Active = false;
    }

    void Show(SceneObject view)
    {
        // Hiding comes first because the view asked for is in the list as well and would otherwise
        // be switched off again.
        ResetPanel();
        view.Active = true;
    }
}
