using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Keeps the backend's client going for as long as the game runs, whatever scenes come and go: it hears of frames and pauses from here,
/// and signs off at the end.
/// </summary>
public sealed class BackendLifeline : Component
{
    private static readonly PerApp<Task?> _reconnecting = new();

    private ZenkEngineBridge? _bridge;

    /// <summary>Starts the client, once for the whole run.</summary>
    /// <param name="settings">Which backend, and with which keys. What is known of this device and of the game is added here.</param>
    public static void Begin(ZenkEnvironment environment, ZenkSettings settings)
    {
        ZenkSettings.Instance = settings with
        {
            GameVersion = Device.Version,
            Language = Enum.TryParse<SystemLanguage>(Device.Language.Replace(" ", ""), out var language)
                ? language
                : SystemLanguage.Unknown,
            TempPath = Path.Combine(App.Current.DataFolder, "temp"),
        };
        var keeper = new SceneObject(nameof(ZenkEngineApi));
        keeper.KeepAcrossScenes();
        keeper.AddComponent<BackendLifeline>()._bridge = ZenkEngineApi.Init(environment);
    }

    /// <summary>Restores a lost connection. A match and the menu after it may both ask for that: they share one attempt.</summary>
    public static Task Reconnect() =>
        _reconnecting.Value is { IsCompleted: false } running ? running : _reconnecting.Value = FindServerAndReconnect();

    /// <summary>The server may have moved: if the game window that ran it was closed, another window runs it now.</summary>
    private static async Task FindServerAndReconnect()
    {
        if (HomeServer.Current is { } home)
        {
            var found = HomeServer.Join(await Task.Run(home.Open));
            ZenkSettings.Instance = ZenkSettings.Instance with
            {
                Key = found.Key,
                Iv = found.Iv,
                Port = found.Port,
                Production = found.Production,
                Stage = found.Stage,
                Develop = found.Develop,
                Matchmaking = found.Matchmaking,
            };
        }
        ZenkEngineApi.SetZenkIp();
        ZenkEngineApi.SetZenkMatchmakingIp();
        await ZenkPlayerApi.Instance.ReconnectAsync();
    }

    protected override void OnFrame() => _bridge?.OnFrame();

    protected override void OnPaused(bool paused) => _bridge?.OnApplicationPause(paused);

    protected override void OnDestroyed() => _bridge?.OnDestroy();
}
