using Korvanth.Zenk.Api;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Settings;

/// <summary>What the backend's operator tunes without a new version of the game. The table of the last sign-in stays readable until the next.</summary>
public sealed class ZenkSettingsService : ZenkService<ZenkSettingsService>
{
    private readonly GameSettingsRemoteService _gameSettingsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private volatile Dictionary<string, GameSetting> _settings = [];

    /// <summary>False until the first sign-in has brought the table.</summary>
    public bool IsLoaded { get; private set; }

    public override void Load()
    {
        // Screens read the table meanwhile, so the new one replaces it when it is complete.
        _settings = _gameSettingsRemoteService.GetGameSettingsEncrypted(default).GameSettings.ToDictionary(setting => setting.Key);
        IsLoaded = true;
    }

    public bool ContainsSetting(string key) => _settings.ContainsKey(key);

    public string? GetSetting(string key) => _settings.GetValueOrDefault(key)?.Value;

    public string? GetStringSetting(string key) => GetSetting(key);

    public int GetIntSetting(string key, int defaultValue) => _settings.GetValueOrDefault(key)?.IntValue ?? defaultValue;

    public bool GetBoolSetting(string key, bool defaultValue) => _settings.GetValueOrDefault(key)?.BoolValue ?? defaultValue;
}
