using Models;

namespace GameStateSystem;

/// <summary>Is told when its states begin and end, and of every change in between.</summary>
public interface IStateListener
{
    List<GameState> ActiveStates { get; set; }
    void OnEnterState(GameState state);
    void OnStateChanged(GameState state);
    void OnExitState(GameState state);
}
