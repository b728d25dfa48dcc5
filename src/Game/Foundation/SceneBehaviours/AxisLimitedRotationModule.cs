namespace GameCore;

/// <summary>Turns a part, such as a turret, towards a point or a rotation, about some of its axes only.</summary>
public sealed class AxisLimitedRotationModule : Scenelet
{
    /// <summary>Degrees per second.</summary>
    public float defaultSpeed = 50;

    /// <summary>The axes that follow.</summary>
    public bool x, y, z;

    bool _paused = true, _returningToDefault;
    Quaternion _targetQuaternion = Quaternion.Identity, _defaultRotation;
    float _timeNeeded, _counter;

    protected override void OnStart() => _defaultRotation = Self.LocalRotation;

    protected override void OnUpdate()
    {
        if (_paused || World.Time.Delta == 0) return; // a lesson may stop the time
        _counter += World.Time.Delta;
        var share = _counter / _timeNeeded;
        _paused = share > 1;
        if (!_returningToDefault) Self.Rotation = Step(Self.Rotation, share);
        else if (!_paused) Self.LocalRotation = Step(Self.LocalRotation, share);
    }

    Quaternion Step(Quaternion from, float share)
    {
        var (old, next) = (Angles.Of(from), Angles.Of(Quaternion.Slerp(from, _targetQuaternion, Math.Min(share, 1))));
        return Angles.Rotation(x ? next.X : old.X, y ? next.Y : old.Y, z ? next.Z : old.Z);
    }

    public void TurnTowardsWithTime(Vector3 point, float seconds) => TurnTowardsWithTime(RotationTo(point), seconds);

    public void TurnTowardsWithSpeed(Vector3 point, float speed) => TurnTowardsWithSpeed(RotationTo(point), speed);

    public void TurnTowardsWithTime(Quaternion rotation, float seconds)
    {
        (_targetQuaternion, _timeNeeded) = (rotation, seconds);
        (_counter, _paused, _returningToDefault) = (0, false, false);
    }

    /// <summary>A speed of 0 stands for the part's own.</summary>
    public void TurnTowardsWithSpeed(Quaternion rotation, float speed) =>
        TurnTowardsWithTime(rotation, AngleTo(rotation) / (speed == 0 ? defaultSpeed : speed));

    public void ReturnToDefaultRotation(float speed)
    {
        TurnTowardsWithSpeed(_defaultRotation, speed);
        _returningToDefault = true;
    }

    /// <summary>The object's own position gives no direction: the old target stays.</summary>
    Quaternion RotationTo(Vector3 point)
    {
        var way = point - Self.Position;
        return way.LengthSquared() < 1e-10f ? _targetQuaternion : Angles.Look(way);
    }

    float AngleTo(Quaternion rotation)
    {
        var likeness = Math.Min(Math.Abs(Quaternion.Dot(Self.Rotation, rotation)), 1);
        return likeness > 0.999999f ? 0 : 2 * MathF.Acos(likeness) * 180 / MathF.PI;
    }
}
