namespace GameCore;

/// <summary>Turns a unit's body towards a point, and the parts with which it aims.</summary>
public sealed class TargetedRotationModule : Scenelet
{
    public bool rotateBody = true;
    public List<AxisLimitedRotationModule> rotatingParts = [];

    /// <summary>Degrees a second.</summary>
    public float defaultSpeed = 50;

    bool _paused = true, isRotatingPartsDefault;
    Quaternion _targetQuaternion = Quaternion.Identity;
    float _timeNeeded, _counter;

    /// <summary>
    /// A speed of 0 stands for the module's own. The unit's own place gives no direction: the old one stays.
    /// </summary>
    public void TurnTowardsWithSpeed(Vector3 point, float speed)
    {
        (_counter, _paused) = (0, false);
        var way = point - Self.Position;
        if (way.LengthSquared() >= 1e-10f) _targetQuaternion = Angles.Look(way);
        var likeness = Math.Min(Math.Abs(Quaternion.Dot(Self.Rotation, _targetQuaternion)), 1);
        var angle = likeness > 0.999999f ? 0 : 2 * MathF.Acos(likeness) * 180 / MathF.PI;
        _timeNeeded = angle / (speed == 0 ? defaultSpeed : speed);
    }

    protected override void OnUpdate() => RotateBody();

    /// <summary>From wherever the last frame has brought it, so it hurries towards its end.</summary>
    public void RotateBody()
    {
        if (_paused || !rotateBody) return;
        _counter += World.Time.Delta;
        var share = _timeNeeded > 0 ? _counter / _timeNeeded : 2;
        var (old, next) = (Angles.Of(Self.Rotation),
            Quaternion.Slerp(Self.Rotation, _targetQuaternion, Math.Min(share, 1)));
        Self.Rotation = Angles.Rotation(old with { Y = Angles.Of(next).Y });
        _paused = share > 1;
    }

    public void ChangeTargetOfParts(Vector3 target)
    {
        foreach (var part in rotatingParts) part.TurnTowardsWithSpeed(target, 0);
        isRotatingPartsDefault = false;
    }

    public void ChangeTargetOfPartsToDefault()
    {
        if (isRotatingPartsDefault) return;
        foreach (var part in rotatingParts) part.ReturnToDefaultRotation(0);
        isRotatingPartsDefault = true;
    }
}
