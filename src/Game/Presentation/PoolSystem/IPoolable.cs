namespace PoolSystem;

/// <summary>A component that wants to know when its object is handed out of a pool and when it goes back.</summary>
public interface IPoolable
{
    void OnPoolSpawn();
    void OnGoToPool();
}
