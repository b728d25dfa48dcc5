using Engine.Interface;

namespace FontContainer;

/// <summary>A font and the size that it is set in.</summary>
public sealed class FontContainer : Asset
{
    public string fontAsset = "";
    public float fontSize;
}

/// <summary>Sets its text in the font of an asset, so that one change reaches all texts that use it.</summary>
public sealed class FontSetter : ModifiedScenelet
{
    public bool IgnoreFontSize;
    public FontContainer? fontContainer;

    /// <summary>The font that was set last.</summary>
    public string fontName = "";

    public void SetFont()
    {
        if (!Enabled) return;
        if (fontContainer == null)
        {
            World.Logger.Error("Font Container Is Missing !");
            return;
        }
        var text = Self.Require<Text>();
        text.Font = fontName = fontContainer.fontAsset;
        var sizesItself = text.MinFontSize > 0;
        if (!IgnoreFontSize && !sizesItself) text.FontSize = fontContainer.fontSize;
    }
}
