/*
 * Looks up both events and their parameter indices once, in the constructor, so that playing a
 * sound only creates an instance, fills it in and starts it. Both sounds end in the same private
 * step, which adds position and obstruction. No instance is kept between calls.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>What is heard of a weapon that lies about: how it hits the ground, and how it is taken.</summary>
internal sealed class DropSounds
{
    private readonly AudioEvent _collision;
    private readonly AudioEvent _take;
    private readonly int _surface;
    private readonly int _velocity;
    /// <summary>
    /// An index is looked up in one event, so each event has its own for obstruction.
    /// </summary>
    private readonly int _collisionObstruction;
    private readonly int _takeObstruction;

    public DropSounds(WeaponDropParameters parameters)
    {
        _collision = Audio.GetEvent(parameters.DropCollisionEvent);
        _surface = AudioEventHelper.GetParameterIndex(_collision, "surface_type");
        _velocity = AudioEventHelper.GetParameterIndex(_collision, "velocity");
        _collisionObstruction = AudioEventHelper.GetParameterIndex(_collision, "obstruction");
        _take = Audio.GetEvent(parameters.TakeEvent);
        _takeObstruction = AudioEventHelper.GetParameterIndex(_take, "obstruction");
    }

    /// <param name="strength">0 to 1.</param>
    public void PlayCollision(Vector3 position, SurfaceType surface, float strength)
    {
        var sound = _collision.Create();
        sound.Set(_surface, SurfaceSoundGroup.ToSoundGroup(surface));
        sound.Set(_velocity, strength);
        Play(sound, position, _collisionObstruction);
    }

    public void PlayTake(Vector3 position) => Play(_take.Create(), position, _takeObstruction);

    private static void Play(AudioInstance sound, Vector3 position, int obstruction)
    {
        sound.SetPosition(position);
        // Measured once, before the start; nothing here updates it while the sound plays.
        sound.Set(obstruction, GameplayUtils.GetVisibilityFactor(position));
        sound.Start();
        // Given up right after the start, because nobody keeps the instance to release it later.
        sound.Release();
    }
}
