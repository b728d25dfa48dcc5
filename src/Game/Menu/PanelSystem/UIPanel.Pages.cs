using _Utilities;

namespace PanelSystem;

/// <summary>A panel as a page of the menu: those out of sight are switched off once their content is there.</summary>
public abstract partial class UIPanel
{
    sealed class Paging
    {
        public bool CanBeDisabled = true;
        public int Target;
    }

    /// <summary>False while the pages slide.</summary>
    public static bool PanelsCanBeDisabled
    {
        get => World.Current.Slot<Paging>().CanBeDisabled;
        set => World.Current.Slot<Paging>().CanBeDisabled = value;
    }

    /// <summary>The page that is shown, or slid to.</summary>
    public static int CurrentSlideTarget
    {
        get => World.Current.Slot<Paging>().Target;
        set => World.Current.Slot<Paging>().Target = value;
    }

    public TaskCompletionSource<bool> PanelLoadCompletionSource = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Its place among the pages.</summary>
    public int PanelIndex;

    public Task PanelLoaded => PanelLoadCompletionSource.Task;

    public void SetLoadComplete() => PanelLoadCompletionSource.TrySetResult(true);

    public async void DisableOnLoadComplete()
    {
        await PanelLoaded;
        await AsyncHelper.WaitWhile(static () => !PanelsCanBeDisabled);
        if (IsDestroyed || PanelIndex == CurrentSlideTarget) return;
        Self.Active = false;
        (group.Interactable, group.BlocksInput) = (true, true); // it works at once when it comes back
    }
}
