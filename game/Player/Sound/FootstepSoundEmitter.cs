/*
 * Turns a step, jump or landing into a one-shot sound instance. The plain methods go through Play
 * and set no position, while the At methods go through PlayAt, which adds the place, an enemy flag
 * and an obstruction factor. Both paths end in Start, so that all parameters are set before the
 * sound begins.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Plays footsteps: without direction for the player, at the feet for everybody else.</summary>
internal sealed class FootstepSoundEmitter(FootstepSoundEvents events)
{
    private readonly AudioEvent _footstep = Audio.GetEvent(events.FootstepEvent);
    private readonly AudioEvent _jump = Audio.GetEvent(events.JumpEvent);
    private readonly AudioEvent _land = Audio.GetEvent(events.LandEvent);

    public void PlayFootstep(int surface) => Play(_footstep, surface);

    public void PlayJump() => Play(_jump, null);

    public void PlayLand(int surface) => Play(_land, surface);

    public void PlayFootstepAt(Vector3 place, int surface, bool isEnemy) => PlayAt(_footstep, place, surface, isEnemy);

    public void PlayJumpAt(Vector3 place, bool isEnemy) => PlayAt(_jump, place, null, isEnemy);

    public void PlayLandAt(Vector3 place, int surface, bool isEnemy) => PlayAt(_land, place, surface, isEnemy);

    private void Play(AudioEvent what, int? surface) => Start(what.Create(), surface);

    private void PlayAt(AudioEvent what, Vector3 place, int? surface, bool isEnemy)
    {
        var sound = what.Create();
        sound.SetPosition(place);
        sound.Set(SoundParameters.Enemy, isEnemy ? 1 : 0);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(place));
        Start(sound, surface);
    }

    private void Start(AudioInstance sound, int? surface)
    {
        // Jumps pass null and leave the surface parameter unset, whereas a surface code of 0 is
        // still sent.
        if (surface is { } group)
            sound.Set(SoundParameters.SurfaceType, group);
        sound.Start();
        sound.Release();
    }
}
