using System.Diagnostics;
using Engine.Desktop;
using Engine.Interface;
using GameCore.Multiplayer;
using Units;

namespace Workbench.Play;

/// <summary>
/// Plays the game as a person does: sees the screen, taps and drags. Whatever it gets done went through the interface.
/// </summary>
sealed class Person(World world)
{
    const double Frame = 1 / 60.0;

    int lane = 1;
    double playsAt;

    /// <summary>Seconds of each frame's work, without drawing.</summary>
    public List<double> Work { get; } = [];

    /// <summary>How long a player would have waited so far: a frame lasts as long as its work, a sixtieth at least.</summary>
    public double Felt { get; private set; }

    Input Fingers => world.Slot<Input>();
    float Pixels => world.Slot<Screen>().Size.X / Canvas.DesignWidth;

    public void Step()
    {
        var start = Stopwatch.GetTimestamp();
        world.Frame(Frame);
        Fingers.EndFrame();
        Work.Add(Stopwatch.GetElapsedTime(start).TotalSeconds);
        Felt += Math.Max(Frame, Work[^1]);
    }

    public void Wait(double seconds)
    {
        for (var end = world.Time.RealNow + seconds; world.Time.RealNow < end;) Step();
    }

    /// <summary>Goes on looking until there is something to see.</summary>
    public void WaitFor(string what, Func<bool> isThere, double seconds, Action? meanwhile = null)
    {
        for (var end = world.Time.RealNow + seconds; !Ask(isThere);)
        {
            if (world.Time.RealNow > end)
                throw new InvalidOperationException($"The player waited {seconds} s in vain for {what}.");
            Step();
            meanwhile?.Invoke();
        }
    }

    /// <summary>Files are read in real time, however fast the world goes.</summary>
    public void WaitForScene(string name) =>
        WaitFor(name, () => world.Scenes.Active.Name == name, 30, static () => Thread.Sleep(16));

    bool Ask(Func<bool> question)
    {
        var answer = false;
        world.Run(() => answer = question());
        return answer;
    }

    Button? Find(string name)
    {
        foreach (var scene in world.Scenes.All)
            foreach (var root in scene.Roots)
                if (root.GetAll<Button>().Find(button => button.Self.Name == name && button.IsUsable) is { } found)
                    return found;
        return null;
    }

    public void Tap(string button)
    {
        WaitFor($"the button {button}", () => Find(button) is not null, 20);
        world.Run(() => Fingers.Press(Center(Find(button)!.Box)));
        Wait(0.08);
        Fingers.Release();
        Step();
    }

    Vector2 Center(Box box)
    {
        var center = box.Self.ToWorld(new(box.Area.Center, 0));
        return new Vector2(center.X, center.Y) * Pixels;
    }

    /// <summary>Plays a card as soon as one can be paid: against whoever comes, else on alternating lanes.</summary>
    public void Fight(Action<string>? onDrag = null)
    {
        if (world.Time.RealNow < playsAt) return;
        playsAt = world.Time.RealNow + 0.4;
        CardObj? card = null;
        Vector3 place = default;
        world.Run(() =>
        {
            if (ClientMatchManager.GamePlaying && CardController.Instance is { DragExists: false, QueuedSlot: null } hand)
                card = hand.CardSlots.Where(slot => !slot.IsGrey && slot.Card is not null).MaxBy(slot => slot.Card!.manaCost);
            var threat = ClientUnitManager.Instance.AllEnemies(2)
                .Where(static unit => !unit.IsObjective).MinBy(static unit => unit.Self.Position.Z);
            place = threat is { } enemy && enemy.Self.Position.Z < 2
                ? new(enemy.Self.Position.X, 0, -7) : new(5.5f * (lane = -lane), 0, -5);
        });
        if (card is not null) Drag(card, place, onDrag);
    }

    void Drag(CardObj card, Vector3 place, Action<string>? onDrag)
    {
        const int steps = 16;
        Vector2 from = default, to = default;
        world.Run(() => (from, to) = (Center(card.Box), ToScreen(place)));
        Fingers.Press(from);
        Step();
        for (var i = 1; i <= steps; i++)
        {
            Fingers.Move(Vector2.Lerp(from, to, i / (float)steps));
            Step();
            if (i == steps / 4) onDrag?.Invoke("card");
        }
        onDrag?.Invoke("ghosts");
        Fingers.Release();
        Step();
        Wait(0.1);
        onDrag?.Invoke("dropped");
    }

    static Vector2 ToScreen(Vector3 place)
    {
        var seen = CameraSystem.CameraManager.Instance.MainCamera!.WorldToScreen(place);
        return new(seen.X, seen.Y);
    }
}
