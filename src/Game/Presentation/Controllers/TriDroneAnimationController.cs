namespace Game.Presentation;

/// <summary>It drifts towards the middle of the field as it falls.</summary>
public sealed class TriDroneAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void Fall()
    {
        base.Fall();
        if (animator?.Self.Parent.OrNone() is not { } model) return;
        var way = World.ShowRandom.Range(2f, 3f) * (Self.Position.X < 0 ? 1 : -1);
        model.MoveTo(Axis.X, model.Position.X + way, 1);
    }
}
