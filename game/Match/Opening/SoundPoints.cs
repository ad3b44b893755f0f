namespace Korvanth.Vashmere.Match;

/// <summary>A sound of the intro. It is played at this object's position.</summary>
public abstract class SoundPointBase : Component
{
    [Field]
    protected string _sound = "";

    /// <summary>The time from the beginning of the intro in seconds.</summary>
    [Field]
    protected float playTime;

    /// <param name="offset">The length of the skipped part, in seconds. Sounds in it are not played.</param>
    public abstract void Schedule(float offset);

    protected AudioInstance Create()
    {
        var sound = Audio.Create(_sound);
        sound.SetPosition(Transform.Position);
        return sound;
    }
}

public sealed class OneShotSoundPoint : SoundPointBase
{
    public override void Schedule(float offset)
    {
        playTime -= offset;
        if (playTime >= 0)
            After(playTime, Play);
    }

    private void Play()
    {
        var sound = Create();
        sound.Start();
        sound.Release();
    }
}

/// <summary>A sound that plays until it is stopped, such as a burst of fire.</summary>
public sealed class LoopSoundPoint : SoundPointBase
{
    /// <summary>In seconds.</summary>
    [Field]
    private float duration;

    /// <summary>The value of "stop_burst" that ends the sound.</summary>
    [Field]
    private float stopParameterValue = 1;

    private Routine? _playing;

    public override void Schedule(float offset)
    {
        playTime -= offset;
        if (playTime >= 0 && _playing is not { IsRunning: true })
            _playing = StartRoutine(Play());
    }

    private IEnumerator Play()
    {
        yield return new WaitSeconds(playTime);
        var sound = Create();
        sound.Set(SoundParameters.Enemy, 1);
        sound.Set(SoundParameters.Obstruction, 0);
        sound.Set(SoundParameters.Room, 0);
        sound.Start();
        yield return new WaitSeconds(duration);
        sound.Set(SoundParameters.StopBurst, stopParameterValue);
        sound.Release();
    }
}
