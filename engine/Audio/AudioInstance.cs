using Korvanth.Engine.Sounds;

namespace Korvanth.Engine;

/// <summary>A playing or stopped sound. After its end, or after its bank was unloaded, all calls are ignored.</summary>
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

    /// <summary>Released, but still looping.</summary>
    internal bool IsOrphan => _isReleased && !_isEnded && IsPlaying && Loaded!.IsEndless;

    public bool IsPlaying => _playing != null && _starts > 0 && !_playing.IsOver(_starts);

    /// <summary>Starts or restarts the sound.</summary>
    public void Start()
    {
        if (_playing == null || _world.IsHushed && !Loaded!.IsEndless)
            return;
        var wasPlaying = IsPlaying;
        _isEnded = false;
        _world.Mixer.Start(_playing, ++_starts);
        if (!wasPlaying)
            _world.Began(this);
        // Without a sound card, the end follows from the lengths of the variants. Those of loops don't matter.
        if (_world.Mixer.IsSilent)
            TakeMaker.Want(Loaded!.Layers.Where(static l => !l.Loops).Select(static l => l.Set));
        _world.Note(this, AudioMoment.Start);
    }

    /// <summary>Stops the sound without fading.</summary>
    public void StopNow()
    {
        if (!IsPlaying)
            return;
        _isEnded = true;
        _world.Mixer.Stop(_playing!);
        _world.Note(this, AudioMoment.Stop);
    }

    /// <summary>The sound plays until its own end. It still accepts parameters and <see cref="StopNow"/>.</summary>
    public void Release()
    {
        if (_isReleased || _playing == null)
            return;
        _isReleased = true;
        _world.Note(this, AudioMoment.Release);
    }

    /// <param name="parameter">The result of <see cref="AudioEvent.GetParameter"/>. Other values are ignored.</param>
    public void Set(int parameter, float value)
    {
        if (Loaded == null || !Loaded.Has(parameter))
            return;
        _isEnded |= parameter == Loaded.EndsBy && value == Loaded.EndsAt;
        _world.Mixer.Set(_playing!, parameter, value);
        _world.Note(this, AudioMoment.Parameter, Parameters.NameOf(parameter), value);
    }

    public void Set(string parameter, float value) => Set(Parameters.Find(parameter), value);

    /// <summary>Without a position, the sound has no direction.</summary>
    public void SetPosition(Vector3 position, Vector3? forward = null)
    {
        if (_playing == null)
            return;
        _world.Mixer.Place(_playing, position);
        _world.Note(this, AudioMoment.Position, place: position);
    }

    public override string ToString() => Path;
}
