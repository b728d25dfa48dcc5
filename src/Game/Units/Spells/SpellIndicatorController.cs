namespace Units;

/// <summary>Shows on the ground how far a spell will reach, while its card is dragged.</summary>
public sealed class SpellIndicatorController : Scenelet
{
    public Card.SpellAreaType Type;

    public void SetDimension(Card card)
    {
        var stats = AllCardsList.Instance?.GetStatDefinition(card.Name);
        if (card.spellAreaType == Card.SpellAreaType.Rectangular)
            SetDimension(new Vector2(First(stats?.ExplosionWidth), First(stats?.ExplosionHeight)));
        else SetDimension(First(stats?.ExplosionRange));

        static float First(List<float>? levels) => levels is [var first, ..] ? first : 1;
    }

    /// <param name="diameter">The table tells how wide an area is, not how far it reaches from its middle.</param>
    public void SetDimension(float diameter)
    {
        if (Type == Card.SpellAreaType.Circular) Self.LocalScale = new(diameter, 1, diameter);
    }

    public void SetDimension(Vector2 widthAndHeight)
    {
        if (Type == Card.SpellAreaType.Rectangular) Self.LocalScale = new(widthAndHeight.X, 1, widthAndHeight.Y);
    }
}
