/*
 * Plays a player's steps, jumps, landings and fast turns, each only if IsHeardByListener allows
 * it. Tick casts a ray at the ground now and then and keeps the surface in _surfaceCode, which
 * steps and landings read later without a ray of their own. In first person, steps, jumps and
 * landings come from the emitter of his team; otherwise they are placed at his position. Setup
 * creates the emitters, so it has to run before the callbacks that play them.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>Lets a player be heard: his steps on whatever he walks on, jumps and landings, and his gear when he turns fast.</summary>
public sealed class PlayerSoundController : Controller, IFootstepListener, IMovementListener
{
    /// <summary>Seconds between two looks at the ground.</summary>
    [Field]
    private float _surfaceTypeFpsTrackInterval = 0.1f;

    /// <summary>
    /// Replaces the interval above outside first person: at the defaults 4 looks a second instead
    /// of 10.
    /// </summary>
    [Field]
    private float _surfaceTypeTpsTrackInterval = 0.25f;

    /// <summary>
    /// Counted from one length of Up above the player's position, so 2 reaches about 1 below it.
    /// </summary>
    [Field]
    private float _surfaceTypeRaycastDistance = 2;

    [Field]
    private PlayerSoundParameters _soundParameters = new();

    [Field]
    private float rotationSoundTriggerSpeed = 3;

    [Field]
    private SoundOptimization _optimization = new();

    private FootstepSoundEmitter _fpsCtFootsteps = null!;
    private FootstepSoundEmitter _fpsTrFootsteps = null!;
    private FootstepSoundEmitter _tpsFootsteps = null!;
    private AudioEvent _rotate = null!;
    /// <summary>
    /// Keeps its last value while the ray finds no ground, so a landing after a high jump can still
    /// use the surface he left.
    /// </summary>
    private int _surfaceCode;
    private float _lastSurfaceCheckTime;
    private bool _isRotating;

    public override void Setup()
    {
        base.Setup();
        _fpsCtFootsteps = new(_soundParameters.fpsCtFootstepSound);
        _fpsTrFootsteps = new(_soundParameters.fpsTrFootstepSound);
        _tpsFootsteps = new(_soundParameters.tpsFootstepSound);
        _rotate = Audio.GetEvent(_soundParameters.rotationSound.RotateEvent);
    }

    // ---- who hears him ----

    /// <summary>As somebody who stands where this player does.</summary>
    public bool CanHear(Vector3 point) => SoundDistance.IsWithin(point, CachedTransform.Position, _optimization.EventHeardDistance);

    public bool CanHear(PlayerSoundController other) => other == this || CanHear(other.CachedTransform.Position);

    /// <summary>By the player through whose eyes one looks; a camera without a player hears everything.</summary>
    public bool IsHeardByListener()
    {
        // Without a camera there is nobody to hear, so nothing is played.
        if (!PlayerMainCamera.HasInstance)
            return false;
        var listener = PlayerMainCamera.Instance.Player;
        return listener == null || listener.GetController<PlayerSoundController>().CanHear(this);
    }

    // ---- what he does ----

    public void OnFootstep() => PlayFootstep();

    public void OnOffsetFootstep() => PlayFootstep();

    private void PlayFootstep()
    {
        if (!IsHeardByListener())
            return;
        if (IsFps)
            OwnFootsteps.PlayFootstep(_surfaceCode);
        else
            _tpsFootsteps.PlayFootstepAt(CachedTransform.Position, _surfaceCode, IsEnemy);
    }

    public void OnJumped()
    {
        if (!IsHeardByListener())
            return;
        if (IsFps)
            OwnFootsteps.PlayJump();
        else
            _tpsFootsteps.PlayJumpAt(CachedTransform.Position, IsEnemy);
    }

    public void OnLanded(float value)
    {
        if (!IsHeardByListener())
            return;
        if (IsFps)
            OwnFootsteps.PlayLand(_surfaceCode);
        else
            _tpsFootsteps.PlayLandAt(CachedTransform.Position, _surfaceCode, IsEnemy);
    }

    public void OnTurnSpeed(float speed)
    {
        if (!IsFps || !IsHeardByListener())
            return;
        // Only the change from slow to fast plays the sound. With a limit of 3, speeds of 2, 4,
        // -5, 1 and 4 play it twice, at each 4.
        var isFast = Math.Abs(speed) > rotationSoundTriggerSpeed;
        if (isFast && !_isRotating)
        {
            var sound = _rotate.Create();
            sound.Start();
            sound.Release();
        }
        _isRotating = isFast;
    }

    public void OnMovementReady() { }

    public void OnCrouched() { }

    public void OnStoodUp() { }

    /// <summary>
    /// Any team but Ct gets the terrorists' set.
    /// </summary>
    private FootstepSoundEmitter OwnFootsteps => Team == Team.Ct ? _fpsCtFootsteps : _fpsTrFootsteps;

    private bool IsEnemy => PhotonNetwork.player.GetTeam() != Team;

    // ---- what he walks on ----

    public override void Tick()
    {
        if (!IsInstantiated || !PlayerMainCamera.HasInstance)
            return;
        var (interval, place) = (IsFps ? _surfaceTypeFpsTrackInterval : _surfaceTypeTpsTrackInterval, CachedTransform.Position);
        if (Time.Now - _lastSurfaceCheckTime < interval)
            return;
        // A player out of range returns before the time is stored, so the ground is looked at in
        // the first frame in which he is near again.
        if (!IsFps && !PlayerMainCamera.Instance.IsWithin(place, _optimization.EventHeardDistance))
            return;
        _lastSurfaceCheckTime = Time.Now;
        var up = CachedTransform.Up;
        if (Physics.RayCast(place + up, -up, out var ground, _surfaceTypeRaycastDistance, Layers.BulletLayerMask))
            _surfaceCode = SurfaceSoundGroup.ToSoundGroup(SurfaceTypes.Parse(ground.Collider.SceneObject.Tag));
    }
}
