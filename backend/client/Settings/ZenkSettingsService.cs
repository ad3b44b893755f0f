using Korvanth.Zenk.Api;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Settings;

/// <summary>
/// Settings that the backend's operator can change without a new version of the game. The values of the last sign-in remain until the next
/// one.
/// </summary>
public sealed class ZenkSettingsService : ZenkService<ZenkSettingsService>
{
    private readonly GameSettingsRemoteService _gameSettingsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private volatile Dictionary<string, GameSetting> _settings = [];

    /// <summary>False until the first sign-in.</summary>
    public bool IsLoaded { get; private set; }

    public override void Load()
    {
        // The table is replaced as a whole, because screens read it meanwhile.
        _settings = _gameSettingsRemoteService.GetGameSettingsEncrypted(default).GameSettings.ToDictionary(setting => setting.Key);
        IsLoaded = true;
    }

    public bool ContainsSetting(string key) => _settings.ContainsKey(key);

    public string? GetSetting(string key) => _settings.GetValueOrDefault(key)?.Value;

    public string? GetStringSetting(string key) => GetSetting(key);

    public int GetIntSetting(string key, int defaultValue) => _settings.GetValueOrDefault(key)?.IntValue ?? defaultValue;

    public bool GetBoolSetting(string key, bool defaultValue) => _settings.GetValueOrDefault(key)?.BoolValue ?? defaultValue;
}
