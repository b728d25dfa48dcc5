/// <summary>Counts down over a unit that is still being deployed.</summary>
public abstract class TimerUI : Scenelet
{
    public float duration;
}
