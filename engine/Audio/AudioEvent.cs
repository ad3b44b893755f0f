using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>A sound that can be played by its path, while a bank that has it is loaded.</summary>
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

    /// <summary>Seconds, above 0: of its longest take, or of one round of a loop. Right also where nothing is heard.</summary>
    public float Length => Loaded?.Length ?? 0.001f;

    /// <summary>The same number in all events, or -1 with an error line where this one lacks it.</summary>
    public int GetParameter(string name)
    {
        var number = Parameters.Find(name);
        if (Loaded is { } loaded && loaded.Has(number))
            return number;
        EngineLog.Error($"{Path} has no parameter \"{name}\".");
        return -1;
    }

    /// <summary>One that does nothing while the event is not valid.</summary>
    public AudioInstance Create() => new(_world, Path, Loaded);

    public override string ToString() => Path;
}
