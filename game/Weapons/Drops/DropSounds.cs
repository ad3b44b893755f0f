/*
 * Plays one-shot sounds from two audio events that are looked up once, at construction. Each call
 * creates a new instance, sets the parameters its event needs and passes it to Play, which places,
 * starts and releases it.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Plays the sounds of a dropped weapon: hitting the ground and being picked up.</summary>
internal sealed class DropSounds(WeaponDropParameters parameters)
{
    private readonly AudioEvent _collision = Audio.GetEvent(parameters.DropCollisionEvent);
    private readonly AudioEvent _take = Audio.GetEvent(parameters.TakeEvent);

    /// <param name="strength">From 0 to 1.</param>
    public void PlayCollision(Vector3 position, SurfaceType surface, float strength)
    {
        var sound = _collision.Create();
        sound.Set(SoundParameters.SurfaceType, SurfaceSoundGroup.ToSoundGroup(surface));
        sound.Set(SoundParameters.Velocity, strength);
        Play(sound, position);
    }

    public void PlayTake(Vector3 position) => Play(_take.Create(), position);

    /// <summary>
    /// Position and obstruction are set before Start, so that the sound doesn't begin without them.
    /// The instance must not be used afterwards.
    /// </summary>
    private static void Play(AudioInstance sound, Vector3 position)
    {
        sound.SetPosition(position);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(position));
        sound.Start();
        sound.Release();
    }
}
