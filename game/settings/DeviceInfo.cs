using System.Text.Json;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>How much this device can bear, and where its own copy of the settings lies.</summary>
public static class DeviceInfo
{
    public static bool IsLowMemoryDevice => Device.MemoryMb < 1600;

    public static bool IsVeryLowMemoryDevice => Device.MemoryMb < 1100;

    /// <summary>A storage may be shared by all devices of a player, so the key names this one. A text that cannot be read counts as none: it would fail at every start.</summary>
    public static T LoadSettings<T>(IKeyValueStorage storage, string baseKey, T defaults, out string saveKey)
        where T : class
    {
        saveKey = baseKey + "_" + Device.Id;
        try
        {
            var settings = storage.Load(saveKey, defaults) ?? defaults;
            if (!ReferenceEquals(settings, defaults) && StoredValues.Repair(settings, defaults) is { Length: > 0 } unknown)
                EngineLog.Warning($"The stored {baseKey} have unknown values, which begin anew: {string.Join(", ", unknown)}");
            return settings;
        }
        catch (JsonException failure)
        {
            EngineLog.Warning($"The stored {baseKey} cannot be read and begin anew: {failure.Message}");
            return defaults;
        }
    }
}
