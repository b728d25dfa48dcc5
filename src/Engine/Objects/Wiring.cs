using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Checks that a tree was built completely: every public field or property of a component that the type says is never
/// null has a value. Run it on each screen and template before anybody plays.
/// </summary>
public static class Wiring
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, FieldInfo[]> required = new();

    /// <summary>What is missing, one line each: "/Popup/Yes: ModifiedButton.sound".</summary>
    public static IEnumerable<string> Missing(SceneObject root)
    {
        foreach (var component in root.GetAll<Scenelet>(inactiveToo: true))
            foreach (var field in required.GetOrAdd(component.GetType(), Required))
                if (field.GetValue(component) is null or Destroyable { IsDestroyed: true })
                    yield return $"{component.Self.Path}: {component.GetType().Name}.{NameOf(field)}";
    }

    static FieldInfo[] Required(Type type)
    {
        var found = new List<FieldInfo>();
        var nullability = new NullabilityInfoContext();
        for (var at = type; at is not null && at != typeof(Scenelet); at = at.BaseType)
            foreach (var field in at.GetFields(Own))
                if (!field.FieldType.IsValueType && IsSetFromOutside(field)
                    && nullability.Create(field).ReadState == NullabilityState.NotNull) found.Add(field);
        return [.. found];
    }

    /// <summary>A property is known by the field behind it, so that no getter runs before its time.</summary>
    static bool IsSetFromOutside(FieldInfo field) =>
        field.IsPublic || field.DeclaringType!.GetProperty(NameOf(field), Own)?.SetMethod is { IsPublic: true };

    static string NameOf(FieldInfo field) => field.Name.TrimStart('<').Split('>')[0];
}
