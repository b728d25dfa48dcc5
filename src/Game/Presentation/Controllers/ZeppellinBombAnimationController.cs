namespace Game.Presentation;

/// <summary>Drops the four bombs below it one after the other, then takes new ones on board.</summary>
public sealed class ZeppellinBombAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    int bombIndex;
    List<SceneObject> bombs = [];

    public override void Equip(SceneObject body, UnitRecord record) =>
        bombs = [.. Enumerable.Range(1, 4).Select(i => body.FindInAllChildren($"bomb_{i}")).OfType<SceneObject>()];

    protected override void AnimationStateChanged()
    {
        switch ((AnimationState)State.AnimationState)
        {
            case AnimationState.Attacking1:
                if (bombIndex >= 4)
                {
                    bombIndex = 0;
                    foreach (var bomb in bombs) bomb.ScaleTo(1, 0.3f);
                }
                bombIndex++;
                break;
            case AnimationState.Attacking2 when bombIndex > 0 && bombIndex <= bombs.Count:
                bombs[bombIndex - 1].LocalScale = default;
                break;
        }
        base.AnimationStateChanged();
    }
}
