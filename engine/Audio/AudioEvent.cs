using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>A sound that can be played while a bank that contains it is loaded.</summary>
public sealed class AudioEvent
{
    private readonly AudioWorld _world;
    private LoadedEvent? _loaded;
    private int _version = -1;

    internal AudioEvent(AudioWorld world, string path) => (_world, Path) = (world, path);

    public string Path { get; }

    internal LoadedEvent? Loaded
    {
        get
        {
            if (_version != _world.Version)
                (_loaded, _version) = (_world.Find(Path), _world.Version);
            return _loaded;
        }
    }

    public bool IsValid => Loaded != null;

    /// <summary>Seconds of its longest variant, or of one loop. Always positive, also without a sound card.</summary>
    public float Length => Loaded?.Length ?? 0.001f;

    /// <summary>Returns the same index in all events. Returns -1 and logs an error if this event does not have the parameter.</summary>
    public int GetParameter(string name)
    {
        var number = Parameters.Find(name);
        if (Loaded is { } loaded && loaded.Has(number))
            return number;
        EngineLog.Error($"{Path} has no parameter \"{name}\".");
        return -1;
    }

    /// <summary>The instance does nothing if the event is not valid.</summary>
    public AudioInstance Create() => new(_world, Path, Loaded);

    public override string ToString() => Path;
}
