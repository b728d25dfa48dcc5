/*
 * Keeps the live particles of a system and draws them. Animate runs the clock: GiveOff turns rate
 * and bursts into calls of Emit, which appends particles, and then all of them age, move and die.
 * Show only reads what Animate left, and adds one instance to the view for each particle that it
 * sees. All of this shares one array, in which just the first ParticleCount entries are alive.
 */
namespace Engine.Graphics;

public sealed partial class ParticleSystem
{
    /// <summary>
    /// Position and Velocity are in the object's space when IsLocal, otherwise in the world's.
    /// Angle and Spin are in degrees.
    /// </summary>
    struct Particle
    {
        public Vector3 Position, Velocity, Axis;
        public float Age, Lifetime, Size, Angle, Spin, Ripeness;
    }

    Particle[] particles = [];
    /// <summary>
    /// Seconds into the current run or loop, and the fraction of a particle carried to the next
    /// frame: a Rate of 10 at 0.02 seconds owes 0.2, so one comes every fifth frame.
    /// </summary>
    float time, owed;

    /// <summary>Gives off some particles now, whether it plays or not.</summary>
    public void Emit(int count)
    {
        var (random, scale) = (World.ShowRandom, Self.LossyScale.X);
        if (particles.Length < ParticleCount + count)
            Array.Resize(ref particles, Math.Max(ParticleCount + count, particles.Length * 2));
        for (; count > 0; count--)
        {
            var (place, way) = Emitter.Pick(random);
            // Only the place is moved and scaled; the way is merely turned, so its length stays as
            // the emitter gave it.
            if (!IsLocal) (place, way) = (Self.ToWorld(place), Vector3.Transform(way, Self.Rotation));
            particles[ParticleCount++] = new()
            {
                Position = place,
                Velocity = way * (Speed.Pick(random) * scale),
                Lifetime = MathF.Max(1e-3f, Lifetime.Pick(random)),
                Size = Size.Pick(random) * scale,
                Angle = random.Range(0f, 360f),
                Spin = Spin.Pick(random),
                Ripeness = Ripeness.Pick(random),
                Axis = StaysLevel ? Vector3.UnitY : random.Direction(),
            };
        }
    }

    internal void Animate(Clock clock)
    {
        var seconds = IsRealTime ? clock.RealDelta : clock.Delta;
        if (IsPlaying) GiveOff(seconds);
        // Exponential, so two half steps slow a particle just as one whole step does.
        var drag = MathF.Exp(-Drag * seconds);
        for (var i = 0; i < ParticleCount; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                // The last live particle fills the gap, so order isn't kept; stepping back lets
                // the moved one have its turn in this frame.
                particle = particles[--ParticleCount];
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * drag - new Vector3(0, Gravity * seconds, 0);
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
        if (Get<PointLight>() is { } lamp) lamp.Share = HasLights ? Youth : 0;
    }

    /// <summary>1 right after a burst, 0 when the last particle is gone.</summary>
    float Youth
    {
        get
        {
            var youth = 0f;
            foreach (ref readonly var particle in particles.AsSpan(0, ParticleCount))
                youth = MathF.Max(youth, 1 - particle.Age / particle.Lifetime);
            return youth;
        }
    }

    void GiveOff(float seconds)
    {
        owed += Rate * Math.Min(seconds, Duration - time);
        Emit((int)owed);
        owed -= (int)owed;
        var end = time + seconds;
        Burst(time, end);
        // With a Duration of 1, a step of 0.1 from 0.95 looks for bursts up to 1.05, then wraps
        // and looks from 0 to 0.05.
        if (IsLooping && end >= Duration) Burst(0, end %= Duration);
        else if (end >= Duration) IsPlaying = false;
        time = end;
    }

    /// <summary>
    /// The start counts and the end doesn't, so a burst on the border of two frames goes off once.
    /// </summary>
    void Burst(float from, float to)
    {
        foreach (var burst in Bursts)
            if (burst.Time >= from && burst.Time < to) Emit(burst.Count);
    }

    public override void Show(View view)
    {
        if (ParticleCount == 0 || (view.IsForShadows && !CastsShadow) || MaterialFor(0) is not { } material) return;
        var mesh = Mesh.OrNone() ?? World.Slot<Shapes>().Quad;
        var instance = new Instance { Surface = material.Surface };
        // Kept aside, because the instance's own tint is overwritten for each particle.
        var tint = instance.Surface.Tint;
        var nearer = Vector3.Transform(new(0, 0, -Nearness), view.Rotation);
        foreach (ref readonly var particle in particles.AsSpan(0, ParticleCount))
        {
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * (SizeOverLife?.At(life) ?? 1);
            var place = (IsLocal ? Self.ToWorld(particle.Position) : particle.Position) + nearer;
            if (size <= 0 || !view.Sees(place, size)) continue;
            var matrix = Matrix4x4.CreateScale(size) * Turn(particle, view, mesh);
            matrix.Translation = place;
            instance.Place(matrix);
            // Life runs through what is left of the colours: a Ripeness of 0.4 at half its life
            // gives 0.7.
            instance.Surface.Tint = tint * ColorAt(float.Lerp(particle.Ripeness, 1, life)).ToLinear();
            if (FadeOverLife is not null) instance.Surface.Tint.W *= FadeOverLife.At(life);
            view.Add(mesh, 0, material, instance);
        }
    }

    Matrix4x4 Turn(in Particle particle, View view, Mesh mesh)
    {
        if (Stretch > 0)
        {
            var way = IsLocal ? Vector3.Transform(particle.Velocity, Self.Rotation) : particle.Velocity;
            // A mesh of its own is stretched along its z, the default square along its y.
            if (Mesh is not null)
                return Matrix4x4.CreateScale(1, 1, Stretch) * Matrix4x4.CreateFromQuaternion(Angles.Look(way));
            var up = Vector3.Normalize(way);
            var into = Vector3.Transform(Vector3.UnitZ, view.Rotation);
            var right = Vector3.Normalize(Vector3.Cross(up, into));
            return Matrix4x4.CreateScale(1, Stretch, 1) * new Matrix4x4(
                right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, into.X, into.Y, into.Z, 0, 0, 0, 0, 1);
        }
        var angle = particle.Angle * MathF.PI / 180;
        // Flat meshes face the camera and spin in their own plane; thick ones tumble about the
        // particle's axis.
        var isFlat = mesh.Box.Max.Z - mesh.Box.Min.Z < 1e-4f;
        return Matrix4x4.CreateFromQuaternion(isFlat
            ? view.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle)
            : Quaternion.CreateFromAxisAngle(particle.Axis, angle));
    }

    /// <summary>
    /// Three colours and a share of 0.7 give place 1.4: 0.4 of the way from the second to the
    /// third. Capping the index lets a share of 1 end on the last colour.
    /// </summary>
    Color ColorAt(float share)
    {
        if (Colors.Count == 0) return Color;
        var place = share * (Colors.Count - 1);
        var index = Math.Min((int)place, Math.Max(0, Colors.Count - 2));
        return Color * Color.Lerp(Colors[index], Colors[Math.Min(index + 1, Colors.Count - 1)], place - index);
    }
}
