using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>Warns, with a blinking sign, when what the player does takes long to arrive.</summary>
public sealed class PingController : Scenelet
{
    const float pingCheckTimeInterval = 4;

    readonly Text delay = Label("", 30, Letters.Light);
    readonly CanvasGroup group = new();
    readonly SceneObject WifiIcon;

    /// <param name="limit">Milliseconds that nobody minds.</param>
    /// <param name="measure">The delay in milliseconds; -1 without a connection.</param>
    public PingController(float limit, Func<float> measure)
    {
        (Limit, Measure) = (limit, measure);
        WifiIcon = Plate(Looks.Dusk, group, Row(10, Icon("sign_ping", 44).Tinted("#FF8F73"), delay)).Stretch().Hidden();
        _ = new SceneObject("Ping") { this, WifiIcon };
    }

    float Limit { get; }
    Func<float> Measure { get; }

    /// <summary>The way to the match server and back.</summary>
    public static float ToMatchServer() => Network.Current.ServerConnection is { } server ? server.Ping * 1000 : 0;

    protected override void OnStart() => group.Self.FadeGroupTo(0, 1).Repeat().RealTime();

    /// <summary>Also when its page comes back.</summary>
    protected override void OnEnabled() => StartRoutine(Check());

    IEnumerator<Wait> Check()
    {
        while (true)
        {
            yield return Wait.RealSeconds(pingCheckTimeInterval);
            var ping = Measure();
            if (ping < 0) Log.Error("Connection Error");
            WifiIcon.Active = ping > Limit;
            if (WifiIcon.Active) delay.Value = $"{ping:0}";
        }
    }
}
