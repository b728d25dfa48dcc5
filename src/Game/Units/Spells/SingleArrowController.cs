using Engine.Graphics;
using Game.Presentation;

namespace Units;

/// <summary>
/// One arrow of a volley, to be looked at. Where it sticks it throws out its bombs, which go off one by one with the
/// later hits of the volley.
/// </summary>
public sealed class SingleArrowController : Scenelet
{
    const float LongestPause = 0.08f;

    public ParticleSystem? windParticle;
    public SceneObject[] grenades = [];

    /// <summary>The names of the effects' pools.</summary>
    public string arrowHeadExplosionParticle = "ArrowHit", grenadeExplosion = "Cracker";
    public float grenadeFallRange = 0.9f, jumpPowerRange = 1.8f, grenadeScaleMultiplier = 1.6f;

    Vector3 _startPosition, _targetPosition;
    float _counter, _travelDuration, _maxHeight, _tickTime, _tickCount;

    public void SetupArrow(Vector3 startPosition, Vector3 targetPosition, float travelDuration, float maxHeight,
        float tickTime, float tickCount) =>
        (_startPosition, _targetPosition, _travelDuration, _maxHeight, _tickTime, _tickCount) =
            (startPosition, targetPosition, travelDuration, maxHeight, tickTime, tickCount);

    protected override void OnFixedStep()
    {
        if (_counter >= _travelDuration) return;
        _counter = Math.Min(_counter + Clock.FixedStep, _travelDuration);
        var place = Extensions.SampleParabola(_startPosition, _targetPosition, _maxHeight, _counter / _travelDuration);
        if (Vector3.Distance(place, Self.Position) > 1e-4f) Self.Rotation = Angles.Look(place - Self.Position);
        Self.Position = place;
        if (_counter >= _travelDuration) StartRoutine(Explode());
    }

    IEnumerator<Wait> Explode()
    {
        yield return Wait.Seconds(World.ShowRandom.Range(0, LongestPause));
        windParticle.OrNone()?.Stop();
        Effect.Spawn(arrowHeadExplosionParticle, _targetPosition, Quaternion.Identity);
        for (var i = 0; i < grenades.Length; i++) Throw(grenades[i], i == 0 ? _tickTime : 2 * _tickTime);
        for (var i = 0; i < Math.Min(grenades.Length, _tickCount - 1); i++)
        {
            yield return Wait.Seconds(_tickTime);
            Effect.Spawn(grenadeExplosion, grenades[i].Position, Quaternion.Identity);
            grenades[i].Active = false;
        }
    }

    void Throw(SceneObject grenade, float seconds)
    {
        var way = World.ShowRandom.InsideCircle() * grenadeFallRange;
        grenade.JumpTo(_targetPosition + new Vector3(way.X, 0, way.Y), World.ShowRandom.Range(1, jumpPowerRange), 1, seconds);
        grenade.ScaleTo(grenade.LocalScale * grenadeScaleMultiplier, seconds, Ease.OutQuart);
    }
}
