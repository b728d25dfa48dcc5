namespace Engine;

/// <summary>Rotations as people speak of them: degrees about x (nod), y (yaw) and z (tilt).</summary>
public static class Angles
{
    const float Degree = MathF.PI / 180;

    public static Quaternion Rotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    public static Quaternion Rotation(float x, float y, float z) => Rotation(new Vector3(x, y, z));

    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Degree);

    /// <summary>The angles of a rotation, each from 0 to 360.</summary>
    public static Vector3 Of(Quaternion q)
    {
        var nod = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        float yaw, tilt;
        if (MathF.Abs(nod) > MathF.PI / 2 - 1e-3f) // looking straight up or down: yaw and tilt are one
            (yaw, tilt) = (2 * MathF.Atan2(q.Y, q.W), 0);
        else
            (yaw, tilt) = (MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
        return new(Wrap(nod / Degree), Wrap(yaw / Degree), Wrap(tilt / Degree));
    }

    /// <summary>The upright rotation whose forward axis points along a direction.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        var flat = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        if (flat < 1e-6f && MathF.Abs(direction.Y) < 1e-6f) return Quaternion.Identity;
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z), MathF.Atan2(-direction.Y, flat), 0);
    }

    /// <summary>The same angle from 0 up to 360.</summary>
    public static float Wrap(float degrees)
    {
        var turned = degrees % 360;
        return turned < 0 ? turned + 360 : turned;
    }

    /// <summary>The short way from one angle to another, from -180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        var turned = Wrap(to - from);
        return turned > 180 ? turned - 360 : turned;
    }
}
