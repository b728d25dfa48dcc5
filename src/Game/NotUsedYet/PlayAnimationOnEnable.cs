namespace GameCore;

/// <summary>Plays a state of its object's animator whenever it appears.</summary>
public sealed class PlayAnimationOnEnable : Scenelet
{
    public string clipName = "";
    public Animator? animator;

    protected override void OnEnabled()
    {
        animator ??= Self.Require<Animator>();
        animator.Play(clipName);
    }
}
