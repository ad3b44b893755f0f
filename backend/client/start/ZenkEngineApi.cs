using Korvanth.Base;
using Korvanth.Zenk.Matchmaking;

namespace Korvanth.Zenk;

/// <summary>Starts the client with what <see cref="ZenkSettings"/> says of the game, its device and its servers.</summary>
public static class ZenkEngineApi
{
    private static readonly PerApp<ZenkEnvironmentConfig?> _zenkEnvironment = new();
    private static readonly PerApp<ZenkNotification?> _zenkNotification = new();

    /// <summary>Call it once, on the main thread. The result wants to be told of frames, pauses and the end.</summary>
    public static ZenkEngineBridge Init(ZenkEnvironment environment)
    {
        var settings = ZenkSettings.Instance;
        _zenkEnvironment.Value = new ZenkEnvironmentConfig(environment);
        var bridge = new ZenkEngineBridge();
        ZenkPlayerApi.TempPath = settings.TempPath;
        ZenkPlayerApi.Init(
            settings.GameId,
            settings.GameVersion,
            GetPlatform(),
            GetStore(),
            Get2LetterISOCodeFromSystemLanguage().ToLowerInvariant()
        );
        ZenkMatchmakingApi.Init();
        SetZenkIp();
        SetZenkMatchmakingIp();
        return bridge;
    }

    /// <summary>Chooses a server, before every sign-in and reconnection anew, and takes over the keys that go with it.</summary>
    public static void SetZenkIp()
    {
        if (_zenkEnvironment.Value?.RandomServer is not { } server)
            return;
        var settings = ZenkSettings.Instance;
        var api = ZenkPlayerApi.Instance;
        (api.Dns, api.Ip) = (server.Dns, server.Ip);
        api.ClientService.SetKeys(settings.Key, settings.Iv);
    }

    public static void SetZenkMatchmakingIp()
    {
        var server = ZenkSettings.Instance.Matchmaking;
        var api = ZenkMatchmakingApi.Instance;
        (api.Dns, api.Ip) = (server.Dns, server.Ip);
    }

    public static Platform GetPlatform() => ZenkSettings.Instance.Platform;

    public static Store GetStore() => Store.GooglePlay;

    public static string Get2LetterISOCodeFromSystemLanguage() => LanguageCodes.Of(ZenkSettings.Instance.Language);

    public static bool IsLaunchedViaNotification => _zenkNotification.Value != null;

    /// <summary>Takes the notification: it is answered once.</summary>
    public static ZenkNotification? GetNotification()
    {
        var notification = _zenkNotification.Value;
        _zenkNotification.Value = null;
        return notification;
    }

    /// <summary>Keeps what the device gave with the start, as JSON. Text that is no notification starts the game as usual.</summary>
    public static void SetLaunchNotification(string json)
    {
        try
        {
            _zenkNotification.Value = Json.Read<ZenkNotification>(json);
        }
        catch (System.Text.Json.JsonException e)
        {
            EngineLog.Warning("The notification that started the game can't be read: " + e.Message, ZenkEngineBridge.Tag);
        }
    }
}
