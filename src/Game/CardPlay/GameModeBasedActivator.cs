namespace GameCore.Multiplayer;

/// <summary>Components, objects or particle systems that are switched together. Places may be empty.</summary>
public class Collection<T>
{
    public List<T?> Value = [];
}

public sealed class SceneletCollection : Collection<Scenelet>;
public sealed class FigurelCollection : Collection<SceneObject>;
public sealed class ParticleCollection : Collection<Engine.Graphics.ParticleSystem>;

/// <summary>What one mode switches on and off.</summary>
public sealed class GameModeActivatorBundle
{
    public GameMode RunOnGameMode;
    public bool EnableComponents, EnableFigurels, DisableComponents, DisableFigurels;
    public SceneletCollection ComponentsToEnable = new(), ComponentsToDisable = new();
    public FigurelCollection FigurelsToEnable = new(), FigurelsToDisable = new();
}

/// <summary>Switches parts of the scene on and off by the mode, once, when it wakes.</summary>
public sealed class GameModeBasedActivator : Scenelet
{
    public List<GameModeActivatorBundle> GameModeActivators = [];

    protected override void OnCreated()
    {
        foreach (var bundle in GameModeActivators)
        {
            try
            {
                SetActivations(bundle);
            }
            catch (Exception error)
            {
                Log.Error($"GameModeBasedActivator: Can't activate/deactivate. Object: {Name}, "
                    + $"Message: {error.Message}, \n{error.StackTrace}");
            }
        }
    }

    public static void SetActivations(GameModeActivatorBundle bundle)
    {
        if (bundle.RunOnGameMode != GameModeManager.CurrentGameMode) return;
        if (bundle.EnableComponents) Switch(bundle.ComponentsToEnable, true);
        if (bundle.EnableFigurels) Switch(bundle.FigurelsToEnable, true);
        if (bundle.DisableComponents) Switch(bundle.ComponentsToDisable, false);
        if (bundle.DisableFigurels) Switch(bundle.FigurelsToDisable, false);
    }

    static void Switch(SceneletCollection components, bool on)
    {
        foreach (var component in components.Value)
            if (component.Exists()) component.Enabled = on;
    }

    static void Switch(FigurelCollection objects, bool on)
    {
        foreach (var node in objects.Value)
            if (node.Exists()) node.Active = on;
    }
}
