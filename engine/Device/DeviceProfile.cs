using System.Globalization;
using System.Text.Json;

namespace Korvanth.Engine;

/// <summary>What a device is and can do: a file in the data folder, where it can be changed to try the game as if it ran elsewhere.</summary>
public sealed class DeviceProfile
{
    public string Id = "";
    public string Model = "";
    public int MemoryMb;
    public string Language = "";

    /// <summary>Served by stand-ins on this machine.</summary>
    public bool HasStore = true,
        HasRewardedVideo = true;

    public bool HasPicturePicker = true;
    public bool HasResolutionSetting = true;
    public bool HasTouch,
        HasTilt,
        HasPushMessages;

    internal static DeviceProfile OfThisClient()
    {
        var app = App.Current;
        var file = Path.Combine(app.DataFolder, "device.json");
        var profile = app.Options.Device ?? Read(file) ?? new DeviceProfile();
        if (profile.Id != "" && app.Options.Device == null)
            return profile;
        if (profile.Id == "")
            profile.Id = Guid.NewGuid().ToString("N");
        profile.Model = profile.Model == "" ? $"{Environment.MachineName} ({Environment.OSVersion.Platform})" : profile.Model;
        profile.MemoryMb = profile.MemoryMb == 0 ? (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20) : profile.MemoryMb;
        profile.Language = profile.Language == "" ? LanguageOfSystem() : profile.Language;
        File.WriteAllText(file, Json.Write(profile, indent: true));
        return profile;
    }

    private static DeviceProfile? Read(string file)
    {
        try
        {
            return File.Exists(file) ? Json.Read<DeviceProfile>(File.ReadAllText(file)) : null;
        }
        catch (JsonException failure)
        {
            EngineLog.Warning($"{file} could not be read: {failure.Message}");
            return null;
        }
    }

    // Cultures are the same everywhere in this program, so the system is asked by its variables.
    private static string LanguageOfSystem()
    {
        var code = (
            Environment.GetEnvironmentVariable("LC_ALL")
            ?? Environment.GetEnvironmentVariable("LANG")
            ?? CultureInfo.InstalledUICulture.Name
        )
            .Split('_', '-', '.')[0]
            .ToLowerInvariant();
        return code switch
        {
            "ru" => "Russian",
            "de" => "German",
            "fr" => "French",
            "es" => "Spanish",
            "it" => "Italian",
            "pt" => "Portuguese",
            "tr" => "Turkish",
            "pl" => "Polish",
            "uk" => "Ukrainian",
            "tt" => "Tatar",
            "ja" => "Japanese",
            "ko" => "Korean",
            "zh" => "Chinese",
            _ => "English",
        };
    }
}
