using Korvanth.Vashmere.Common;
using Korvanth.Vashmere.Core2;

namespace Korvanth.Vashmere.Core;

/// <summary>Which game this is. It also switches the log on or off, as the packed game wants it.</summary>
public sealed class ApplicationManager : LazySingleton<ApplicationManager>
{
    private Build? _build;

    /// <summary>What the game calls itself towards players and servers.</summary>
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
        // Other threads may hand over work and failures from now on.
        _ = (MainThreadExecutor.Instance, Log2.Instance);
        _build = ResourceLoader.TryLoad<Build>("Build");
        EngineLog.Enabled = _build != null && _build.LogEnabled;
        SceneObject.KeepAcrossScenes();
    }
}
