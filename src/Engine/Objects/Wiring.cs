using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Checks that a tree was built completely: every public field or property of a component that the type says is never
/// null has a value. Run it on each screen and template before anybody plays.
/// </summary>
public static class Wiring
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> required = new();

    /// <summary>What is missing, one line each: "/Popup/Yes: ModifiedButton.sound".</summary>
    public static IEnumerable<string> Missing(SceneObject root)
    {
        foreach (var component in root.GetAll<Scenelet>(inactiveToo: true))
            foreach (var field in required.GetOrAdd(component.GetType(), Required))
                if (IsAbsent(field.GetValue(component)))
                    yield return $"{component.Self.Path}: {component.GetType().Name}.{WordOf(field)}";
    }

    static bool IsAbsent(object? value) => value is null or Destroyable { IsDestroyed: true };

    /// <summary>A property is checked by the field behind it, so that no getter runs before its time.</summary>
    static FieldInfo[] Required(Type type)
    {
        var found = new List<FieldInfo>();
        var nullability = new NullabilityInfoContext();
        for (var at = type; at is not null && at != typeof(Scenelet); at = at.BaseType)
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (!field.FieldType.IsValueType && IsOpen(field, at)
                    && nullability.Create(field).ReadState == NullabilityState.NotNull) found.Add(field);
        return [.. found];
    }

    static bool IsOpen(FieldInfo field, Type type) => field.IsPublic || field.IsDefined(typeof(CompilerGeneratedAttribute))
        && type.GetProperty(WordOf(field), BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)?.SetMethod
            is { IsPublic: true };

    static string WordOf(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
}
