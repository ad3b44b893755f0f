using Korvanth.Base;
using Korvanth.Zenk.Matchmaking;

namespace Korvanth.Zenk;

/// <summary>Creates the client with the game, device and server settings of <see cref="ZenkSettings"/>.</summary>
public static class ZenkEngineApi
{
    private static readonly PerApp<ZenkEnvironmentConfig?> _zenkEnvironment = new();
    private static readonly PerApp<ZenkNotification?> _zenkNotification = new();

    /// <summary>Call it once, on the main thread. The result must be notified about frames, pauses and the end.</summary>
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

    /// <summary>Selects a server with its keys. Called before every sign-in and reconnection.</summary>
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

    /// <summary>Returns the notification once.</summary>
    public static ZenkNotification? GetNotification()
    {
        var notification = _zenkNotification.Value;
        _zenkNotification.Value = null;
        return notification;
    }

    /// <summary>Stores the notification that has started the game, as JSON. Invalid text is ignored.</summary>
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
