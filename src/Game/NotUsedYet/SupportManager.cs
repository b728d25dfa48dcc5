namespace Support;

/// <summary>The place of the support page in a scene.</summary>
public sealed class SupportManager : AutoSingleton<SupportManager>;
