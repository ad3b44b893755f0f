using Korvanth.Base;

namespace Korvanth.Zenk.Settings;

public static class SettingsServiceExtensions
{
    /// <summary>Reads a setting that contains JSON. Returns null for an empty text.</summary>
    public static T? GetJsonSetting<T>(this ZenkSettingsService settings, string key) => Json.Read<T>(settings.GetSetting(key));
}
