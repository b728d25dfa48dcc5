/// <summary>Shows what a unit does. Clients call it when the server's news arrive.</summary>
public interface IAnimationController
{
    void CheckSetup();
    void OnAttackNormal(BasicUnitBehaviour target);
    void OnLookAt(BasicUnitBehaviour target);
    void OnIdle();
    void OnDeath();
    void OnWalk();
    void OnSpawn();
}
