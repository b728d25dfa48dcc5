namespace Solvane.Common.TimeBasedLifeSystem;

public sealed class BaseSettings
{
    public int DefaultMaxLives = 4, DefaultMaxOverloadLives = 10;

    /// <summary>For one life.</summary>
    public double MinutesToRecover = 30;
}

public sealed class AdvancedSettings
{
    public CustomTexts CustomTexts = new();

    /// <summary>">2 hr" in place of hours, minutes and seconds.</summary>
    public bool SimpleHourFormat;

    /// <summary>Lives come back all at once, and only to who has none.</summary>
    public bool AllOrNothing;
    public DebugOptions DebugOptions = new();
}

public sealed class CustomTexts
{
    public string FullLives = "Full", Infinite = "∞";
}

public sealed class DebugOptions
{
    public bool ResetLocalStoreOnPlay;
}
