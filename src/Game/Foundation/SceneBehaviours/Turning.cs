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
}
