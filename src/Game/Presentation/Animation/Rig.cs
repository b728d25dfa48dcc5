using Engine.Graphics;

namespace Game.Presentation;

public enum RigKind { Troop, Vehicle, Flyer, Building }

/// <summary>The parts of a unit's model, by the names that all models of a family share.</summary>
public sealed class Rig
{
    readonly Dictionary<string, (string Path, Vector3 Place)> parts = new(StringComparer.Ordinal);

    public Rig(Model model)
    {
        Collect(model.Root, "");
        Kind = Has("leg_l") ? RigKind.Troop
            : Has("wing_l1") || Has("rotor_1") || Has("ring") || Has("propeller_1") ? RigKind.Flyer
            : Has("tread_l") || Has("wheel_l1") ? RigKind.Vehicle
            : RigKind.Building;
    }

    public RigKind Kind { get; }

    /// <summary>Whether it fires from a muzzle rather than strikes.</summary>
    public bool Shoots => Has("muzzle_1");

    void Collect(ModelNode node, string path)
    {
        foreach (var child in node.Children)
        {
            var at = path + child.Name;
            parts.TryAdd(child.Name, (at, child.Position));
            Collect(child, at + "/");
        }
    }

    public bool Has(string part) => parts.ContainsKey(part);

    /// <summary>Where a part is below the model, and where it rests there; "" is the model itself.</summary>
    internal (string Path, Vector3 Place)? Find(string part) =>
        part.Length == 0 ? ("", default) : parts.TryGetValue(part, out var found) ? found : null;
}
