/*
 * Collects the properties of the computer from three sources and fills the gaps. OfThisClient
 * takes the profile from the app's options, else from device.json in the data folder, else a blank
 * one. A profile without an id gets a random one and is saved at that moment, while its other gaps
 * are still open. Only then are model, memory and language asked from the system, so they are
 * found anew at each start unless the profile sets them.
 */
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Korvanth.Engine;

/// <summary>
/// The properties of a device. A file in the data folder can override them, to test the game as if it ran on another device.
/// </summary>
public sealed partial class DeviceProfile
{
    /// <summary>
    /// An empty text, or 0 for the memory, means "not set" and is filled in by OfThisClient.
    /// </summary>
    public string Id = "";
    public string Model = "";
    public int MemoryMb;
    public string Language = "";

    /// <summary>Replaced by a local implementation.</summary>
    public bool HasStore = true,
        HasRewardedVideo = true;

    /// <summary>
    /// A bool has no state for "not set", so OfThisClient leaves these as the profile has them.
    /// </summary>
    public bool HasResolutionSetting = true;
    public bool HasTouch;

    internal static DeviceProfile OfThisClient()
    {
        var app = App.Current;
        var file = Path.Combine(app.DataFolder, "device.json");
        var profile = app.Options.Device ?? Read(file) ?? new DeviceProfile();
        // A file that already has an id is not written again, so values entered there by hand stay
        // as they are.
        if (profile.Id == "")
        {
            profile.Id = Guid.NewGuid().ToString("N");
            Write(file, profile);
        }
        // Not written, because the computer and its language may change.
        profile.Model = profile.Model == "" ? $"{Environment.MachineName} ({Environment.OSVersion.Platform})" : profile.Model;
        // Shifting by 20 bits turns bytes into MB: 17179869184 becomes 16384.
        profile.MemoryMb = profile.MemoryMb == 0 ? (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20) : profile.MemoryMb;
        profile.Language = profile.Language == "" ? LanguageOfSystem() : profile.Language;
        return profile;
    }

    private static void Write(string file, DeviceProfile profile)
    {
        try
        {
            File.WriteAllText(file, Json.Write(profile, indent: true));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The disk may be full. The game starts all the same, and next time the device looks like a new one.
            EngineLog.Warning($"{file} cannot be written: {failure.Message}");
        }
    }

    /// <summary>
    /// Null if the file is missing or damaged. The caller then goes on with a blank profile, whose
    /// new id replaces the file.
    /// </summary>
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

    // The program always uses the invariant culture, so the operating system is asked directly.
    private static string LanguageOfSystem() => LanguageOf(OperatingSystem.IsWindows() ? LocaleOfWindows() : LocaleOfVariables());

    /// <summary>
    /// The first variable that is not empty wins, so LC_ALL overrides LANG. With none set, the
    /// language becomes English.
    /// </summary>
    private static string LocaleOfVariables() =>
        new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(v => !string.IsNullOrEmpty(v))
        ?? "";

    private static string LocaleOfWindows()
    {
        Span<char> name = stackalloc char[85];
        var length = GetUserDefaultLocaleName(name, name.Length);
        // The length includes the terminating zero, which is cut off: "de-DE" is reported as 6. On
        // failure it is 0.
        return length > 0 ? name[..(length - 1)].ToString() : "";
    }

    [LibraryImport("kernel32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName(Span<char> name, int size);

    /// <param name="locale">For example "pt_BR.UTF-8" or "zh-Hant-TW".</param>
    internal static string LanguageOf(string locale)
    {
        // "pt_BR.UTF-8" becomes "pt", "br", "utf", "8". Only Chinese needs more than the first
        // part.
        var parts = locale.ToLowerInvariant().Split('_', '-', '.', '@');
        var code = parts[0];
        // Script or region decides: "zh-Hant-TW" is traditional, "zh_CN" simplified.
        if (code == "zh")
            return parts.Any(part => part is "hant" or "tw" or "hk" or "mo") ? "ChineseTraditional" : "ChineseSimplified";
        // Unlisted codes end up as English, also the "c" of the locale "C.UTF-8".
        return code switch
        {
            "af" => "Afrikaans",
            "ar" => "Arabic",
            "eu" => "Basque",
            "be" => "Belarusian",
            "bg" => "Bulgarian",
            "ca" => "Catalan",
            "cs" => "Czech",
            "da" => "Danish",
            "nl" => "Dutch",
            "et" => "Estonian",
            "fo" => "Faroese",
            "fi" => "Finnish",
            "fr" => "French",
            "de" => "German",
            "el" => "Greek",
            "he" or "iw" => "Hebrew",
            "hu" => "Hungarian",
            "is" => "Icelandic",
            "id" or "in" => "Indonesian",
            "it" => "Italian",
            "ja" => "Japanese",
            "ko" => "Korean",
            "lv" => "Latvian",
            "lt" => "Lithuanian",
            "no" or "nb" or "nn" => "Norwegian",
            "pl" => "Polish",
            "pt" => "Portuguese",
            "ro" => "Romanian",
            "ru" => "Russian",
            "tt" => "Tatar",
            "sr" or "hr" or "bs" or "sh" => "SerboCroatian",
            "sk" => "Slovak",
            "sl" => "Slovenian",
            "es" => "Spanish",
            "sv" => "Swedish",
            "th" => "Thai",
            "tr" => "Turkish",
            "uk" => "Ukrainian",
            "vi" => "Vietnamese",
            _ => "English",
        };
    }
}
