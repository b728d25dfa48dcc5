using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

/// <summary>A short message over everything, which goes by itself. The next one takes its place.</summary>
public static class Notice
{
    const int Order = 9;

    sealed class State
    {
        public SceneObject? Sheet;
    }

    /// <summary>Somebody has asked for what is still to come.</summary>
    public static void NotYet(string what)
    {
        Log.Info($"There is nothing yet behind {what}");
        Show("Menu.NotYet", "sign_lock");
    }

    /// <param name="height">Above the lower edge.</param>
    public static void Show(string words, string icon = "sign_check", float height = 740)
    {
        var state = World.Current.Slot<State>();
        state.Sheet.OrNone()?.Destroy();
        var plate = Widgets.Toast(words, icon).Pin(new(0.5f, 0), 0, height, 800, 96);
        var sheet = state.Sheet = Sheet("Notice", Order, new CanvasGroup { BlocksInput = false }, plate);
        World.Current.Spawn(sheet);
        sheet.KeepAcrossScenes();
        plate.LocalScale = new(0.75f);
        plate.ScaleTo(1, 0.24f, Ease.OutBack).RealTime().Then(1.8f).ScaleTo(0, 0.14f, Ease.InCubic).Then(sheet.Destroy);
    }
}
