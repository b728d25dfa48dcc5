using Engine.Graphics;

namespace GameCore;

/// <summary>The battle maps, each with its light.</summary>
public sealed class MapDatabase : ScriptableSingleton<MapDatabase>
{
    public List<MapData> allMaps = [];

    public List<MapData> MapList => allMaps;
    public int Count => allMaps.Count;
    public int LastIndex => allMaps.Count - 1;

    public void SetRenderSettings(int index) => allMaps[index].mapSpesificRender?.Apply(Daylight.Current);
}

public sealed record MapData(string mapName, AssetReference mapReference, bool isTutorialMap = false,
    SavedRenderSettings? mapSpesificRender = null);

/// <summary>Where the light in the shade comes from.</summary>
public enum AmbientSource { Skybox, Gradient, Color }

/// <summary>The light of a map, where it differs from that of all others.</summary>
public sealed class SavedRenderSettings
{
    public AssetReference? SkyboxMat;

    /// <summary>Kept for those who make maps: the map itself brings its sun.</summary>
    public AssetReference? SunSource;
    public bool useRealtimeShadowColor;
    public Color RealtimeShadowColor;
    public AmbientSource Source;
    public int reflectionResolution = 128;

    public bool useCustomLighting, useCustomReflections;
    public float BrightnessIntensitiyMultiplier = 1, ReflectionsIntensitiyMultiplier = 1;

    public void Apply(Daylight light)
    {
        if (SkyboxMat?.Find<Material>() is { } sky)
        {
            light.Skybox = sky;
            light.Sky = sky.GetColor("_TopColor").ToLinear().AsVector3();
            light.Ground = sky.GetColor("_BottomColor").ToLinear().AsVector3();
        }
        if (useCustomLighting) light.AmbientIntensity = BrightnessIntensitiyMultiplier;
        if (useCustomReflections) light.ReflectionIntensity = ReflectionsIntensitiyMultiplier;
    }
}
