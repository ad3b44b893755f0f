using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>One sound that plays or will play. After its end, or without its bank, it takes every call and does nothing.</summary>
public sealed class AudioInstance
{
    private readonly AudioWorld _world;
    private readonly Playing? _playing;
    private int _starts;
    private bool _isReleased,
        _isEnded;

    internal AudioInstance(AudioWorld world, string path, LoadedEvent? loaded)
    {
        (_world, Path, Loaded) = (world, path, loaded);
        _playing = loaded == null ? null : new(loaded);
        Number = ++world.Instances;
    }

    public string Path { get; }

    internal int Number { get; }
    internal LoadedEvent? Loaded { get; }

    /// <summary>Released and left to sound for ever.</summary>
    internal bool IsOrphan => _isReleased && !_isEnded && IsPlaying && Loaded!.IsEndless;

    public bool IsPlaying => _playing != null && _starts > 0 && !_playing.IsOver(_starts);

    /// <summary>Begins, or begins anew.</summary>
    public void Start()
    {
        if (_playing == null)
            return;
        var wasPlaying = IsPlaying;
        _isEnded = false;
        _world.Mixer.Start(_playing, ++_starts);
        if (!wasPlaying)
            _world.Began(this);
        // Where nobody listens, its end still follows from the lengths of its takes.
        if (_world.Mixer.IsSilent && !Loaded!.IsEndless)
            TakeMaker.Want(Loaded.Layers.Select(static l => l.Set));
        _world.Note(this, AudioMoment.Start);
    }

    /// <summary>Cuts it off.</summary>
    public void StopNow()
    {
        if (!IsPlaying)
            return;
        _isEnded = true;
        _world.Mixer.Stop(_playing!);
        _world.Note(this, AudioMoment.Stop);
    }

    /// <summary>Gives it up: it plays to its own end, and still takes parameters and <see cref="StopNow"/>.</summary>
    public void Release()
    {
        if (_isReleased || _playing == null)
            return;
        _isReleased = true;
        _world.Note(this, AudioMoment.Release);
    }

    /// <param name="parameter">From <see cref="AudioEvent.GetParameter"/>; others do nothing.</param>
    public void Set(int parameter, float value)
    {
        if (Loaded == null || !Loaded.Has(parameter))
            return;
        _isEnded |= parameter == Loaded.EndsBy && value == Loaded.EndsAt;
        _world.Mixer.Set(_playing!, parameter, value);
        _world.Note(this, AudioMoment.Parameter, Parameters.NameOf(parameter), value);
    }

    public void Set(string parameter, float value) => Set(Parameters.Find(parameter), value);

    /// <summary>Without a position it plays flat.</summary>
    public void SetPosition(Vector3 position, Vector3? forward = null)
    {
        if (_playing == null)
            return;
        _world.Mixer.Place(_playing, position);
        _world.Note(this, AudioMoment.Position, place: position);
    }

    public override string ToString() => Path;
}
