namespace GameCore.Bots;

/// <summary>A bot's energy. It grows by the same clock as everybody's, faster for a better bot.</summary>
public sealed class BotEnergyControllerServer : EntityBehaviour<IEnergyControllerState>
{
    public int maxEnergy, startEnergy;
    public float secondsPerEnergy = 1;

    /// <summary>Tells once: whoever wants to hear of the next time subscribes again.</summary>
    public event Action? OnSpendEnergy;
    public event Action? OnEnergyChanged;

    public float CurrentEnergy => State.CurrentEnergy;
    public float MaxEnergy => maxEnergy;

    /// <summary>How much faster than a person's the energy grows.</summary>
    public float BotEnergyMultiplier { get; set; } = 1;

    public void Setup(int startEnergy, int maxEnergy, float secondsPerEnergy)
    {
        (this.startEnergy, this.maxEnergy, this.secondsPerEnergy) = (startEnergy, maxEnergy, secondsPerEnergy);
        State.CurrentEnergy = startEnergy;
    }

    /// <summary>Nobody has a start over the others: energy grows from the beginning of the match.</summary>
    protected override void OnSimulateOwner()
    {
        if (SceneSetupManager.CurrentInstance.StartGameSetupCompleted) TickEnergyGain();
    }

    void TickEnergyGain()
    {
        if (State.CurrentEnergy >= maxEnergy) return;
        var period = secondsPerEnergy / ServerEnergyController.EnergyGainSpeedMultiplier / BotEnergyMultiplier;
        var grown = State.CurrentTimeCounter + Network.TickSeconds;
        var isFull = grown >= period - 1e-4f;
        State.CurrentTimeCounter = isFull ? Math.Max(0, grown - period) : grown;
        if (isFull) GainEnergy();
    }

    void GainEnergy()
    {
        State.CurrentEnergy++;
        OnEnergyChanged?.Invoke();
    }

    /// <summary>A point outside of the regular growth.</summary>
    public void GainFreeEnergy()
    {
        if (State.CurrentEnergy >= maxEnergy) return;
        GainEnergy();
        if (State.CurrentEnergy == maxEnergy) State.CurrentTimeCounter = 0;
    }

    /// <summary>Pays, if there is enough.</summary>
    public bool UseEnergy(int cost)
    {
        if (State.CurrentEnergy < cost) return false;
        State.CurrentEnergy -= cost;
        OnEnergyChanged?.Invoke();
        var listeners = OnSpendEnergy;
        OnSpendEnergy = null;
        listeners?.Invoke();
        return true;
    }
}
