using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>Sounds by the paths of their events. Everything is right without a sound card too: lengths, ends and the trace.</summary>
public static class Audio
{
    private static AudioWorld World => AudioWorld.Current;

    /// <summary>Its events can be played at once; their takes come in the background.</summary>
    public static void LoadBank(string name) => World.Load(name);

    /// <summary>What still sounds of it ends.</summary>
    public static void UnloadBank(string name) => World.Unload(name);

    /// <summary>Waits until every sound that must not come late is there. Music begins when it is finished, which takes a moment only at the very first start.</summary>
    public static void FinishLoading() => World.FinishLoading();

    /// <summary>Never fails: what no loaded bank has is not valid.</summary>
    public static AudioEvent GetEvent(string path) => World.EventOf(path);

    /// <summary>Fails when no loaded bank has the event.</summary>
    public static AudioInstance Create(string path) =>
        World.Find(path) != null
            ? World.EventOf(path).Create()
            : throw new ArgumentException($"No loaded bank has the sound \"{path}\"{World.Suggest(path)}");

    /// <summary>"bus:/" is everything, "vca:/menu-music" and "vca:/gameplay-music" are the two kinds of music.</summary>
    public static AudioBus GetBus(string path) => World.BusOf(path);

    /// <summary>What has sounded, with its times.</summary>
    public static IReadOnlyList<AudioTrace> Trace => World.Trace;

    /// <summary>Released loops that still sound because nobody ended them.</summary>
    public static IReadOnlyList<AudioInstance> Orphans => [.. World.Orphans];
}

public sealed class AudioBus
{
    private readonly Volume _volume;

    internal AudioBus(Volume volume) => _volume = volume;

    /// <summary>Linear: 0 is silence, 1 as mixed.</summary>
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

/// <summary>One thing that happened to a sound.</summary>
/// <param name="Time">Unscaled seconds of the client.</param>
/// <param name="Instance">Tells instances of one event apart.</param>
public readonly record struct AudioTrace(
    float Time,
    AudioMoment Moment,
    string Path,
    int Instance,
    string Parameter,
    float Value,
    Vector3 Position
);
