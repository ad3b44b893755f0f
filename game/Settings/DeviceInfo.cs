using System.Text.Json;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Tells whether the device has little memory, and loads the settings of this device.</summary>
public static class DeviceInfo
{
    public static bool IsLowMemoryDevice => Device.MemoryMb < 1600;

    public static bool IsVeryLowMemoryDevice => Device.MemoryMb < 1100;

    private static readonly Log _log = Log.GetLogger(nameof(DeviceInfo));

    /// <summary>
    /// Loads settings. The key contains the device's id, because all devices of a player share the same storage. If the stored settings can't be
    /// read, the defaults are used.
    /// </summary>
    public static T LoadSettings<T>(IKeyValueStorage storage, string baseKey, T defaults, out string saveKey)
        where T : class
    {
        saveKey = baseKey + "_" + Device.Id;
        try
        {
            var settings = storage.Load(saveKey, defaults) ?? defaults;
            if (!ReferenceEquals(settings, defaults) && StoredValues.Repair(settings, defaults) is { Length: > 0 } unknown)
                _log.Warning($"The stored {baseKey} have unknown values, which begin anew: {string.Join(", ", unknown)}");
            return settings;
        }
        catch (JsonException failure)
        {
            _log.Warning($"The stored {baseKey} cannot be read and begin anew: {failure.Message}");
            return defaults;
        }
    }
}
