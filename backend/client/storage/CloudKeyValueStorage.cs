using System.Collections;
using System.Text;
using Korvanth.Base;
using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Storage;

/// <summary>Stores objects as JSON in the player's files at the backend. An empty file means null.</summary>
public sealed class CloudKeyValueStorage : IKeyValueStorage
{
    public T? Load<T>(string key, T? defaultValue = default)
    {
        var file = ZenkStorageService.Instance!.ReadFile(key);
        if (Logger.LogDebug)
            Logger.Debug($"Load file {key} ({file?.Length})");
        return file is { Length: > 0 } ? Json.Read<T>(Encoding.UTF8.GetString(file)) : defaultValue;
    }

    public bool HasKey(string key) => ZenkStorageService.Instance!.ReadFile(key) is { Length: > 0 };

    /// <summary>The routine takes one frame at most. The file is written in the background, and errors are logged.</summary>
    public IEnumerator Save<T>(string key, T? value)
    {
        var saving = SaveAsync(key, value);
        var reported = saving.ContinueWith(task => Report(key, task), TaskScheduler.Default);
        if (!reported.IsCompleted)
            yield return null;
    }

    public Task SaveAsync<T>(string key, T? value)
    {
        var json = Json.Write(value);
        var file = Encoding.UTF8.GetBytes(json);
        if (Logger.LogDebug)
            Logger.Debug($"Save file {key} ({file.Length} bytes) {json}");
        return ZenkStorageService.Instance!.WriteFile(key, file);
    }

    private static void Report(string key, Task saving)
    {
        if (saving.Exception is not { } failure)
        {
            Logger.Debug("Files " + key + " successfully saved");
            return;
        }
        Logger.Debug("Files " + key + " save failed");
        if (failure.InnerException is ConnectionFailedException)
            Logger.Debug(failure);
        else
            Logger.Error(failure);
    }
}
