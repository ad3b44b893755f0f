namespace Korvanth.Vashmere.Common;

/// <summary>Loads what must be there, and says by name what is not.</summary>
public static class ResourceLoader
{
    private const string SettingsFolder = "Settings";

    public static T Load<T>(string path)
        where T : class => TryLoad<T>(path) ?? throw new ResourceNotFoundException(path);

    /// <summary>Returns null if there is no asset of that type.</summary>
    public static T? TryLoad<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.Load<T>(path);
    }

    /// <summary>Everything of that type below a folder.</summary>
    public static T[] LoadAll<T>(string path)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(path);
        return Assets.LoadAll<T>(path);
    }

    public static AssetRequest<T> LoadAsync<T>(string path)
        where T : class => Assets.LoadAsync<T>(path);

    /// <summary>What has been loaded; null when it is missing or cannot be made. The failure is logged, so that a queue of others can go on.</summary>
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

    /// <summary>The one asset of that type among the settings.</summary>
    public static T LoadSettings<T>()
        where T : class =>
        LoadAll<T>(SettingsFolder) is [var only] ? only : throw new ResourceNotFoundException($"{SettingsFolder} with type {typeof(T)}");
}

public sealed class ResourceNotFoundException(string path) : Exception($"Resource {path} not found");
