using static GameCore.ServerConnectionManager;

namespace GameCore;

/// <summary>Stands in the menu and asks now and then whether the backend is still there. One lost answer is no news.</summary>
public sealed class ConnectionWatch : Scenelet
{
    const double Worried = 1.5;

    bool isWorried;

    /// <summary>Seconds between two questions while all is well.</summary>
    public double Calm { get; init; } = 8;

    protected override void OnStart()
    {
        if (HttpUtils.HasToken()) StartRoutine(Watch()); // the gallery shows the menu without a player
    }

    IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.RealSeconds(isWorried ? Worried : Calm);
            if (NoConnectionPanel.Instance is not null) continue;
            var isAnswered = false;
            CheckServerConnection(() => (isAnswered, isWorried) = (true, false), () =>
            {
                isAnswered = true;
                if (isWorried) NoConnectionPanel.Open(NoConnectionPanelType.NoConnection, 0);
                isWorried = !isWorried;
            });
            yield return Wait.Until(() => isAnswered);
        }
    }
}
