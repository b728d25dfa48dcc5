namespace Units.ActionSystemRelativeScripts;

/// <summary>
/// The server's shots are fired by the thousand and seen by nobody. Those that have landed rest here until the next one
/// of their kind is fired.
/// </summary>
sealed class ShotPool
{
    readonly Dictionary<Template, Stack<SceneObject>> resting = [];

    static ShotPool Current => World.Current.Slot<ShotPool>();

    public static SceneObject Fire(Template template, Vector3 position, Quaternion rotation)
    {
        if (Current.resting.TryGetValue(template, out var shots))
            while (shots.TryPop(out var shot))
            {
                if (shot.IsDestroyed) continue; // it went with its scene
                (shot.Position, shot.Rotation, shot.Active) = (position, rotation, true);
                return shot;
            }
        return template.Instantiate(position, rotation);
    }

    public static void Rest(SceneObject shot)
    {
        shot.Active = false;
        if (!Current.resting.TryGetValue(shot.Template!, out var shots)) Current.resting[shot.Template!] = shots = new();
        shots.Push(shot);
    }
}
