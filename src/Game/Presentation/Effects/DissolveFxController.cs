using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>The renderers that take part, with the shaders that they had before.</summary>
public sealed class RendererGroup
{
    public required Renderer Renderer;
    public readonly List<Shader> OriginalShaders = [];
}

/// <summary>Lets a new unit grow out of burning edges in the colour of its side.</summary>
public sealed class DissolveFxController : Scenelet
{
    const string NOISE_REFERENCE_STRING = "NoiseTexture";
    const double Pause = 0.05, Seconds = 1.5;

    public List<RendererGroup> rendererGroups = [];
    public float edgeWith = 0.5f;
    public Color allyEdgeColor = new(0, 0.537f, 1, 5), enemyEdgeColor = new(1, 0.188f, 0.027f, 5);
    public Shader dissolveShader = Shader.Dissolve;

    BasicUnitBehaviour _bub = null!;

    public Texture? NoiseTexture =>
        BackgroundDatabase.Instance.GetTextureReference(NOISE_REFERENCE_STRING).Find<Texture>();

    protected override void OnCreated() => _bub = Self.Require<BasicUnitBehaviour>();

    public void AnimateDisssolve() => StartRoutine(AnimateDissolveRoutine());

    /// <summary>It waits for the skin, which would otherwise take the dissolving material away.</summary>
    IEnumerator<Wait> AnimateDissolveRoutine()
    {
        ShowRenderers(false);
        while (Get<QualityController>() is { MaterialsLoaded: false }) yield return Wait.Seconds(Pause);
        while (_bub.TeamId == 0) yield return Wait.Seconds(Pause);
        SetDissolveShader();
        ShowRenderers(true);
        yield return Wait.Seconds(Seconds);
        SetBackOriginalShader();
    }

    void ShowRenderers(bool shown)
    {
        foreach (var group in rendererGroups)
            if (group.Renderer.Exists()) group.Renderer.Enabled = shown;
    }

    public void SetDissolveShader()
    {
        var edge = _bub.TeamId == Architecture.ConnectionID ? allyEdgeColor : enemyEdgeColor;
        foreach (var group in rendererGroups)
        {
            group.OriginalShaders.Clear();
            if (!group.Renderer.Exists()) continue;
            foreach (var material in group.Renderer.Materials)
            {
                group.OriginalShaders.Add(material.Shader);
                material.Shader = dissolveShader;
                material.SetTexture("_NoiseTex", NoiseTexture);
                material.SetFloat("_TriggerTime", (float)World.Scenes.SecondsInLevel);
                material.SetFloat("_EdgeWidth", edgeWith);
                material.SetColor("_EdgeColor", edge);
            }
        }
    }

    public void SetBackOriginalShader()
    {
        foreach (var group in rendererGroups)
            for (var i = 0; i < group.OriginalShaders.Count && group.Renderer.Exists(); i++)
                group.Renderer.Materials[i].Shader = group.OriginalShaders[i];
    }
}
