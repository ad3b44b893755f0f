using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Keeps the backend client running for the whole life of the process, even when scenes change. It passes frames and pauses on to the
/// client, and ends it when the game closes.
/// </summary>
public sealed class BackendLifeline : Component
{
    private static readonly PerApp<Task?> _reconnecting = new();
    private static readonly PerApp<string?> _endedTicket = new();

    private ZenkEngineBridge? _bridge;

    /// <summary>Starts the client. Call it only once.</summary>
    /// <param name="settings">The addresses and keys of the backend. The data of the device and the game are added here.</param>
    public static void Begin(ZenkEnvironment environment, ZenkSettings settings)
    {
        ZenkSettings.Instance = settings with
        {
            GameVersion = ApplicationManager.Version,
            Language = Enum.TryParse<SystemLanguage>(Device.Language.Replace(" ", ""), out var language)
                ? language
                : SystemLanguage.Unknown,
            TempPath = Path.Combine(App.Current.DataFolder, "temp"),
        };
        var keeper = new SceneObject(nameof(ZenkEngineApi));
        keeper.KeepAcrossScenes();
        keeper.AddComponent<BackendLifeline>()._bridge = ZenkEngineApi.Init(environment);
    }

    /// <summary>
    /// The server has sent the player away. A new connection with the same ticket would throw out their account on another computer.
    /// </summary>
    public static bool HasEnded => _endedTicket.Value is { } ticket && ticket == ZenkPlayerApi.Instance.Ticket;

    public static void End() => _endedTicket.Value = ZenkPlayerApi.Instance.Ticket;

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
                ServerKey = found.ServerKey,
                Port = found.Port,
                Production = found.Production,
                Stage = found.Stage,
                Develop = found.Develop,
                Matchmaking = found.Matchmaking,
                Metrics = found.Metrics,
                MetricsProject = found.MetricsProject,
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
