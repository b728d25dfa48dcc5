/*
 * Shows a single loading popup and can stop the game's time while it is open. The popup and the
 * saved time scale live in a slot of the current World, so the static methods share them through
 * Now. Opening may freeze time, and closing undoes that.
 */
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore;

/// <summary>Keeps the player from everything while something is loaded; the game may stand still meanwhile.</summary>
public static class LoadingPopupManager
{
    const int Order = 8;

    sealed class State
    {
        public bool timeFrozen;
        public double timeSpeedBeforeFreeze = 1;
        public SceneObject? popupObject;
    }

    static State Now => World.Current.Slot<State>();

    public static bool IsOpen => Now.popupObject.Exists();

    public static void OpenLoadingPopup(bool freezeTime)
    {
        if (IsOpen)
        {
            World.Current.Logger.Error("LoadingPanel is Already Opened !");
            return;
        }
        Now.popupObject = World.Current.Spawn(Sheet("Loading", Order, Popup("Loading", new(620, 420), null, Icon("glass", 150), Heading("Common.Loading"))));
        if (freezeTime) FreezeTime();
    }

    public static void CloseLoadingPopUp()
    {
        Now.popupObject.OrNone()?.Destroy();
        Now.popupObject = null;
        // Without this check, closing a popup that froze nothing would overwrite the current time
        // scale with the saved one.
        if (Now.timeFrozen) UnFreezeTime();
    }

    /// <summary>
    /// The old scale is saved before it becomes 0: from 1.5, time stops and UnFreezeTime brings
    /// back 1.5.
    /// </summary>
    public static void FreezeTime()
    {
        (Now.timeSpeedBeforeFreeze, Now.timeFrozen) = (World.Current.Time.Scale, true);
        World.Current.Time.Scale = 0;
    }

    public static void UnFreezeTime() => (World.Current.Time.Scale, Now.timeFrozen) = (Now.timeSpeedBeforeFreeze, false);
}
