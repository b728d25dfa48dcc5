using System.Diagnostics.CodeAnalysis;

namespace GameCore.AdressableManagement;

/// <summary>The loads of <see cref="AddressableManager"/>, asked of the reference itself.</summary>
public static class AssetReferenceCustomExtensions
{
    public static ContentHandle<T> LoadAssetAsyncIM<T>(this AssetReference reference, string sceneName)
        where T : Asset => AddressableManager.LoadAssetAsync<T>(reference, sceneName);

    public static Task<T?> LoadAssetAsyncTaskIM<T>(this AssetReference reference, string sceneName)
        where T : Asset => AddressableManager.LoadAssetAsyncTask<T>(reference, sceneName);

    /// <summary>Finds a value by the asset that its key stands for.</summary>
    public static bool TryGetAssetReferenceValueByGuid<T>(this Dictionary<AssetReference, T?> table,
        AssetReference reference, [MaybeNullWhen(false)] out T value) where T : class =>
        table.TryGetValue(reference, out value) && value is not null;
}
