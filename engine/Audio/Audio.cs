using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>Plays sounds by the paths of their events. Lengths and ends are also correct without a sound card.</summary>
public static class Audio
{
    private static AudioWorld World => AudioWorld.Current;

    /// <summary>The events can be played at once. Their recordings are created in the background.</summary>
    public static void LoadBank(string name) => World.Load(name);

    /// <summary>Stops all sounds of the bank.</summary>
    public static void UnloadBank(string name) => World.Unload(name);

    /// <summary>Waits until all sounds are ready except music. This only takes a moment on the very first start.</summary>
    public static void FinishLoading() => World.FinishLoading();

    /// <summary>Never throws an exception. An unknown event is not valid.</summary>
    public static AudioEvent GetEvent(string path) => World.EventOf(path);

    /// <summary>Throws an exception if no loaded bank contains the event.</summary>
    public static AudioInstance Create(string path) =>
        World.Find(path) != null
            ? World.EventOf(path).Create()
            : throw new ArgumentException($"No loaded bank has the sound \"{path}\"{World.Suggest(path)}");

    /// <summary>Runs an action in which only endless sounds can start, such as music.</summary>
    public static void Hush(Action action)
    {
        World.IsHushed = true;
        try
        {
            action();
        }
        finally
        {
            World.IsHushed = false;
        }
    }

    /// <summary>"bus:/" is everything, "vca:/menu-music" and "vca:/gameplay-music" are the two kinds of music.</summary>
    public static AudioBus GetBus(string path) => World.BusOf(path);

    /// <summary>The played sounds with their times.</summary>
    public static IReadOnlyList<AudioTrace> Trace => World.Trace;

    /// <summary>Released looping sounds that nobody has stopped.</summary>
    public static IReadOnlyList<AudioInstance> Orphans => [.. World.Orphans];
}

public sealed class AudioBus
{
    private readonly Volume _volume;

    internal AudioBus(Volume volume) => _volume = volume;

    /// <summary>Linear, from 0 for silence to 1.</summary>
    public float Volume
    {
        get => _volume.Value;
        set => _volume.Value = value;
    }
}

public enum AudioMoment
{
    Start,
    Parameter,
    Position,
    Stop,
    Release,
    End,
}

/// <summary>An event in the history of played sounds.</summary>
/// <param name="Time">Seconds of the client's unscaled time.</param>
/// <param name="Instance">Distinguishes several instances of one event.</param>
public readonly record struct AudioTrace(
    float Time,
    AudioMoment Moment,
    string Path,
    int Instance,
    string Parameter,
    float Value,
    Vector3 Position
);
