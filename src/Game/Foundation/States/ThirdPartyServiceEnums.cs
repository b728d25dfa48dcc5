namespace ThirdPartyServiceSystem;

public enum ServiceState { Waiting, Connected, Failed }

/// <summary>The larger one is the worse outcome.</summary>
public enum ServiceFailProtocol { Continue, BlockGame }
