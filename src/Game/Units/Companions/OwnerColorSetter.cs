using Engine.Graphics;

namespace Units;

/// <summary>Colours an object by its team: on clients green for the player's own and red for the enemy's.</summary>
public sealed class OwnerColorSetter : EntityBehaviour<IUnitState>
{
    static readonly Color first = "#FFEB04", second = new(0, 0, 1), own = new(0, 1, 0), enemy = new(1, 0, 0);

    protected override void OnAttached() => State.AddCallback(ZarnAssets.UnitState.Team, SetTeamColor);

    public void SetTeamColor()
    {
        if (Architecture.IsServer) SetColorServer();
        else SetColorClient();
    }

    public void SetColorServer() => Paint(State.Team == 2 ? first : second);
    public void SetColorClient() => Paint(State.Team == Architecture.ConnectionID ? own : enemy);

    void Paint(Color color)
    {
        if (Get<MeshRenderer>() is { } renderer) renderer.Material.Color = color;
    }
}
