using _Utilities;
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>The kinds of fighters that stand together.</summary>
public enum ComboType { NoCombo, Mixed, Ranged, Melee }

/// <summary>The one banner over the field. It says a few words, rises and shrinks away; the next one takes its place.</summary>
public sealed class ComboFloatingTextController : SerializedFieldsSingleton<ComboFloatingTextController>
{
    const float animTime = 0.35f, Rise = 130;

    static readonly ShapeLook
        orange = Look("#FFB21C", "#F0700A"), blue = Look("#3E8BFF", "#1C4FD0"), red = Look("#F2506A", "#B81F42");

    readonly Text normalText = Label("", 56, Letters.Outlined);
    readonly Shape background = new(orange);
    readonly SceneObject floatingParent;

    public ComboFloatingTextController()
    {
        floatingParent = new SceneObject("Banner") { background, new LineLayout { Margins = new(64, 14) }, normalText }
            .Fitted().Hidden();
        _ = new SceneObject("Banners") { this, floatingParent }.Pin(new(0.5f), 0, -36, 0, 0); // below the rule of a new round
    }

    static ShapeLook Look(Color top, Color bottom) => new(top, bottom, 26)
    {
        Rim = Color.White, RimWidth = 6, Edge = Color.White.Fade(0.4f), EdgeHeight = 5,
        Shadow = Palette.Shadow.Fade(0.4f), ShadowDrop = 12, ShadowBlur = 18,
    };

    public void ShowComboText(ComboType comboType)
    {
        if (comboType == ComboType.Ranged) MoveText("Banner.RangedCombo", orange);
        if (comboType == ComboType.Melee) MoveText("Banner.MeleeCombo", orange);
    }

    /// <summary>A side has earned its first or second crown.</summary>
    public void ShowDamageText(int cupCount, bool isWon)
    {
        if (cupCount == 1) MoveText(isWon ? "Banner.MajorHit" : "Banner.MajorDamage", isWon ? blue : red);
        if (cupCount == 2) MoveText(isWon ? "Banner.CriticalHit" : "Banner.CriticalDamage", isWon ? blue : red);
    }

    /// <param name="lead">Positive while the player is ahead.</param>
    public void ShowLast30Seconds(int lead)
    {
        if (lead > 0) MoveText("Banner.HurryUp", orange);
        else if (lead < 0) MoveText("Banner.CatchUp", red);
        else MoveText("Banner.Push", blue);
    }

    /// <summary>Where ground is captured, the towers that stand now are what counts in the end.</summary>
    public void ShowBuildingEnds() => MoveText("Banner.BuildingEnds", orange);

    public void ShowMoreEnergySoon() => MoveText("Banner.EnergySoon", blue);

    void MoveText(string words, in ShapeLook look)
    {
        ResetText();
        (normalText.Key, background.Look) = (words, look);
        floatingParent.Active = true;
        floatingParent.PunchScale(0.2f, 1, 5).RealTime().Then(0.15f)
            .ScaleTo(0, animTime, Ease.InCubic).SlideTo(new Vector2(0, Rise), animTime, Ease.InCubic).Then(ResetText);
    }

    void ResetText()
    {
        floatingParent.KillTweens();
        floatingParent.Active = false;
        floatingParent.LocalScale = Vector3.One;
        floatingParent.Box().AnchoredPosition = default;
    }
}
