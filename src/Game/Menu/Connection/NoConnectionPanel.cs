/*
 * Tells the player that the backend can't be reached, and goes once a check succeeds. Open
 * registers the one instance, builds its parts hidden and spawns them; after the delay they become
 * visible. Meanwhile Ask repeats the check and the retry button adds checks of its own; a success
 * from either ends in OnConnected, which destroys the panel. An outage shorter than the delay can
 * so pass unseen.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;
using static GameCore.ServerConnectionManager;

namespace GameCore;

/// <summary>Says that the backend is away. It goes by itself when that is back.</summary>
public sealed class NoConnectionPanel : Scenelet
{
    const int Order = 7;
    const double BetweenQuestions = 3;

    public ModifiedButton retryButton = null!;

    /// <summary>Seconds before a question that the player has asked for: at least and at most.</summary>
    public Vector2 minWaitOnRetry = new(0.4f, 1);

    public SceneObject visuals = null!;

    public static NoConnectionPanel? Instance => Registration<NoConnectionPanel>.Current.Instance;

    /// <param name="delay">Seconds of patience before it is seen.</param>
    public static void Open(NoConnectionPanelType type, float delay)
    {
        // One panel at a time: a second call changes neither the type nor the delay of the one
        // that is up.
        if (Instance is not null) return;
        var panel = Registration<NoConnectionPanel>.Current.Instance = new NoConnectionPanel();
        panel.retryButton = Button("Loading.Retry", Looks.Sun, panel.OnClickRetryConnection).Named("Retry").Sized(560, 150);
        panel.visuals = Popup("NoConnection", new(880, 720), null,
            Icon("sign_offline", 190).Tinted(Palette.Foe), Heading("Connection.Lost"),
            Body(type == NoConnectionPanelType.NoConnectionForContent ? "Connection.LostContent" : "Connection.LostWhy"), panel.retryButton).Hidden();
        World.Current.Spawn(Sheet("NoConnection", Order, panel, panel.visuals));
        panel.ActivateVisiualsInvoke(delay);
    }

    public void ActivateVisiualsInvoke(float delay) => Delay(delay, ActivateVisiuals);
    public void ActivateVisiuals() => visuals.Active = true;

    protected override void OnStart() => StartRoutine(Ask());

    IEnumerator<Wait> Ask()
    {
        while (true)
        {
            yield return Wait.RealSeconds(BetweenQuestions);
            CheckServerConnection(OnConnected);
        }
    }

    async Task OnClickRetryConnection()
    {
        await World.Scheduler.Delay(World.ShowRandom.Range(minWaitOnRetry.X, minWaitOnRetry.Y), realTime: true);
        var answer = new TaskCompletionSource();
        CheckServerConnection(() =>
        {
            // Success and failure both complete the task, so the click's handler ends either way;
            // after a failure the panel stays for another try.
            answer.TrySetResult();
            OnConnected();
        }, () => answer.TrySetResult());
        await answer.Task;
    }

    void OnConnected()
    {
        // Ask doesn't wait for the last answer before it sends the next question, so a success can
        // arrive when an earlier one has already destroyed the panel.
        if (IsDestroyed) return;
        if (visuals.Active) Notice.Show("Connection.Back");
        Self.Destroy();
    }
}
