using Engine.Graphics;
using Engine.Interface;

namespace Game.Look;

/// <summary>Gives a picture and its words another look while a toggle is on.</summary>
public sealed class ToggleUIChanger : Scenelet
{
    public required Toggle toggle { get; init; }
    public required Image imageToChange { get; init; }
    public Sprite? onSprite, offSprite;
    public SceneObject? onText, offText;

    protected override void OnStart()
    {
        toggle.Changed.Add(_ => ChangeUIFields());
        ChangeUIFields();
    }

    public void ChangeUIFields()
    {
        imageToChange.Sprite = toggle.IsOn ? onSprite : offSprite;
        if (onText is not null) onText.Active = toggle.IsOn;
        if (offText is not null) offText.Active = !toggle.IsOn;
    }
}

/// <summary>Lets the words of a chosen tab stand out.</summary>
public sealed class ButtonTextColorChanger : Scenelet
{
    public required Text theText { get; init; }
    public Color unSelectedColor;

    public void SelectedColor() => theText.Color = Color.White;
    public void UnSelectedColor() => theText.Color = unSelectedColor;
}
