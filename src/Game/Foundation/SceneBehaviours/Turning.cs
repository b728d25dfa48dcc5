using Engine.Graphics;

namespace Enemy.Nav_AI
{
    /// <summary>Spins an object about its own axes.</summary>
    public class RotateAroundSelf : Scenelet
    {
        public float rotateSpeed;
        public Vector3 rotateDir;

        Vector3 rotateVector;

        protected override void OnStart() => rotateVector = rotateDir * rotateSpeed;

        protected override void OnUpdate() => Self.Turn(rotateVector * World.Time.Delta);
    }
}

namespace GameCore
{
    /// <summary>Spins an object until it is told to stop.</summary>
    public sealed class RotateAroundSelf : Enemy.Nav_AI.RotateAroundSelf
    {
        public bool StopRotate { get; set; }

        protected override void OnUpdate()
        {
            if (!StopRotate) base.OnUpdate();
        }
    }

    /// <summary>Keeps an object facing a camera.</summary>
    public sealed class LookAtCamera : Scenelet
    {
        public Camera? _camera;

        /// <summary>Degrees that it is turned on, about its own axes.</summary>
        public Vector3 angleOffset;

        protected override void OnUpdate()
        {
            if (!_camera.Exists()) return;
            Self.LookAt(_camera.Self.Position);
            Self.Turn(angleOffset);
        }
    }

    /// <summary>Spins an object about the axis that it looks along, in steps of the simulation.</summary>
    public sealed class RotateAroundTransform : Scenelet
    {
        /// <summary>Degrees per second.</summary>
        public float rotationSpeed;

        protected override void OnFixedStep() => Self.Turn(new(0, 0, rotationSpeed * Clock.FixedStep));
    }
}
