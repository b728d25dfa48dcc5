namespace GameCore.Multiplayer;

/// <summary>
/// Lets the treads of a vehicle run. All units wear one palette, which can't flow over them, so the cleats themselves
/// move: as far as the ground passes below, and back by one cleat's way, which nobody sees.
/// </summary>
public sealed class PaletteMaterialOffseter : Scenelet
{
    /// <summary>From one cleat to the next, in the model's measures.</summary>
    const float Pitch = 0.25f;

    public required List<SceneObject> cleats;

    /// <summary>As a share of the unit's own speed.</summary>
    public float scrollSpeed = 1;

    Vector3 last;
    float way;

    /// <summary>Set by the unit once it is on the field.</summary>
    public bool IsScrollStarted { get; set; }

    protected override void OnUpdate()
    {
        var place = Self.Position;
        var moved = Vector3.Dot(place - last, Self.Forward);
        last = place;
        if (!IsScrollStarted || moved == 0) return;
        way = (way + moved * scrollSpeed / cleats[0].LossyScale.Z) % Pitch;
        foreach (var run in cleats) run.LocalPosition = new(0, 0, way);
    }
}
