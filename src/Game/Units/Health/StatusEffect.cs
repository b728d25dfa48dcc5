namespace Units;

/// <summary>How it shows that a unit is stunned, poisoned or strengthened.</summary>
public sealed class StatusEffect : Asset
{
    public string StatusMessage = "";
    public Color StatusColor = Color.White;
    public Template? StatusParticlePrefab;
}
