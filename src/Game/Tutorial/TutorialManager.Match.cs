using GameCore.Bots;

namespace GameCore.Tutorial;

/// <summary>Leads the player through the match of a stage, and helps whoever has stopped playing.</summary>
public sealed partial class TutorialManager
{
    const double SecondsToHesitate = 7, SecondsToSeeItBegin = 1.6, SecondsToSeeItFall = 2.5;

    public required NarratorController NarratorController;
    public required TutorialOutlineCard tutorialOutlineCard;

    Routine? lessons, praise;
    int answeredPlays;

    protected override void OnCreated()
    {
        base.OnCreated();
        ClientMatchManager.MatchEnded += Finish;
        ServerMatchManager.TowerDestroyed += Praise;
        ServerUnitManager.OnServerCardSpawn += Weaken;
    }

    /// <summary>Who plays nothing is left alone.</summary>
    static IEnumerator<Wait> FightBack(float skill)
    {
        yield return Wait.Until(static () => CardsPlayed > 0);
        CurrentTutorialBotSkill = skill;
        BotBrain.Instance?.ActivateBotBrainForTutorial();
    }

    static TutorialSequence Sequence => TutorialsList.Instance.Of((int)CurrentTutorial!);

    protected override void OnStart() => lessons = StartRoutine(Teach(Sequence));

    IEnumerator<Wait> Teach(TutorialSequence sequence)
    {
        yield return Wait.Until(static () => CardController.Instance is { CardSlots.Count: > 0 });
        var hasBegun = false;
        foreach (var step in sequence.TutorialSteps)
        {
            if (!hasBegun && step is not SetPlayerActiveCards) // the first hand is dealt before anybody sees it
            {
                yield return Wait.Until(static () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted && ClientEnergyController.IsShown);
                yield return Wait.RealSeconds(SecondsToSeeItBegin);
                hasBegun = true;
                if (sequence.useActiveBot) StartRoutine(FightBack(sequence.botSkill));
            }
            for (var parts = step.ProcessStep(this); parts.MoveNext();) yield return parts.Current;
        }
        for (var rest = Watch(double.PositiveInfinity); rest.MoveNext();) yield return rest.Current;
    }

    /// <summary>Lets the player play, and reminds whoever has stopped.</summary>
    public IEnumerator<Wait> Watch(double seconds)
    {
        var reminder = new ShowPlayableCardSpot { Dialog = Sequence.Reminder, GreyOutOtherCards = false };
        var (end, since) = (World.Time.RealNow + seconds, World.Time.RealNow);
        while (World.Time.RealNow < end)
        {
            yield return Wait.Frame;
            if (!HasChoice()) since = World.Time.RealNow;
            if (World.Time.RealNow < since + SecondsToHesitate) continue;
            AnalyticManager.TutorialEvent.HandleIdleClickText();
            for (var parts = reminder.ProcessStep(this); parts.MoveNext();) yield return parts.Current;
            since = World.Time.RealNow;
        }
    }

    /// <summary>Whether the player could play any card of the hand, and does not.</summary>
    static bool HasChoice()
    {
        if (CardController.Instance is not { DragExists: false } hand) return false;
        foreach (var slot in hand.CardSlots)
            if (slot.Card?.manaCost > Energy) return false;
        return true;
    }

    /// <summary>Whether the player has played a card since the trainer's last one.</summary>
    public bool MayAttack()
    {
        var hasPlayed = CardsPlayed > answeredPlays;
        answeredPlays = CardsPlayed;
        return hasPlayed;
    }

    /// <summary>Keeps cards of the hand, counted from the left, from being played, or gives them back.</summary>
    public static void LockCards(IEnumerable<int> cardIndexes, bool locked)
    {
        foreach (var index in cardIndexes) CardController.Instance?.CardSlots.ElementAtOrDefault(index)?.SetCardsLockStatus(locked);
    }

    /// <summary>The trainer's units are not at their best.</summary>
    static void Weaken(Card card, BasicUnitBehaviour? unit, int team)
    {
        if (unit is not null && team == ServerPlayerManager.PracticeDummyConnectionId) Weaken(unit, Sequence.EnemyHealth);
    }

    public static void Weaken(BasicUnitBehaviour unit, float share)
    {
        unit.maxHp *= share;
        unit.State.MaxHp = (int)unit.maxHp;
        unit.CurrentHp *= share;
    }

    void Praise(int loser)
    {
        if (loser != ServerPlayerManager.PracticeDummyConnectionId || !ClientMatchManager.GamePlaying) return;
        ServerMatchManager.TowerDestroyed -= Praise;
        TutorialAnalyticsEvent.Instance.TutorialStepAnalyticsEvent(LessonMoment.FirstTower);
        praise = StartRoutine(Cheer());
    }

    /// <summary>The narrator doesn't stand before the tower that falls.</summary>
    IEnumerator<Wait> Cheer()
    {
        yield return Wait.RealSeconds(SecondsToSeeItFall);
        for (var words = new ShowDialog([Sequence.Cheer]).ProcessStep(this); words.MoveNext();) yield return words.Current;
    }

    public static float Energy => ClientEnergyController.MyClientEnergyController?.CurrentEnergy ?? 0;

    /// <summary>Counts what reached the field; a card that fell back into the hand does not.</summary>
    public static int CardsPlayed => ClientMatchManager.Instance?.CardsPlayed ?? 0;

    /// <summary>However far the lessons have come, the match decides when they are over.</summary>
    void Finish()
    {
        lessons?.Stop();
        praise?.Stop();
        NarratorController.Leave();
        tutorialOutlineCard.StopAnimatingCard();
        Reward = ClaimReward();
    }

    protected override void OnDestroyed()
    {
        ClientMatchManager.MatchEnded -= Finish;
        ServerMatchManager.TowerDestroyed -= Praise;
        ServerUnitManager.OnServerCardSpawn -= Weaken;
        PauseGame.Set(false);
        base.OnDestroyed();
    }
}
