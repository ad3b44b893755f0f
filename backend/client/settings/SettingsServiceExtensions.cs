using Korvanth.Base;

namespace Korvanth.Zenk.Settings;

public static class SettingsServiceExtensions
{
    /// <summary>Reads a setting whose text is a record. No text is no record.</summary>
    public static T? GetJsonSetting<T>(this ZenkSettingsService settings, string key) => Json.Read<T>(settings.GetSetting(key));
}
