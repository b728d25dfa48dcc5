namespace Units;

/// <summary>How hard a blow is, and how firmly a unit stands: only a blow that is at least as hard moves it.</summary>
public enum KnockbackLevel { Normal, Strong, Immune }

/// <summary>Lets a unit be thrown away from a blast.</summary>
public sealed class EntityKnockBackController : Scenelet
{
    const float Speed = 30;

    public KnockbackLevel knockbackLevel;

    /// <summary>Throws the unit to some distance from a point, on the server; who is farther away already stays there.</summary>
    public void StartKnockback(Vector3 sourcePoint, float knockbackAmount, KnockbackLevel recievedKnockbackLevel)
    {
        if (recievedKnockbackLevel < knockbackLevel) return;
        var duration = knockbackAmount / Speed;
        Self.Require<BasicUnitBehaviour>().Stun(duration);
        var way = (Self.Position - sourcePoint) with { Y = 0 };
        if (way.Length() <= 1e-5f || way.Length() >= knockbackAmount) return;
        var goal = sourcePoint + Vector3.Normalize(way) * knockbackAmount;
        Self.MoveTo(goal with { Y = Self.Position.Y }, duration, Ease.OutQuad);
    }
}
