namespace Models;

/// <summary>What the client is busy with. It is always exactly one of these.</summary>
public enum GameState
{
    InitializeState,
    SignupState,
    LoginState,
    MenuState,
    LoadingState,
    LevelState,
    LevelLoseState,
    LevelWinState,
}
