namespace GameCore.AdressableManagement;

/// <summary>An asset that is held for a scene, until that scene is left.</summary>
public sealed record AddressableObjectInMemory(
    AssetReference AddressableReference, Asset Object, string AddressableName, string SceneName);
