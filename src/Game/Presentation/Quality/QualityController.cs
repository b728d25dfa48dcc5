using Engine.Graphics;

/// <summary>
/// Dresses a unit for the quality that the player has chosen, and in the skins of the enemy and of ruins. A material that
/// is not there, or can't be loaded, leaves the present one on.
/// </summary>
public sealed class QualityController : Scenelet
{
    /// <summary>By the order of the renderers; those beyond the last material wear the last one.</summary>
    public List<AssetReference> matReferences = [], lowMatReferences = [];
    public bool hasEnemySkin, hasOnDeathMat;
    public List<AssetReference> enemyMat = [], lowEnemyMat = [], blueMaterialOnDeath = [], blueMaterialOnDeathLow = [],
        redMaterialOnDeath = [], redMaterialOnDeathLow = [];
    public List<Renderer> renderers = [];

    /// <summary>
    /// The same model with far fewer corners, for weak devices: its parts have the names of those that wear them.
    /// </summary>
    public AssetReference? lowMeshReference;

    public bool MaterialsLoaded { get; private set; }

    public List<Renderer> MeshRenderers => [.. renderers];

    static bool IsLow => GeneralSettingsData.Data.QualityLevel == (int)QualityType.Low;

    protected override void OnCreated() => _ = LoadMat(preloadOnly: false);

    public async Task LoadMat(bool preloadOnly)
    {
        var own = IsLow && lowMatReferences.Count > 0 ? lowMatReferences : matReferences;
        List<AssetReference> needed = [.. own];
        if (hasEnemySkin) needed.AddRange(IsLow ? lowEnemyMat : enemyMat);
        if (hasOnDeathMat) needed.AddRange(IsLow ? [.. blueMaterialOnDeathLow, .. redMaterialOnDeathLow]
            : [.. blueMaterialOnDeath, .. redMaterialOnDeath]);
        foreach (var reference in needed)
            if (reference.Find<MaterialList>() is null)
                await AddressableManager.LoadAssetAsyncTask<MaterialList>(reference, BattleScene.Name);
        await LoadMesh(preloadOnly);
        if (preloadOnly || IsDestroyed) return;
        for (var i = 0; i < renderers.Count && own.Count > 0; i++) Wear(renderers[i], own[Math.Min(i, own.Count - 1)]);
        MaterialsLoaded = true;
    }

    public async Task LoadMesh(bool preloadOnly)
    {
        if (!IsLow || lowMeshReference is not { } reference) return;
        var light = reference.Find<Model>() ?? await AddressableManager.LoadAssetAsyncTask<Model>(reference, BattleScene.Name);
        if (preloadOnly || IsDestroyed || light is null) return;
        foreach (var renderer in renderers)
            if (renderer.OrNone() is MeshRenderer shown && light.Find(shown.Name) is { } part) shown.Mesh = light.MeshOf(part) ?? shown.Mesh;
    }

    static void Wear(Renderer renderer, AssetReference reference)
    {
        if (renderer.Exists() && reference.Find<MaterialList>() is { Materials: [var material, ..] }
            && !ReferenceEquals(renderer.SharedMaterial, material)) renderer.SharedMaterial = material;
    }

    static void Wear(List<Renderer> renderers, List<AssetReference> skin)
    {
        if (skin.Count == 0) return;
        foreach (var renderer in renderers) Wear(renderer, skin[0]);
    }

    public void SetEnemyMaterial() => Wear(renderers, IsLow ? lowEnemyMat : enemyMat);

    public void SetBlueMaterialOnDeath(List<Renderer> renderersOnDeath) =>
        Wear(renderersOnDeath, IsLow ? blueMaterialOnDeathLow : blueMaterialOnDeath);

    public void SetRedMaterialOnDeath(List<Renderer> renderersOnDeath) =>
        Wear(renderersOnDeath, IsLow ? redMaterialOnDeathLow : redMaterialOnDeath);
}
