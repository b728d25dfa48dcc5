using Engine.Graphics;

/// <summary>
/// Wears the variant of a material that suits the device: "scenery/water" has "scenery/water/HighRes" and its like. Where
/// there is none, the renderer keeps what it has.
/// </summary>
public sealed class SpecificMaterial : Scenelet
{
    public string materialKey = "";

    ContentHandle<Material>? m_PrefabHandle;

    protected override void OnStart() =>
        LoadMaterial(materialKey, ConvertEnumToAddressableLabel(QualityManager.Instance.CurrentQuality));

    public static string ConvertEnumToAddressableLabel(QualityType type) => type switch
    {
        QualityType.High => "HighRes",
        QualityType.Medium => "MediumRes",
        _ => "LowRes",
    };

    void LoadMaterial(string key, string label)
    {
        var variant = $"{key}/{label}";
        if (!World.Content.Has(variant)) return;
        var load = World.Content.Load<Material>(variant);
        load.Completed += _ => MaterialLoaded(load);
    }

    void MaterialLoaded(ContentHandle<Material> handle)
    {
        Clear();
        m_PrefabHandle = handle;
        if (IsDestroyed) Clear();
        else if (handle.Result is { } material && Get<Renderer>() is { } renderer) renderer.SharedMaterial = material;
    }

    void Clear()
    {
        m_PrefabHandle?.Release();
        m_PrefabHandle = null;
    }

    protected override void OnDestroyed() => Clear();
}
