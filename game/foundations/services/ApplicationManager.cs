using Korvanth.Vashmere.Common;
using Korvanth.Vashmere.Core2;

namespace Korvanth.Vashmere.Core;

/// <summary>The version of the game. It also enables or disables the log, depending on the build.</summary>
public sealed class ApplicationManager : LazySingleton<ApplicationManager>
{
    private Build? _build;

    /// <summary>The version that players and servers see.</summary>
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
        // Creates both services, because other threads can only use them afterwards.
        _ = (MainThreadExecutor.Instance, Log2.Instance);
        _build = ResourceLoader.TryLoad<Build>("Build");
        EngineLog.Enabled = _build != null && _build.LogEnabled;
        SceneObject.KeepAcrossScenes();
    }
}
