using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>For developers: the last lines of the log, while one plays.</summary>
public sealed class NetworkCallbacks : Scenelet
{
    const int Most = 14;

    sealed class Lines
    {
        public readonly Queue<string> Last = [];

        public Lines() => World.Current.Logger.Written += line =>
        {
            lock (Last)
            {
                Last.Enqueue($"{line.Level}: {line.Text}");
                if (Last.Count > Most) Last.Dequeue();
            }
        };
    }

    readonly Text logMessages = Body("");

    /// <summary>What has been said before the page is opened is of interest, too.</summary>
    public static void Begin() => World.Current.Slot<Lines>();

    public static SceneObject Build()
    {
        var log = new NetworkCallbacks();
        log.logMessages.FontSize = 24;
        return Layer("Log", log, log.logMessages.Stretch());
    }

    protected override void OnUpdate()
    {
        var lines = World.Slot<Lines>().Last;
        lock (lines) logMessages.Value = string.Join('\n', lines);
    }
}
