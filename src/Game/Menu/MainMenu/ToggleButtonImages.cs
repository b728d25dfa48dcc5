/*
 * Marks the chosen tab in the menu's footer by swapping button sprites, colouring labels and
 * sliding a plate. Sprites and label colours follow a click through OnButtonClicked, while the
 * plate moves only through FooterSelectorTransform, which colours the labels too. All arrays are
 * matched by the same tab index.
 */
using Engine.Graphics;
using Engine.Interface;

namespace GameCore;

/// <summary>The tabs at the foot of the main menu: one is marked, and a plate slides to it.</summary>
public sealed class ToggleButtonImages : Scenelet
{
    static readonly Color selectedLabel = new(0.1294118f, 0.7921569f, 1);

    public Button[] buttonGroup = [];

    /// <summary>Where the plate goes for each tab.</summary>
    public SceneObject[] footerPosition = [];

    public Text[] texts = [];
    public Color chosenTextColor = Color.White, notChosenTextColor = Color.White;
    public Sprite? defaultImage, clickedImage;
    public Graphic? footerSelectorImage;

    int _analyticControlIndex, currentIndex;

    protected override void OnEnabled() => SetImageOnSelectedButton(Preferences.Current.GetInt("TabIndex"));

    public void SetImageOnSelectedButton(int index)
    {
        // An index that no button has leaves them all on the default image; a button whose target
        // isn't an Image is passed over.
        for (var i = 0; i < buttonGroup.Length; i++)
            if (buttonGroup[i].Target is Image image) image.Sprite = i == index ? clickedImage : defaultImage;
    }

    public void OnButtonClicked(int index)
    {
        if (index == currentIndex) return;
        currentIndex = index;
        SetImageOnSelectedButton(index);
        ColorTexts(index, chosenTextColor, notChosenTextColor);
        if (index == 1) MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.OpenCollection);
    }

    public void FooterSelectorTransform(int index)
    {
        // Without a plate the position isn't even looked up; with one, footerPosition needs an
        // entry for this index.
        ColorTexts(index, selectedLabel, Color.White);
        footerSelectorImage?.MoveTo(footerPosition[index].Position, 0.25f, Ease.OutBack).RealTime();
    }

    void ColorTexts(int chosen, Color color, Color others)
    {
        for (var i = 0; i < texts.Length; i++) texts[i].Color = i == chosen ? color : others;
    }

    public void AnalyticEventDecksIndex(int index)
    {
        // Kept apart from currentIndex, so reporting doesn't depend on which tab is marked.
        if (index == _analyticControlIndex) return;
        _analyticControlIndex = index;
        AnalyticManager.ButtonClickEvent.VevovuBattleDecks(index);
    }
}
