using System.Diagnostics;
using System.Reflection;

namespace Korvanth.Engine;

/// <summary>The computer and its capabilities. Game code should ask for a capability, not for a platform.</summary>
public static class Device
{
    private static readonly PerApp<DeviceProfile> _profile = new(DeviceProfile.OfThisClient);

    private static readonly PerApp<Wakefulness> _wakefulness = new(() => new Wakefulness());

    /// <summary>A random id, created at the first start. It is not a secret.</summary>
    public static string Id => _profile.Value.Id;
    public static string Model => _profile.Value.Model;
    public static int MemoryMb => _profile.Value.MemoryMb;

    /// <summary>In English, such as "Russian".</summary>
    public static string Language => _profile.Value.Language;
    public static string Version { get; } =
        (Assembly.GetEntryAssembly() ?? typeof(Device).Assembly).GetName().Version?.ToString(3) ?? "1.0.0";

    public static bool HasStore => _profile.Value.HasStore;
    public static bool HasRewardedVideo => _profile.Value.HasRewardedVideo;
    public static bool HasResolutionSetting => _profile.Value.HasResolutionSetting;
    public static bool HasTouch => _profile.Value.HasTouch;

    /// <summary>Opens a page in the browser. Only http and https are allowed, because other addresses could start programs.</summary>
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

    /// <summary>Lets the player choose a PNG or JPEG file. The callback gets null if no valid picture was chosen.</summary>
    /// <param name="maxSide">Larger pictures are scaled down.</param>
    public static async void PickPicture(int maxSide, Action<Texture?> done) => done(await PictureChoice.Choose(maxSide));

    /// <summary>Prevents the screen from turning off.</summary>
    public static void KeepAwake(bool on)
    {
        if (!App.Current.Options.Headless)
            _wakefulness.Value.Set(on);
    }

    /// <summary>Has no effect on desktop computers.</summary>
    public static void Vibrate() { }

    internal static void End() => _wakefulness.Value.Set(false);
}
