using GameCore.Tutorial;
using static AnalyticManager;

/// <summary>The moments of a lesson that are reported.</summary>
public enum LessonMoment { Start, FirstUnit, SecondUnit, ThirdUnit, FirstTower, Over, Left }

/// <summary>Follows a newcomer through the match of a lesson.</summary>
public sealed class TutorialAnalyticsEvent : AutoSingleton<TutorialAnalyticsEvent>
{
    /// <summary>The backend counts the lesson before the match's last moments.</summary>
    readonly TutorialTypes? lesson = TutorialManager.IsTutorialActive ? TutorialManager.CurrentTutorial : null;

    readonly HashSet<LessonMoment> told = [];

    /// <summary>Reports a moment of the lesson, once.</summary>
    public void TutorialStepAnalyticsEvent(LessonMoment moment)
    {
        if (told.Add(moment)) EventOf(moment)?.Invoke();
    }

    Action? EventOf(LessonMoment moment) => (lesson, moment) switch
    {
        (TutorialTypes.Tutorial1, LessonMoment.Start) => TutorialEvent.HandleFirstStepIngameMatchStart,
        (TutorialTypes.Tutorial1, LessonMoment.FirstUnit) => // which also ends the first words
            TutorialEvent.HandleFirstStepIngameClickFirstText + (Action)TutorialEvent.HandleFirstStepIngameDragFirstUnit,
        (TutorialTypes.Tutorial1, LessonMoment.SecondUnit) => TutorialEvent.HandleFirstStepIngameDragSecondUnit,
        (TutorialTypes.Tutorial1, LessonMoment.ThirdUnit) => TutorialEvent.HandleFirstStepIngameDragThirdUnit,
        (TutorialTypes.Tutorial1, LessonMoment.FirstTower) => TutorialEvent.HandleFirstStepIngameDestroyFirstTower,
        (TutorialTypes.Tutorial1, LessonMoment.Over) =>
            TutorialEvent.HandleFirstStepIngameEndMatch + (Action)TutorialEvent.HandleFirstStepIngameMatchComplete,
        (TutorialTypes.Tutorial2, LessonMoment.Start) => TutorialEvent.HandleSecondStepIngameMatchStart,
        (TutorialTypes.Tutorial2, LessonMoment.Over) => TutorialEvent.HandleSecondStepIngameMatchComplete,
        (TutorialTypes.Tutorial2, LessonMoment.Left) => TutorialEvent.HandleSecondStepIngameEndMatch,
        (TutorialTypes.Tutorial3, LessonMoment.Start) => TutorialEvent.HandleThirdStepIngameMatchStart,
        (TutorialTypes.Tutorial3, LessonMoment.FirstUnit) => TutorialEvent.HandleThirdStepIngameClickFirstText
            + (Action)TutorialEvent.HandleThirdStepIngameClickSecondText + TutorialEvent.HandleThirdStepIngameDragFirstUnit,
        (TutorialTypes.Tutorial3, LessonMoment.FirstTower) => TutorialEvent.HandleThirdStepDestroyFirstTower,
        (TutorialTypes.Tutorial3, LessonMoment.Over) => TutorialEvent.HandleThirdStepIngameMatchComplete,
        (TutorialTypes.Tutorial3, LessonMoment.Left) => TutorialEvent.HandleThirdStepIngameEndMatch,
        _ => null,
    };
}
