namespace GameCore;

/// <summary>Buttons that choose a test server, shown to those who switched them on.</summary>
public sealed class DebuggerUIReferences : AutoSingleton<DebuggerUIReferences>
{
    const string Key = "srvbtn";

    public SceneObject[] serverTestButtons = [];

    public static bool ShowServerButtons
    {
        get => Preferences.Current.GetInt(Key) != 0;
        set => Preferences.Current.Set(Key, value ? 1 : 0);
    }

    protected override void OnStart() => OpenTestButtons(ShowServerButtons);

    public void OpenTestButtons(bool active)
    {
        ShowServerButtons = active;
        foreach (var button in serverTestButtons) button.Active = active;
    }
}
