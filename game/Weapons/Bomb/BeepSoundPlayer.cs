/*
 * Keeps at most one sound instance, which the first Play after construction or Stop creates and
 * starts; later calls only change its element parameter.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>Plays the bomb's beeps. They are one continuous sound with a parameter for the interval.</summary>
internal sealed class BeepSoundPlayer(string path)
{
    private readonly AudioEvent _event = Audio.GetEvent(path);
    private AudioInstance? _sound;
    private int _element;

    public void Play(int element, Vector3 position)
    {
        // Position and obstruction are set only here, so a later call with another position does
        // not move the sound.
        if (_sound == null)
        {
            _sound = _event.Create();
            _sound.SetPosition(position);
            _sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(position));
            _sound.Set(BombSoundParameters.ElementParameterName, 0);
            _sound.Start();
        }
        // Matches the 0 set at creation, so Play(0) writes nothing more.
        if (element == _element)
            return;
        _element = element;
        _sound.Set(BombSoundParameters.ElementParameterName, element);
    }

    public void Stop()
    {
        _sound?.StopNow();
        _sound?.Release();
        (_sound, _element) = (null, 0);
    }
}
