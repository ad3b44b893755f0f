/*
 * Turns the movement, turn and hit callbacks of one player into sound events, without position for
 * the first-person view and mostly at a place in the world otherwise. Setup must run first,
 * because it builds the emitters that the callbacks use. Tick samples the ground at intervals and
 * stores the surface code that steps and landings read later. Movement sounds pass through
 * IsAudible, which combines the player's own recent shots with what the watched player can hear,
 * while received hits and deaths have their own rules and distances.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Plays a player's sounds: footsteps, jumps, landings, gear on fast turns, hits and death. Sounds that the watched player cannot hear are
/// not played.
/// </summary>
public sealed class PlayerSoundController : Controller, IFootstepListener, IMovementListener, IPlayerHitHandler
{
    /// <summary>The time between two checks of the ground's surface, in seconds.</summary>
    [Field]
    private float _surfaceTypeFpsTrackInterval = 0.1f;

    /// <summary>The same for other players.</summary>
    [Field]
    private float _surfaceTypeTpsTrackInterval = 0.25f;

    /// <summary>How far below the feet the ground is searched, in metres.</summary>
    [Field]
    private float _surfaceTypeRaycastDistance = 2;

    [Field]
    private PlayerSoundParameters _soundParameters = new();

    /// <summary>Players who turn faster than this are heard.</summary>
    [Field]
    private float rotationSoundTriggerSpeed = 3;

    [Field]
    private SoundOptimization _optimization = new();

    /// <summary>
    /// Setup fills both tables from the weapon manager. An entry here takes precedence over the
    /// knife and bullet emitters.
    /// </summary>
    private readonly Dictionary<WeaponId, WeaponHitSoundEmitter> _fpsWeaponHits = [];
    private readonly Dictionary<WeaponId, WeaponHitSoundEmitter> _tpsWeaponHits = [];
    private FootstepSoundEmitter _fpsCtFootsteps = null!;
    private FootstepSoundEmitter _fpsTrFootsteps = null!;
    private FootstepSoundEmitter _tpsFootsteps = null!;
    private HitSoundEmitter _fpsBulletHits = null!;
    private HitSoundEmitter _tpsBulletHits = null!;
    private HitSoundEmitter _fpsKnifeHits = null!;
    private HitSoundEmitter _tpsKnifeHits = null!;
    private AudioEvent _rotate = null!;
    private AudioEvent _stopRotate = null!;
    private AudioEvent _death = null!;
    private WeaponryController _weaponry = null!;
    private PlayerReverberationListener _reverberation = null!;
    private AmbientSoundTrigger _ambientTrigger = null!;
    /// <summary>
    /// The surface found by the last ray that hit something. Steps and landings read it instead of
    /// casting their own ray, so it can be slightly older than the sound.
    /// </summary>
    private int _surfaceCode;
    private float _lastSurfaceCheckTime;
    private bool _isRotating;

    public override void Setup()
    {
        base.Setup();
        // Must come before the emitters are built: they look up their events on construction and
        // would miss a later change to the parameters.
        GetComponent<ISoundParametersModifier>()?.ModifySoundParameters(ref _soundParameters);
        _fpsCtFootsteps = new(_soundParameters.fpsCtFootstepSound);
        _fpsTrFootsteps = new(_soundParameters.fpsTrFootstepSound);
        _tpsFootsteps = new(_soundParameters.tpsFootstepSound);
        _fpsBulletHits = new(_soundParameters.fpsBulletHitSound);
        _tpsBulletHits = new(_soundParameters.tpsBulletHitSound);
        _fpsKnifeHits = new(_soundParameters.fpsKnifeHitSound);
        _tpsKnifeHits = new(_soundParameters.tpsKnifeHitSound);
        _rotate = Audio.GetEvent(_soundParameters.rotationSound.RotateEvent);
        _stopRotate = Audio.GetEvent(_soundParameters.rotationSound.StopRotateEvent);
        _death = Audio.GetEvent(_soundParameters.tpsDeathSound);
        _weaponry = this.GetRequireComponent<WeaponryController>();
        foreach (var (weapon, sounds) in WeaponManager.Instance.GetHitSoundTable())
        {
            // The distance matters only in HitsAround. OwnHits picks a first-person emitter
            // without looking at it.
            _fpsWeaponHits[weapon] = new(sounds.FpsHitSound, sounds.TpsHitSoundDistance);
            _tpsWeaponHits[weapon] = new(sounds.TpsHitSound, sounds.TpsHitSoundDistance);
        }
        _reverberation = AddComponent<PlayerReverberationListener>();
        _ambientTrigger = AmbientSoundTrigger.Create(this.GetRequireComponent<CharacterCapsule>());
        // Stays off until OnViewModeChanged reports the first-person view, and goes off again in
        // any other view.
        _ambientTrigger.SceneObject.SetActive(false);
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        _ambientTrigger.SceneObject.SetActive(viewMode == ViewMode.FPS);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        _reverberation.listenerValue = 0;
    }

    /// <summary>The amount of reverberation in the player's sounds.</summary>
    public float Room => _reverberation.Room;

    /// <summary>Whether the player has just fired a gun without a silencer.</summary>
    public bool IsShootingLoud =>
        _weaponry.CurrentWeapon.IfAlive() is { SoundController: GunSoundController { IsSilent: false } gun }
        && Time.Now - gun.LastShotTime < _optimization.LoudShoot.Time;

    /// <summary>Whether a sound can be heard at this player's position.</summary>
    public bool CanHear(Vector3 point)
    {
        var here = CachedTransform.Position;
        // A loud shot by this player shortens their hearing for a moment. With the default values,
        // a sound 6 m away is lost for 0.1 seconds after the shot because 6 is beyond 5, while one
        // at 4 m is still heard. Otherwise the limit is 30 m, and a sound at exactly the limit is
        // not heard.
        if (IsShootingLoud && SoundDistance.IsBeyond(point, here, _optimization.LoudShoot.Distance))
            return false;
        return SoundDistance.IsWithin(point, here, _optimization.EventHeardDistance);
    }

    /// <summary>
    /// Players hear themselves without any distance or shot test. Their own shots silence their
    /// steps through IsAudible instead.
    /// </summary>
    public bool CanHear(PlayerSoundController other) => other == this || CanHear(other.CachedTransform.Position);

    /// <summary>Whether the player whom the camera shows can hear this one. A camera without a player hears everything.</summary>
    public bool IsHeardByListener =>
        PlayerMainCamera.HasInstance
        && (
            PlayerMainCamera.Instance.Player.IfAlive() is not { } listener || listener.GetController<PlayerSoundController>().CanHear(this)
        );

    /// <summary>Whether quiet sounds can be heard. The player's own shots cover them.</summary>
    public bool IsAudible => !IsShootingLoud && IsHeardByListener;

    public void OnFootstep() => PlayFootstep();

    public void OnOffsetFootstep() => PlayFootstep();

    private void PlayFootstep()
    {
        if (!IsAudible)
            return;
        if (IsFps)
            OwnFootsteps.PlayFootstep(_surfaceCode);
        else
            _tpsFootsteps.PlayFootstepAt(CachedTransform.Position, _surfaceCode, IsEnemy);
    }

    public void OnJumped()
    {
        if (!IsAudible)
            return;
        if (IsFps)
            OwnFootsteps.PlayJump();
        else
            _tpsFootsteps.PlayJumpAt(CachedTransform.Position, IsEnemy);
    }

    public void OnLanded(float value)
    {
        if (!IsAudible)
            return;
        if (IsFps)
            OwnFootsteps.PlayLand(_surfaceCode);
        else
            _tpsFootsteps.PlayLandAt(CachedTransform.Position, _surfaceCode, IsEnemy);
    }

    public void OnTurnSpeed(float speed)
    {
        if (!IsFps || !IsAudible)
            return;
        // The sign of the speed is the direction, so both directions count. With the default
        // threshold of 3, the speeds 2, 4, 5, 1 play the turning sound once at 4, and the stopping
        // sound at 1 if the player holds a gun.
        var isFast = Math.Abs(speed) > rotationSoundTriggerSpeed;
        if (isFast && !_isRotating)
            PlayFlat(_rotate);
        else if (!isFast && _isRotating && _weaponry.CurrentWeapon.IfAlive() is { } weapon && weapon.GetWeaponType() == WeaponType.Gun)
            PlayFlat(_stopRotate);
        // Set last, because both tests above compare with the previous call. Calls that return
        // early leave it alone, so a turn that began before a shot is still known after it.
        _isRotating = isFast;
    }

    public void OnMovementReady() { }

    public void OnCrouched() { }

    public void OnStoodUp() { }

    private FootstepSoundEmitter OwnFootsteps => Team == Team.Ct ? _fpsCtFootsteps : _fpsTrFootsteps;

    /// <summary>
    /// Relative to the team of the local client, even while the camera follows somebody else.
    /// </summary>
    private bool IsEnemy => PhotonNetwork.player.GetTeam() != Team;

    private static void PlayFlat(AudioEvent what)
    {
        var sound = what.Create();
        sound.Start();
        sound.Release();
    }

    public void OnHitReceived(HitEvent hit)
    {
        // The knife test, HitsAround and PlayDeathSound all use the camera, so nothing is played
        // without one. IsAudible is not asked here: a loud shot does not cover a hit.
        if (!PlayerMainCamera.HasInstance)
            return;
        var (weapon, hasHelmet) = (hit.Weapon.Id, Player.HasHelmet());
        // A knife hit also has the first-person sound for the attacker.
        if (IsFps || weapon.IsKnife() && PlayerMainCamera.Instance.IsWatching(hit.Shooter.actorID))
            OwnHits(weapon)?.PlayHit(hit.Headshot, hasHelmet, hit.Damage);
        else
            HitsAround(weapon, hit.HitData.GetFirst().point)?.PlayHitAt(hit.HitData.GetFirst().point, hit.Headshot, hasHelmet);
        // The victim must already count as dead when this callback runs. A deadly hit on the body
        // can play both the hit and the death sound.
        if (hit.Victim.IsDead())
            PlayDeathSound(hit);
    }

    /// <summary>
    /// The weapon's own entry wins, then the kind of weapon decides. For anything else the result
    /// is null, and the caller plays nothing.
    /// </summary>
    private HitSoundEmitter? OwnHits(WeaponId weapon) =>
        _fpsWeaponHits.TryGetValue(weapon, out var special) ? special
        : weapon.IsKnife() ? _fpsKnifeHits
        : weapon.IsGun() ? _fpsBulletHits
        : null;

    /// <summary>Returns null if the hit is too far away to be heard.</summary>
    private HitSoundEmitter? HitsAround(WeaponId weapon, Vector3 point)
    {
        var (ear, here) = (PlayerMainCamera.Instance, CachedTransform.Position);
        // A weapon in the table never falls back to the general sounds: beyond its distance the
        // result is null. This range and the knife's are measured to the player, the bullet's to
        // the point of the hit.
        if (_tpsWeaponHits.TryGetValue(weapon, out var special))
            return Vector3.Distance(here, ear.CachedTransform.Position) <= special.HeardDistance ? special : null;
        if (weapon.IsKnife())
            return ear.IsWithin(here, _optimization.KnifeBodyImpactHeardDistance) ? _tpsKnifeHits : null;
        return weapon.IsGun() && ear.IsWithin(point, _optimization.BulletBodyImpactHeardDistance) ? _tpsBulletHits : null;
    }

    private void PlayDeathSound(HitEvent hit)
    {
        // The range is measured to the player's position, although the sound is then placed at the
        // point of the hit.
        if (hit.Headshot || !PlayerMainCamera.Instance.IsWithin(CachedTransform.Position, _optimization.DeathSoundHeardDistance))
            return;
        var (sound, place) = (_death.Create(), hit.HitData.GetFirst().point);
        sound.SetPosition(place);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(place));
        sound.Start();
        sound.Release();
    }

    /// <summary>
    /// Plays without a position and without a test of distance or audibility. The event is looked
    /// up on each call, not kept from Setup.
    /// </summary>
    public void OnHitDealt()
    {
        if (_soundParameters.hitMarkerSound != "")
            PlayFlat(Audio.GetEvent(_soundParameters.hitMarkerSound));
    }

    public override void Tick()
    {
        if (!IsInstantiated || !PlayerMainCamera.HasInstance)
            return;
        var (interval, place) = (IsFps ? _surfaceTypeFpsTrackInterval : _surfaceTypeTpsTrackInterval, CachedTransform.Position);
        if (Time.Now - _lastSurfaceCheckTime < interval)
            return;
        // Returns before the time is stored, so a player who comes into range is checked on the
        // next Tick and does not wait for another interval.
        if (!IsFps && !PlayerMainCamera.Instance.IsWithin(place, _optimization.EventHeardDistance))
            return;
        _lastSurfaceCheckTime = Time.Now;
        var up = CachedTransform.Up;
        // The ray starts one unit above the player's position, so ground level with the feet is
        // not missed. With the default length of 2 it ends one unit below that position. If it
        // hits nothing, the last surface stays in use.
        if (Physics.RayCast(place + up, -up, out var ground, _surfaceTypeRaycastDistance, Layers.BulletLayerMask))
            _surfaceCode = SurfaceSoundGroup.ToSoundGroup(SurfaceTypes.Parse(ground.Collider.SceneObject.Tag));
    }
}
