/*
 * Calls listeners in the order they were added, with hook calls through Tell and events through
 * Dispatch, and logs what one throws in that listener's own world before going on to the next.
 */
namespace Engine.Network;

/// <summary>Who hears of what happens. One listener's failure is nobody else's.</summary>
sealed class Listeners
{
    NetworkListener[] all = []; // replaced, never changed: safe to walk while listeners come and go

    public void Add(NetworkListener listener)
    {
        // A second Add changes nothing, so no listener hears the same news twice.
        if (!all.Contains(listener)) all = [.. all, listener];
    }

    public void Remove(NetworkListener listener) => all = Array.FindAll(all, l => !ReferenceEquals(l, listener));

    public void Tell(Action<NetworkListener> news)
    {
        // A listener removed during this walk is still told, since the walk keeps the old array.
        foreach (var listener in all)
        {
            try
            {
                news(listener);
            }
            catch (Exception error)
            {
                listener.World.Logger.Exception(error, listener);
            }
        }
    }

    public void Dispatch(NetworkEvent evnt)
    {
        foreach (var listener in all) Dispatch(evnt, listener);
    }

    public static void Dispatch(NetworkEvent evnt, Scenelet listener)
    {
        // An earlier listener in the same walk may have destroyed this one.
        if (listener.IsDestroyed) return;
        try
        {
            evnt.Type.Dispatch(evnt, listener);
        }
        catch (Exception error)
        {
            listener.World.Logger.Exception(error, listener);
        }
    }
}
