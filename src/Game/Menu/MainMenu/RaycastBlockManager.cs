namespace GameCore.UI;

/// <summary>Keeps all fingers off the menu while the backend is asked. Close it in a "finally".</summary>
public sealed class RaycastBlockManager : AutoSingleton<RaycastBlockManager>
{
    public float closeDelay = 5;

    public void OpenBlockObject(bool autoClose)
    {
        Block(true);
        if (autoClose) StartRoutine(CloseLater());
    }

    public void CloseBlockObject() => Block(false);

    IEnumerator<Wait> CloseLater()
    {
        yield return Wait.Seconds(closeDelay);
        CloseBlockObject();
    }

    static void Block(bool isOn)
    {
        if (UIFitAndSlideController.InstanceExists) UIFitAndSlideController.Instance.BlockAllSlideAndButtonClicks = isOn;
    }
}
