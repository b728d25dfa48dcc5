using _Utilities;

/// <summary>Counts the steps that players take in a tutorial match.</summary>
public abstract class TutorialAnalyticsEvent : SerializedFieldsSingleton<TutorialAnalyticsEvent>
{
    public abstract void TutorialStepAnalyticsEvent();
}
