namespace Game.Presentation;

/// <summary>Who shows a unit: nearly all are shown by the same controller, each after its line of the table.</summary>
public static class ControllerKinds
{
    public static UnitAnimationController Make(string unit, UnitMoves moves) => unit switch
    {
        "TowerBlue" => new TowerAnimationController(moves),
        "BaseBlue" => new BaseTurretAnimationController(moves),
        "FlamethrowerTower" => new FlamethrowerTowerAnimationController(moves),
        "Drill" => new DrillAnimationController(moves),
        "BigFist" => new BigFistAnimationController(moves),
        "Veskar_Torhald" => new VeskarTorhaldAnimationController(moves),
        "LaserTank" => new LaserTankAnimationController(moves),
        "LaserTower" => new LaserTowerAnimationController(moves),
        "Electro_Tank" => new ElectroTankAnimationController(moves),
        "Ufo" or "MiniUfo" => new UfoAnimationController(moves),
        "Wasp" => new WaspAnimationController(moves),
        "Tri_Drone_Strike" => new TriDroneAnimationController(moves),
        "Zeppelin_Bomb" => new ZeppellinBombAnimationController(moves),
        "PowerGenerator" => new PowerGeneratorAnimationController(moves),
        "MiningMech" => new MiningMechAnimationController(moves),
        "Swarm" => new SwarmAnimationController(moves),
        _ => new(moves),
    };

    /// <summary>Those that also hold rules of the match are on its server too.</summary>
    public static bool ServesServer(string unit) => unit is "BaseBlue" or "Drill";
}
