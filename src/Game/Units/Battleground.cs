using Engine.Navigation;
using Engine.Physics;

namespace Units;

/// <summary>
/// The ground of a battle as units and fingers feel it: where one can walk and fly, and what a ray from the camera
/// meets. It looks like nothing; a map puts its model over it.
/// </summary>
public static class Battleground
{
    // Where the middle of a unit may be: its edges stay on the land.
    const float HalfWidth = 8.6f, HalfDepth = 18.4f, RiverBank = 1.8f;
    const float BridgeMiddle = 5.5f, BridgeWidth = 2.2f;
    const float AirHeight = 3;

    /// <summary>Buildings leave so much by the water and at the edge of the field: not even on the mouth of a bridge do they shut anybody out.</summary>
    const float PathWidth = 0.2f;

    /// <summary>Land from side to side, with a river and two bridges across its middle or without.</summary>
    public static SceneObject Build(bool hasRiver = true)
    {
        var ground = new SceneObject("Battleground")
        {
            new SceneObject("Air") { new NavigationSurface { Area = Areas.Air, Size = new(2 * HalfWidth, 2 * HalfDepth) } }.At(new(0, AirHeight, 0)),
            new SceneObject("Ground") { Floor(Layers.Ground) },
            new SceneObject("Sky") { Floor(Layers.Air) }.At(new(0, AirHeight, 0)),
        };
        if (!hasRiver)
        {
            ground.Add(Surface("Land", Areas.Land, default, new(2 * HalfWidth, 2 * HalfDepth)));
            return ground;
        }
        foreach (var side in (int[])[-1, 1])
        {
            ground.Add(Surface("Land", Areas.Land, new(0, 0, side * (HalfDepth + RiverBank) / 2),
                new(2 * HalfWidth, HalfDepth - RiverBank)));
            ground.Add(Surface("Bridge", Areas.Bridge, new(side * BridgeMiddle, 0, 0),
                new(BridgeWidth, 2 * RiverBank), heart: new(BridgeWidth - 2 * PathWidth, 2 * (RiverBank + PathWidth)))); // on land, too
            ground.Add(Leap(side * 2.5f));
        }
        ground.Add(Leap(0));
        return ground;
    }

    static SceneObject Surface(string name, int area, Vector3 place, Vector2 size, Vector2? heart = null) => new SceneObject(name)
    {
        new NavigationSurface { Area = area, Size = size, Heart = (heart ?? size - new Vector2(2 * PathWidth), Areas.Path) },
    }.At(place);

    static BoxCollider Floor(int layer) => new()
    {
        Size = new(2 * HalfWidth + 10, 0.1f, 2 * HalfDepth + 10), Center = new(0, -0.05f, 0), Layer = layer,
    };

    /// <summary>Some units jump over the river.</summary>
    static SceneObject Leap(float x) => new SceneObject("Leap")
    {
        new NavigationLink { Area = Areas.Leap, To = new(x, 0, RiverBank) },
    }.At(new(x, 0, -RiverBank));
}
