using Korvanth.Zenk;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Keeps the backend's client going for as long as the game runs, whatever scenes come and go: it hears of frames and pauses from here,
/// and signs off at the end.
/// </summary>
public sealed class BackendLifeline : Component
{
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

    protected override void OnFrame() => _bridge?.OnFrame();

    protected override void OnPaused(bool paused) => _bridge?.OnApplicationPause(paused);

    protected override void OnDestroyed() => _bridge?.OnDestroy();
}
