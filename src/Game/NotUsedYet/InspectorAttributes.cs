namespace Utilities;

// Marks for whoever shows settings to developers. The running game never reads them.

/// <summary>A headline above a setting.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BHeader(string name, bool isTitle = true) : Attribute
{
    public string Name => name;
    public bool IsTitle => isTitle;
}

/// <summary>The least and the greatest value that a setting may have.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ClampAttribute(float min, float max) : Attribute
{
    public Vector2 ClampLimits => new(min, max);
}

/// <summary>Folds settings into one line.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GroupAttribute(string prefixText = "", bool onlyShowPrefixIfNotExpanded = false) : Attribute
{
    public string PrefixText => prefixText;
    public bool OnlyShowPrefixIfNotExpanded => onlyShowPrefixIfNotExpanded;
}

/// <summary>A value to look at, not to change.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ShowOnlyAttribute : Attribute;

/// <summary>A button that calls a method.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ButtonAttribute(string buttonName, string methodName) : Attribute
{
    public string ButtonName => buttonName;
    public string MethodName => methodName;
}
