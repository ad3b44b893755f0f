namespace Korvanth.Vashmere.Weapons;

/// <summary>Plays a sound once at a position. It can be stopped when the round ends.</summary>
internal sealed class OneShotSoundPlayer(string path)
{
    private readonly AudioEvent _event = Audio.GetEvent(path);
    private AudioInstance? _sound;

    public void Play(Vector3 position)
    {
        if (_sound != null)
            return;
        _sound = _event.Create();
        _sound.SetPosition(position);
        _sound.Start();
    }

    public void Stop()
    {
        _sound?.StopNow();
        _sound?.Release();
        _sound = null;
    }
}
