using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Plays the sounds of a thrown grenade.</summary>
internal sealed class DroppedGrenadeSounds(GrenadeSoundParameters parameters)
{
    private readonly AudioEvent _explosion = Audio.GetEvent(parameters.ExplosionSoundEvent);
    private readonly AudioEvent _earRinging = Audio.GetEvent(parameters.EarRingingSoundEvent);
    private readonly AudioEvent _fpsBounce = Audio.GetEvent(parameters.FpsDropSoundEvent);
    private readonly AudioEvent _tpsBounce = Audio.GetEvent(parameters.TpsDropSoundEvent);
    private AudioInstance? _explosionSound;
    private AudioInstance? _ringing;
    private Vector3 _explosionPosition;

    /// <param name="softness">From 0 (a hard impact) to 1 (a soft one).</param>
    /// <param name="thrower">The number of the player who threw it.</param>
    public void PlayBounce(Vector3 position, SurfaceType surface, float softness, int thrower)
    {
        var sound = (PlayerMainCamera.Instance.IsWatching(thrower) ? _fpsBounce : _tpsBounce).Create();
        sound.Set(SoundParameters.SurfaceType, SurfaceSoundGroup.ToSoundGroup(surface));
        sound.Set(SoundParameters.Velocity, softness);
        Play(sound, position);
    }

    /// <param name="distance">The distance from the listener in metres.</param>
    public void PlayExplosion(Vector3 position, float distance)
    {
        _explosionPosition = position;
        _explosionSound = _explosion.Create();
        _explosionSound.Set("Distance_enemy", distance);
        Play(_explosionSound, position);
    }

    /// <summary>Plays the ringing in the ears of a player who is near the explosion and not behind a wall.</summary>
    public void PlayEarRinging(Vector3 position, Vector3 ear)
    {
        var (distance, reach) = (Vector3.Distance(position, ear), parameters.EarRingingDistance);
        if (parameters.EarRingingType == EarRingingType.None || distance >= reach)
            return;
        if (Physics.LineCast(position, ear, out _, Layers.BulletLayerMask))
            return;
        var longest = parameters.EarRingingType == EarRingingType.DurableEarRinging ? 1 : 0.5f;
        _ringing = _earRinging.Create();
        _ringing.Set("duration", longest * parameters.EarRingingDurationCurve.Evaluate(distance / reach));
        _ringing.Start();
        _ringing.Release();
    }

    private static void Play(AudioInstance sound, Vector3 position)
    {
        sound.SetPosition(position);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(position));
        sound.Start();
        sound.Release();
    }

    public void StopExplosion()
    {
        _explosionSound?.StopNow();
        _ringing?.StopNow();
    }

    /// <summary>Updates the obstruction by walls while the listener moves.</summary>
    public IEnumerator TrackObstruction()
    {
        while (true)
        {
            _explosionSound?.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(_explosionPosition));
            yield return new WaitSeconds(0.1f);
        }
    }
}
