namespace Korvanth.Vashmere.Common;

/// <summary>Loads assets that must exist. Throws an exception with the name of a missing one.</summary>
public static class ResourceLoader
{
    private const string SettingsFolder = "Settings";

    public static T Load<T>(string path)
        where T : class => TryLoad<T>(path) ?? throw new ResourceNotFoundException(path);

    /// <summary>Returns null if there is no asset of this type.</summary>
    public static T? TryLoad<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.Load<T>(path);
    }

    /// <summary>Loads all assets of this type in a folder.</summary>
    public static T[] LoadAll<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.LoadAll<T>(path);
    }

    public static AssetRequest<T> LoadAsync<T>(string path)
        where T : class => Assets.LoadAsync<T>(path);

    /// <summary>
    /// Returns null and logs the error if the asset is missing or invalid, so that the caller can continue with the next one.
    /// </summary>
    public static T? ResultOf<T>(AssetRequest<T> loading)
        where T : class
    {
        try
        {
            return loading.Result;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, nameof(ResourceLoader));
            return null;
        }
    }

    /// <summary>Loads the only asset of this type from the settings folder.</summary>
    public static T LoadSettings<T>()
        where T : class =>
        LoadAll<T>(SettingsFolder) is [var only] ? only : throw new ResourceNotFoundException($"{SettingsFolder} with type {typeof(T)}");
}

public sealed class ResourceNotFoundException(string path) : Exception($"Resource {path} not found");
