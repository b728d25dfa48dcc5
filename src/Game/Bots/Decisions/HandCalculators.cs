using Engine.Behaviour;

namespace GameCore.Bots;

public sealed class BotHandCalculator : BotCalculator
{
    public readonly Output<IReadOnlyList<Card>> currentHand = new();

    protected override bool IsDirty() => !ReferenceEquals(currentHand.Value, Bot.BotCardController.CurrentHand);
    protected override void Calculate() => currentHand.Set(Bot.BotCardController.CurrentHand);
}

/// <summary>Any card of the hand, for a bot that knows nothing of the game.</summary>
public sealed class BotRandomCardDecisionCalculator : BotCalculator
{
    public Input<IReadOnlyList<Card>> hand = new();
    public readonly Output<CardDecision> decidedCard = new();

    protected override void Calculate()
    {
        if (hand.Or([]) is { Count: > 0 } cards) decidedCard.Set(new(World.Current.Random.Pick(cards), default));
        else decidedCard.Clear();
    }
}

public sealed class BotCanPlayCard : BotCalculator
{
    public Input<CardDecision> decidedCard = new();
    public Input<float> energy = new();
    public readonly Output<bool> canPlayCard = new();

    protected override void Calculate() => canPlayCard.Set(decidedCard.TryRead(out var decision)
        && decision.DecidedCard is { } card && energy.TryRead(out var available) && available >= card.manaCost);
}

/// <summary>The energy to play with; it grows the faster, the better the bot is.</summary>
public sealed class BotEnergyCalculator : BotCalculator
{
    const float Slowest = 0.6f, Range = 0.8f;

    public Input<float> skillModifier = new();
    public readonly Output<float> energy = new();

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        var controller = Bot.BotEnergyController;
        controller.BotEnergyMultiplier = skillModifier.TryRead(out var skill) ? Slowest + Range * skill : 1;
        energy.Set(controller.CurrentEnergy);
    }
}

public sealed class BotRoundMatrixCalculator : BotCalculator
{
    public readonly Output<RoundCardMatrix> Matrix = new();

    protected override void Calculate() => Matrix.Set(Bot.Matrix);
}
