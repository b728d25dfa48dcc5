using Engine.Graphics;

namespace GameCore.Multiplayer.Quality;

/// <summary>Switches parts of a scene on or off at some qualities, once, when it is created.</summary>
public sealed class QualityBasedActivator : Scenelet
{
    public bool Low, Medium, High;
    public bool EnableComponents, EnableGameObjects, EnableParticleLights, DisableComponents, DisableGameObjects;
    public List<Scenelet> ComponentsToEnable = [], ComponentsToDisable = [];
    public List<SceneObject> GameObjectsToEnable = [], GameObjectsToDisable = [];
    public List<ParticleSystem> ParticleLightsToEnable = [];

    protected override void OnCreated()
    {
        if (GameArchitecture.Architecture.IsStandaloneServer) return;
        var acts = QualityManager.Instance?.CurrentQuality switch
        {
            QualityType.High => High,
            QualityType.Medium => Medium,
            QualityType.Low => Low,
            _ => false,
        };
        if (acts) SetActivations();
    }

    /// <summary>Switching off comes last: what is in both lists ends up off.</summary>
    public void SetActivations()
    {
        try
        {
            if (EnableComponents) foreach (var part in ComponentsToEnable) Switch(part, true);
            if (EnableGameObjects) foreach (var node in GameObjectsToEnable) Switch(node, true);
            if (EnableParticleLights) foreach (var system in ParticleLightsToEnable) system.HasLights = true;
            if (DisableComponents) foreach (var part in ComponentsToDisable) Switch(part, false);
            if (DisableGameObjects) foreach (var node in GameObjectsToDisable) Switch(node, false);
        }
        catch (Exception error)
        {
            Log.Error($"QualityBasedActivator: Can't activate/deactivate. Object: {Name}, Message: {error.Message}, \n{error.StackTrace}");
        }
    }

    static void Switch(Scenelet part, bool on)
    {
        if (part.Exists()) part.Enabled = on;
    }

    static void Switch(SceneObject node, bool on)
    {
        if (node.Exists()) node.Active = on;
    }
}
