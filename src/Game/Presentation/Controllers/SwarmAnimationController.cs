namespace Game.Presentation;

/// <summary>Not all of a swarm set out at the same moment.</summary>
public sealed class SwarmAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void AnimationStateChanged()
    {
        if ((AnimationState)State.AnimationState is AnimationState.Moving or AnimationState.Chasing)
            Delay(World.ShowRandom.Range(0f, 0.3f), base.AnimationStateChanged);
        else base.AnimationStateChanged();
    }
}
