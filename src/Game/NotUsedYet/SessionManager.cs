/*
 * Keeps one Guid for the menu and one for the level in a slot of the current World. Each holds the
 * default Guid until its Generate method is called, which replaces it.
 */
namespace GameCore;

/// <summary>Names for one visit of the menu and for one match.</summary>
public static class SessionManager
{
    sealed class State
    {
        public Guid _currentMenuSession, _currentLevelSession;
    }

    static State Now => World.Current.Slot<State>();

    public static Guid CurrentMenuSession => Now._currentMenuSession;
    public static Guid CurrentLevelSession => Now._currentLevelSession;

    public static void GenerateNewMenuSessionGuid() => Now._currentMenuSession = Guid.NewGuid();
    public static void GenerateNewLevelSessionGuid() => Now._currentLevelSession = Guid.NewGuid();
}
