namespace Utilities;

/// <summary>Ready at first, and again some seconds after each <see cref="EnterCooldown"/>.</summary>
public struct Cooldown(float cooldown)
{
    public float cooldown = cooldown;
    public float timer = cooldown;

    public readonly bool IsReady => timer >= cooldown;

    public void Step(float deltaTime)
    {
        if (timer < cooldown) timer += deltaTime;
    }

    public void EnterCooldown() => timer = 0;
}
