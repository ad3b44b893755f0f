namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Plays the music of the flags. There is only one at a time. The last caller in a frame sets its position.</summary>
public sealed class FlagMusicPlayer
{
    private const string FlagStateName = "flag state";
    private const string MusicOffName = "flag music off";

    private readonly AudioEvent _description;
    private readonly int _flagState;
    private readonly int _musicOff;
    private AudioInstance? _playing;
    private bool _isFinished;

    public FlagMusicPlayer(string eventPath)
    {
        _description = Audio.GetEvent(eventPath);
        _flagState = AudioEventHelper.GetParameterIndex(_description, FlagStateName);
        _musicOff = AudioEventHelper.GetParameterIndex(_description, MusicOffName);
    }

    /// <summary>Plays the music at a flag that the player can take.</summary>
    public void PlayForFlag(Vector3 position) => Refresh(position, 0);

    /// <summary>Plays the music at a teammate who carries the flag.</summary>
    public void PlayForCarrier(Vector3 position) => Refresh(position, 1);

    private void Refresh(Vector3 position, float flagState)
    {
        if (_isFinished)
            return;
        var isNew = _playing == null;
        _playing ??= _description.Create();
        _playing.SetPosition(position);
        _playing.Set(_flagState, flagState);
        if (isNew)
            _playing.Start();
    }

    /// <summary>Fades out the music. It starts again with the next flag.</summary>
    public void Pause()
    {
        _playing?.Set(_musicOff, 1);
        _playing?.Release();
        _playing = null;
    }

    public void Finish()
    {
        Pause();
        _isFinished = true;
    }
}
