namespace Game.Presentation;

/// <summary>Its shield ripples with each blow, and while it walks one hits it further ahead.</summary>
public sealed class BigFistAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    const float WalkingDepth = 2.1f;

    CollisionReaction collisionReaction = null!;
    BigfistPositionsToGetAttacked bigfistPositionsToGetAttacked = null!;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        var (left, right) = (new SceneObject("Left").At(new(-0.8f, 1.2f, 0)), new SceneObject("Right").At(new(0.8f, 1.2f, 0)));
        Self.Add(left);
        Self.Add(right);
        bigfistPositionsToGetAttacked = Self.Add(new BigfistPositionsToGetAttacked
        {
            attackedTransforms = [.. Unit.positionsToGetAttacked, left, right],
        });
        collisionReaction = Self.Add(new CollisionReaction
        {
            bigfistPositionsToGetAttacked = bigfistPositionsToGetAttacked,
        });
    }

    protected override void AnimationStateChanged()
    {
        var walks = (AnimationState)State.AnimationState is AnimationState.Moving or AnimationState.Chasing;
        bigfistPositionsToGetAttacked.SetAttackedTransforms(walks ? WalkingDepth : 0);
        base.AnimationStateChanged();
    }

    protected override void OnCurrentHpChange()
    {
        if (State.CurrentHp > 0 && State.CurrentHp < State.MaxHp) collisionReaction.SetBulletDamage();
        base.OnCurrentHpChange();
    }
}
