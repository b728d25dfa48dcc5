using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>Shows the player's energy: ten cells, and the points as a number.</summary>
public sealed class EnergySlider : AutoSingleton<EnergySlider>
{
    public EnergyBar? Bar { get; init; }
    public Text? Number { get; init; }

    int shown = -1;

    protected override void OnUpdate()
    {
        if (!ClientEnergyController.IsShown) return;
        if (ClientEnergyController.MyClientEnergyController is not { } energy || Bar is null || Number is null) return;
        Bar.Value = energy.TotalEnergyPercentage * ClientEnergyController.MaxEnergy;
        if ((int)energy.CurrentEnergy == shown) return;
        Number.Value = $"{shown = (int)energy.CurrentEnergy}";
    }
}
