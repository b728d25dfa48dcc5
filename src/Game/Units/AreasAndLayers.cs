using Engine.Physics;

namespace Units;

/// <summary>The numbers of the areas that units walk in or fly over.</summary>
public static class Areas
{
    public const int Air = 3, Land = 4, Bridge = 5, Leap = 6, Path = 7;

    /// <summary>Land and bridges, where a card may stand. Who walks gets also along the paths beside buildings.</summary>
    public const int Ground = 1 << Land | 1 << Bridge;
}

/// <summary>The layers of the battle's colliders.</summary>
public static class Layers
{
    public const int Ground = 0, Air = 1, Construction = 2, Units = 3, Shots = 4, CommandAreas = 5;

    public static int Mask(int layer) => Physics.Mask(layer);
}
