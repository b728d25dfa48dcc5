using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>The points at which others hit a unit. It carries them ahead of itself when it walks.</summary>
public sealed class BigfistPositionsToGetAttacked : Scenelet
{
    public List<SceneObject> attackedTransforms = [];

    public void SetAttackedTransforms(float attackedPositionZ)
    {
        foreach (var point in attackedTransforms)
            point.LocalPosition = point.LocalPosition with { Z = attackedPositionZ };
    }
}

/// <summary>Rings run over an invisible shield from where it was hit.</summary>
public sealed class CollisionReaction : Scenelet
{
    const float Seconds = 0.6f;
    static readonly Vector3 middle = new(0, 1.1f, 0), size = new(3.2f, 3, 3.2f);

    public required BigfistPositionsToGetAttacked bigfistPositionsToGetAttacked;

    MeshRenderer? ripples;
    double end;

    public void SetBulletDamage()
    {
        if (!IsActive) return;
        if (ripples is null)
            Self.Add(new SceneObject("Ripples") { (ripples = new() { Mesh = Shield(), CastsShadow = false }) });
        ripples.SharedMaterial ??= new(Shader.Ripple, "#7FD4FF");
        var mat = ripples.Material;
        mat.SetFloat("_TriggerTime", (float)World.Scenes.SecondsInLevel);
        mat.SetVector("_SphereCenter",
            new(World.ShowRandom.Pick(bigfistPositionsToGetAttacked.attackedTransforms).LocalPosition, 0));
        (ripples.Enabled, end) = (true, World.Time.Now + Seconds);
    }

    protected override void OnUpdate()
    {
        if (ripples is { Enabled: true } && World.Time.Now >= end) ripples.Enabled = false;
    }

    /// <summary>In the unit's own measures, as the point is.</summary>
    Mesh Shield()
    {
        var ball = World.Slot<Shapes>().Ball;
        return new([.. ball.Vertices.Select(static at => at with { Position = middle + at.Position * size })], ball.Indices);
    }
}
