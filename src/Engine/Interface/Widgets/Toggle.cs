namespace Engine.Interface;

/// <summary>Is on or off, and changes with every click.</summary>
public class Toggle : Control, IClickHandler
{
    bool isOn;

    /// <summary>Raised with the new value, also when code has changed it.</summary>
    public Signal<bool> Changed { get; } = new();

    /// <summary>Toggles of which one at most is on.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Remove(this);
            field = value;
            value?.Add(this);
        }
    }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value || !value && Group is { AllowsNone: false } group && group.Chosen == this) return;
            isOn = value;
            if (value) Group?.Choose(this);
            Changed.Raise(value);
        }
    }

    internal void TurnOff()
    {
        isOn = false;
        Changed.Raise(false);
    }

    public virtual void OnClick(Pointer pointer)
    {
        if (IsUsable) IsOn = !IsOn;
    }

    protected override void OnDestroyed() => Group = null;
}

/// <summary>Keeps a single one of its toggles on, as tabs do.</summary>
public sealed class ToggleGroup
{
    readonly List<Toggle> toggles = [];

    /// <summary>Whether the one that is on may be switched off by itself.</summary>
    public bool AllowsNone { get; init; }

    public IReadOnlyList<Toggle> Toggles => toggles;

    public Toggle? Chosen => toggles.Find(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (toggle.IsOn) Choose(toggle);
        toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal void Choose(Toggle chosen)
    {
        for (var i = 0; i < toggles.Count; i++)
            if (toggles[i] != chosen && toggles[i].IsOn) toggles[i].TurnOff();
    }
}
