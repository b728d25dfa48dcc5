namespace Units;

/// <summary>Counts the attacks of a unit that does something special at every third.</summary>
public sealed class MrsBlasterAttackController : Scenelet
{
    public int AttackCounter { get; set; }
}
