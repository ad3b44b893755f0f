using System.Collections;
using System.Collections.Concurrent;
using System.Text;
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Storage;

/// <summary>Stores objects as JSON in the player's files at the backend. An empty file means null.</summary>
public sealed class CloudKeyValueStorage : IKeyValueStorage
{
    private const int RetryMilliseconds = 2000;
    private const int MostRefusals = 3;

    private static readonly PerApp<ConcurrentDictionary<string, byte[]>> _newest = new(() => new());

    public T? Load<T>(string key, T? defaultValue = default)
    {
        var file = ZenkStorageService.Instance!.ReadFile(key);
        if (Logger.LogDebug)
            Logger.Debug($"Load file {key} ({file?.Length})");
        return file is { Length: > 0 } ? Json.Read<T>(Encoding.UTF8.GetString(file)) : defaultValue;
    }

    public bool HasKey(string key) => ZenkStorageService.Instance!.ReadFile(key) is { Length: > 0 };

    /// <summary>
    /// The routine takes one frame at most. The file is written in the background. If the backend can't be reached, it is written as soon as
    /// the connection is back.
    /// </summary>
    public IEnumerator Save<T>(string key, T? value)
    {
        var saved = KeepSaving(key, Write(key, value));
        if (!saved.IsCompleted)
            yield return null;
    }

    public Task SaveAsync<T>(string key, T? value) => Save(key, Write(key, value));

    private static byte[] Write<T>(string key, T? value)
    {
        var json = Json.Write(value);
        var file = Encoding.UTF8.GetBytes(json);
        if (Logger.LogDebug)
            Logger.Debug($"Save file {key} ({file.Length} bytes) {json}");
        return file;
    }

    private static Task Save(string key, byte[] file)
    {
        _newest.Value[key] = file;
        return ZenkStorageService.Instance!.WriteFile(key, file);
    }

    private static async Task KeepSaving(string key, byte[] file)
    {
        var player = ZenkPlayerService.Instance?.Player?.Id;
        for (var refusals = 0; refusals < MostRefusals; )
        {
            try
            {
                await Save(key, file).ConfigureAwait(false);
                Logger.Debug("Files " + key + " successfully saved");
                return;
            }
            catch (ConnectionFailedException failure)
            {
                Logger.Debug("Files " + key + " save failed");
                Logger.Debug(failure);
            }
            catch (Exception failure)
            {
                Logger.Debug("Files " + key + " save failed");
                Logger.Error(failure);
                refusals++;
            }
            do await Task.Delay(RetryMilliseconds).ConfigureAwait(false);
            while (ZenkPlayerApi.IsInitialized && ZenkPlayerApi.Instance is { IsAuthenticated: true, IsConnectedAndReady: false });
            // Something newer was saved meanwhile, or by somebody else.
            if (_newest.Value[key] != file || !ZenkPlayerApi.IsInitialized || ZenkPlayerService.Instance?.Player?.Id != player)
                return;
        }
    }
}
