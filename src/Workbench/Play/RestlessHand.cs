using CameraSystem;
using WeaponSystem;

namespace Workbench.Play;

/// <summary>
/// A hand on mouse and keys that fires, zooms, reloads and changes weapons at any moment. Whenever it rests, the range has
/// to be as usual: time runs, nothing is zoomed, and the view goes where the weapon points.
/// </summary>
static class RestlessHand
{
    const int Rounds = 60, MostDeeds = 12;
    const double LongestPause = 0.8, Rest = 8, Frame = 1 / 60.0;

    static readonly (string Name, Action<Input> Do)[] deeds =
    [
        ("zoom", static input => input.Press(MouseButton.Secondary)), ("let go of the zoom", static input => input.Release(MouseButton.Secondary)),
        ("fire", static input => input.Press(MouseButton.Primary)), ("let go of the trigger", static input => input.Release(MouseButton.Primary)),
        ("turn", static input => input.MouseMotion = new(World.Current.Random.Range(-60f, 60f), World.Current.Random.Range(-10f, 10f))),
        ("change the weapon", static input => input.Press(KeyCode.Q)), ("reload", static input => input.Press(KeyCode.R)),
        ("change the mode", static input => input.Press(KeyCode.E)),
    ];

    /// <summary>What was not as usual, and what had led there.</summary>
    public static IEnumerable<string> Faults()
    {
        using var world = new World(new() { IsHeadless = false });
        var marksman = new Marksman(world);
        marksman.Enter(60);
        for (var round = 0; round < Rounds; round++)
        {
            var done = new List<string>();
            for (var count = world.Random.Range(2, MostDeeds); count > 0; count--)
            {
                var (name, act) = deeds[world.Random.Range(0, deeds.Length)];
                done.Add(name);
                Do(act);
                marksman.Wait(world.Random.Range(0f, (float)LongestPause), Frame);
            }
            Do(static input => input.Release(MouseButton.Secondary));
            Do(static input => input.Release(MouseButton.Primary));
            marksman.Wait(Rest, Frame);
            if (world.Run(Fault) is { } fault) yield return $"{fault}, after: {string.Join(", ", done)}.";
        }

        void Do(Action<Input> act)
        {
            world.Run(() => act(Input.Current));
            marksman.Wait(Frame, Frame);
        }
    }

    static string? Fault()
    {
        var (view, weapon) = (Angles.Of(CameraManager.Instance.MainCamera!.Self.Rotation),
            Angles.Of(PlayerController.Instance.ActiveWeaponTransform!.Rotation));
        if (World.Current.Time.Scale != 1) return $"Time runs at {World.Current.Time.Scale}";
        if (Weapon.IsZoomedIn) return "The view stays zoomed";
        return Math.Abs(Angles.Difference(view.Y, weapon.Y)) > 0.5 ? $"The view looks {view.Y:0}° aside, the weapon {weapon.Y:0}°" : null;
    }
}
