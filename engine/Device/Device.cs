using System.Diagnostics;
using System.Reflection;

namespace Korvanth.Engine;

/// <summary>The machine on which the client runs and what it can do. Game code asks for abilities, never for a platform.</summary>
public static class Device
{
    private static readonly PerApp<DeviceProfile> _profile = new(DeviceProfile.OfThisClient);

    private static readonly PerApp<Wakefulness> _wakefulness = new(() => new Wakefulness());

    /// <summary>Random, made at the first start and kept. Not a secret.</summary>
    public static string Id => _profile.Value.Id;
    public static string Model => _profile.Value.Model;
    public static int MemoryMb => _profile.Value.MemoryMb;

    /// <summary>In English, such as "Russian".</summary>
    public static string Language => _profile.Value.Language;
    public static string Version { get; } =
        (Assembly.GetEntryAssembly() ?? typeof(Device).Assembly).GetName().Version?.ToString(3) ?? "1.0.0";

    public static bool HasStore => _profile.Value.HasStore;
    public static bool HasRewardedVideo => _profile.Value.HasRewardedVideo;
    public static bool HasPicturePicker => _profile.Value.HasPicturePicker;
    public static bool HasResolutionSetting => _profile.Value.HasResolutionSetting;
    public static bool HasTouch => _profile.Value.HasTouch;
    public static bool HasTilt => _profile.Value.HasTilt;
    public static bool HasPushMessages => _profile.Value.HasPushMessages;

    /// <summary>Shows a page in the browser. Only http and https: anything else would let a text start programs.</summary>
    public static bool OpenLink(string link)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            EngineLog.Warning($"\"{link}\" is no link to a page.");
            return false;
        }
        if (!App.Current.Options.Headless)
            Guard.Try(() => Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true })?.Dispose());
        return true;
    }

    /// <summary>
    /// Lets the player choose a PNG or JPEG file. The callback gets null if the player chose nothing or the file is no picture.
    /// </summary>
    /// <param name="maxSide">Larger pictures are made smaller.</param>
    public static async void PickPicture(int maxSide, Action<Texture?> done) => done(await PictureChoice.Choose(maxSide));

    /// <summary>Whether the screen stays on while nobody touches anything.</summary>
    public static void KeepAwake(bool on)
    {
        if (!App.Current.Options.Headless)
            _wakefulness.Value.Set(on);
    }

    /// <summary>A short tremble where the device can; a desktop cannot.</summary>
    public static void Vibrate() { }

    internal static void End() => _wakefulness.Value.Set(false);
}
