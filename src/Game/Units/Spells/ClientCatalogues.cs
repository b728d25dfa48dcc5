namespace Units;

/// <summary>Shows the spells that the server has cast.</summary>
public sealed class ClientSpellManager : PersistentAutoGlobalEventListenerSingleton<ClientSpellManager>
{
    public override void OnEvent(SpawnSpell evnt)
    {
        if (Architecture.IsServer) return; // its own object plays both parts
        Copies.Make(evnt.SpellName)?.Require<ISpell>().SetupSpellClient(evnt.TargetPosition, evnt.SpawnPosition);
    }
}

/// <summary>Shows the buffs that the server has applied.</summary>
public sealed class ClientBuffManager : PersistentAutoGlobalEventListenerSingleton<ClientBuffManager>
{
    public override void OnEvent(ApplyBuff evnt)
    {
        if (Architecture.IsStandaloneServer) return;
        Copies.Make(evnt.BuffName)?.Require<IBuff>().SetupBuffClient(evnt.Team, evnt.Position);
    }
}

/// <summary>Shows the bombs that units have left.</summary>
public sealed class ClientBombManager : PersistentAutoGlobalEventListenerSingleton<ClientBombManager>
{
    public override void OnEvent(SpawnBomb evnt)
    {
        if (Architecture.IsStandaloneServer) return;
        Copies.Make(evnt.Name, "shots", evnt.SpawnPosition)?.Require<IBomb>().SetupBombClient(evnt.SpawnPosition);
    }
}

static class Copies
{
    /// <summary>A copy of what the server has named; none, with a word to the log, when that is not loaded.</summary>
    public static SceneObject? Make(string? name, string folder = "spells", Vector3 place = default)
    {
        if (World.Current.Content.Find<Template>($"{folder}/{name}") is { } template) return template.Instantiate(place);
        Log.Error($"The server has shown {name}, which is not loaded here.");
        return null;
    }
}
