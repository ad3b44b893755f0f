using Korvanth.Vashmere.Core2;

namespace Korvanth.Vashmere.Core;

/// <summary>Knows the game's name and version. It also turns the log on or off as the build's settings say.</summary>
public sealed class ApplicationManager : LazySingleton<ApplicationManager>
{
    private Build? _build;

    /// <summary>The version that players see and servers receive.</summary>
    public static string Version => TestBuild ? $"{Device.Version}-beta-{BuildNumber}" : Device.Version;

    public static string BuildNumber => Packed.BuildNumber;
    public static bool TestBuild => Packed.TestBuild;

    private static Build Packed =>
        Instance._build != null
            ? Instance._build
            : throw new InvalidOperationException("The game was packed without its \"Build\" asset, so it does not know its version.");

    protected override void OnCreated() => Initialize();

    private void Initialize()
    {
        // Creates both services here, because other threads may use them but not create them.
        _ = (MainThreadExecutor.Instance, Log2.Instance);
        _build = ResourceLoader.TryLoad<Build>("Build");
        EngineLog.Enabled = _build != null && _build.LogEnabled;
        SceneObject.KeepAcrossScenes();
    }
}
