namespace Units.Brains;

/// <summary>Does what an action is.</summary>
public interface IActionController
{
    void OnActionStart();
    void OnActionInterrupt();
    void OnActionEnd();
}

public abstract class ActionController : Scenelet, IActionController
{
    public abstract void Initialize(ActionObject ao);
    public virtual void OnActionStart() { }
    public virtual void OnActionInterrupt() { }
    public virtual void OnActionEnd() { }
}
