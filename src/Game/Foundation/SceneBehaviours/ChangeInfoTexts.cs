using Engine.Interface;

namespace GameCore.AdressableManagement;

/// <summary>Shows one hint after another.</summary>
public sealed class ChangeInfoTexts : Scenelet
{
    public required Text infoText;

    /// <summary>Keys of the text table, or plain texts.</summary>
    public required string[] infoStrings;

    /// <summary>How long each is shown; 0 until somebody asks for the next.</summary>
    public float SecondsEach;

    int counterText;

    protected override void OnStart()
    {
        if (SecondsEach > 0) StartRoutine(GoOn());
    }

    IEnumerator<Wait> GoOn()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SecondsEach);
            ChangeInfoText();
        }
    }

    public void ChangeInfoText()
    {
        counterText = (counterText + 1) % infoStrings.Length;
        infoText.Key = infoStrings[counterText];
    }
}
