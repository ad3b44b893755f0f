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
            return storage.Load(saveKey, defaults) ?? defaults;
        }
        catch (JsonException failure)
        {
            EngineLog.Warning($"The stored {baseKey} cannot be read and begin anew: {failure.Message}");
            return defaults;
        }
    }
}
