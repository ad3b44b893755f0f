namespace Korvanth.Vashmere.Common;

/// <summary>Loads assets that must exist. If one is missing, the exception names it.</summary>
public static class ResourceLoader
{
    private const string SettingsFolder = "Settings";

    private static readonly Log _log = Log.GetLogger(nameof(ResourceLoader));

    public static T Load<T>(string path)
        where T : class => TryLoad<T>(path) ?? throw new ResourceNotFoundException(path);

    /// <summary>Returns null if there is no asset of this type.</summary>
    public static T? TryLoad<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.Load<T>(path);
    }

    /// <summary>Loads all assets of the type in a folder and its subfolders.</summary>
    public static T[] LoadAll<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.LoadAll<T>(path);
    }

    public static AssetRequest<T> LoadAsync<T>(string path)
        where T : class => Assets.LoadAsync<T>(path);

    /// <summary>
    /// Returns the loaded asset. If loading failed, it logs the error and returns null, so that the caller can go on with the next asset.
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
            _log.Error(failure);
            return null;
        }
    }

    /// <summary>Loads the only asset of the type in the settings folder.</summary>
    public static T LoadSettings<T>()
        where T : class =>
        LoadAll<T>(SettingsFolder) is [var only] ? only : throw new ResourceNotFoundException($"{SettingsFolder} with type {typeof(T)}");
}

public sealed class ResourceNotFoundException(string path) : Exception($"Resource {path} not found");
