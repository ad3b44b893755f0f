/*
 * Runs a gun through its states, from taking out to firing and reloading, by joining helpers for
 * handling, sight, barrel, reload and recoil. Setup creates most helpers and Assign prepares the
 * gun for an owner, so both must precede use. On the owner's client, Tick turns input into shots
 * and queues them in _pendingShots, which CreateSnapshot drains. On other clients, ApplySnapshot
 * copies the state and Show replays the queued events. Both paths share TimeFired, the shooting
 * sound and the camera recoil.
 */
using Korvanth.Common.States;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// A gun in a player's hands. On the player's own client it follows their input and decides what it hits. On other clients it shows what
/// the snapshots say. Times are on the clock of the player who holds it.
/// </summary>
[Needs(typeof(GunSoundController))]
public sealed class GunController : WeaponController, ISightedGun
{
    /// <summary>For this many seconds an animation is requested again, in case the animator missed it.</summary>
    internal const float MoveWindow = 0.5f;

    /// <summary>The tolerance for rounding errors in times, in seconds.</summary>
    private const float Rounding = 0.001f;

    /// <summary>One in this many inspections of the weapon is a longer one.</summary>
    private const int BonusLooks = 50;

    private readonly GunSnapshot _snapshot = new();
    private readonly Action _show;
    private readonly Action _flash;
    /// <summary>
    /// Shots and stops since the last snapshot, in the order in which they happened.
    /// </summary>
    private readonly List<SyncShotData> _pendingShots = [];
    private readonly ShotReplay _replay = new();
    private readonly AccuracyData _accuracy = new();
    /// <summary>
    /// The latest snapshot received. Show reads it when it runs, so a delayed call shows the newest
    /// one.
    /// </summary>
    private GunSnapshot _shown = null!;
    private GunHandling _handling = null!;
    private GunSight _sight = null!;
    private GunBarrel _barrel = null!;
    private GunReload _reload = null!;
    /// <summary>
    /// Null until Assign creates it for an owner. Code that fires or shows shots relies on that.
    /// </summary>
    private GunRecoil? _recoil;
    private ShootingSound _shootingSound;
    /// <summary>
    /// The local time at which shots were last received from another player. KeepFiring uses it to
    /// notice that they have ceased.
    /// </summary>
    private float _lastSoundTime;
    private bool _isTriggerHeld;

    /// <summary>
    /// Both delegates are created once and reused for each delayed call. The flash goes through a
    /// lambda because _barrel does not exist until Setup.
    /// </summary>
    public GunController() => (_show, _flash) = (Show, () => _barrel.EmitMuzzleFlash());

    public new GunParameters Parameters => (GunParameters)base.Parameters;
    public GunSoundController Sound { get; private set; } = null!;
    public GunRounds Rounds { get; private set; } = null!;
    public StateSimple<GunState> State { get; } = new(GunState.Ready);
    public StateSimple<AimState> Aim => _sight.Aim;
    public SightNearing Nearing => _sight.Nearing;

    /// <summary>The time between two shots, in seconds.</summary>
    public float ShotInterval => GameplayConstants.SecondsPerMinute / Parameters.FireRate;
    /// <summary>
    /// Can be slightly earlier than the frame that fired the shot, because continuous fire is dated
    /// to when it was due.
    /// </summary>
    public float TimeFired { get; private set; }

    /// <summary>Changes with every shot, including those of other players that are shown on this client.</summary>
    public int ShotCount { get; private set; } = -1;

    /// <summary>Whether it is too early for the next shot.</summary>
    public bool IsCycling => SecondsSinceShot < ShotInterval - Rounding;
    public float SecondsSinceShot => LocalTime - TimeFired;

    /// <summary>The progress along the recoil pattern. 1 is a whole magazine.</summary>
    public float RecoilProgress => _recoil?.Progress ?? 0;

    bool ISightedGun.HasCollimatorSight => Parameters.SightType == SightType.CollimatorSight;
    GunSightViewParameters ISightedGun.SightView => Parameters.GunSightViewParameters;
    /// <summary>
    /// Null means that no special sensitivity applies. Raising and lowering the sight already count
    /// as aiming here.
    /// </summary>
    float? ISightedGun.AimingSensitivity =>
        Parameters.SightType != SightType.Default && Aim.curState != AimState.NotAiming ? Parameters.ScopeAimSensitivityMult : null;

    public override WeaponType GetWeaponType() => WeaponType.Gun;

    /// <returns>The result, which is reused by the next call.</returns>
    public override AccuracyData CreateAccuracyData() => _accuracy;

    /// <summary>
    /// The base call comes first, because Parameters reads what the base class holds. The helpers
    /// receive this gun and some read it in their constructors.
    /// </summary>
    public override void Setup(WeaponSetup setup)
    {
        base.Setup(setup);
        Sound = this.GetRequireComponent<GunSoundController>();
        Rounds = new GunRounds(Parameters.Ammunition);
        _handling = new GunHandling(Parameters);
        _sight = new GunSight(this);
        _barrel = new GunBarrel(this);
        _reload = new GunReload(this);
    }

    /// <summary>
    /// Clears what the previous owner left behind, including unsent shots and replay state, so that
    /// none of it appears under the new owner.
    /// </summary>
    public override void Assign(int ownerId, InventoryId skinId)
    {
        base.Assign(ownerId, skinId);
        Rounds.Fill();
        _recoil = new GunRecoil(Parameters);
        _handling.Reset();
        _pendingShots.Clear();
        _replay.Clear();
        Aim.SetState(AimState.NotAiming, LocalTime);
        // Long enough ago that the first shot does not have to wait.
        TimeFired = -ShotInterval;
        ShotCount = 0;
        _shootingSound = ShootingSound.NotStated;
        _isTriggerHeld = false;
    }

    /// <summary>
    /// The sound is stopped first, so that a firing loop does not outlast the owner.
    /// </summary>
    public override void Release()
    {
        StopShooting();
        base.Release();
    }

    public override void TakeOut(float time)
    {
        base.TakeOut(time);
        _sight.ResetOnTake();
        Enter(GunState.TryToSwitch);
        _sight.Reset();
    }

    public override void PutAway()
    {
        base.PutAway();
        StopShooting();
    }

    public override void UpdateAnimation()
    {
        // The combined mesh is used only in third person, when the settings allow it and the
        // weapon is idle. This is checked on each call, so the separate meshes return as soon as
        // another animation starts.
        base.UpdateAnimation();
        if (IsTps && Parameters.CombineMeshInIdle && Mecanim.IsWeaponIdle(AnimationName))
            LodGroup.UseCombinedMesh();
        else
            LodGroup.UseSeparateMeshes();
    }

    private void Enter(GunState state) => State.SetState(state, LocalTime);

    /// <summary>
    /// The order matters. The state is updated before the trigger, so a gun that becomes ready can
    /// fire in the same tick. The trigger comes before the reload key, because entering PreReload
    /// would block the shot. The camera recoil comes last, so it includes a shot that was just
    /// fired.
    /// </summary>
    public override void Tick(WeaponControllerCmd input, float deltaTime, float time)
    {
        base.Tick(input, deltaTime, time);
        _handling.Update(Player!.Movement, Aim.curState, DeltaTime);
        UpdateState();
        _sight.Update(input.aim, isLocal: true);
        Mecanim.SetRecoil(AnimationController.EvaluateRecoilCurve(LocalTime));
        if (input.inspect)
            Inspect();
        HandleTrigger(input.fire);
        if (input.reload)
            HandleReload();
        UpdateCameraRecoil();
    }

    private void UpdateState()
    {
        // Measured before the switch, so it is the age of the state that the tick began with, even
        // if a case enters another one.
        var since = LocalTime - State.timeSwitched;
        switch (State.curState)
        {
            case GunState.TryToSwitch:
                Enter(GunState.Switching);
                break;
            case GunState.Switching when since > Parameters.TakeDuration:
                Enter(GunState.Ready);
                ReloadWhenEmpty();
                break;
            // Only reached while the gun is still being taken out. The request is repeated during
            // the first half second if the animator is not yet playing it.
            case GunState.Switching when since < MoveWindow && !Mecanim.IsTakingWeapon(AnimationName):
                Mecanim.TakeWeapon(AnimationWeaponId);
                break;
            // The wait is counted from the last shot and not from entering this state. If the last
            // shot was long ago, the reload begins on the next tick.
            case GunState.PreReload when SecondsSinceShot > Parameters.PreReloadTime:
                BeginReload();
                break;
            case GunState.Reloading when _reload.Update(since):
                Enter(GunState.Ready);
                break;
            case GunState.Ready:
                ReloadWhenEmpty();
                break;
        }
    }

    /// <summary>
    /// Fires at most one shot per call. The previous trigger state separates a new press from a
    /// held one, which decides both the rhythm of the shots and whether an empty gun clicks.
    /// </summary>
    private void HandleTrigger(bool isHeld)
    {
        var wasHeld = _isTriggerHeld;
        _isTriggerHeld = isHeld;
        if (!isHeld)
        {
            // Without a looping sound there is no burst to end, so a release needs no further
            // work.
            if (_shootingSound != ShootingSound.LoopShooting)
                return;
            // The player released the trigger during this frame.
            if (CanShoot())
                Shoot(isContinued: true);
            // Also queues a stop event, so that other clients end their loop.
            EndBurst();
            return;
        }
        if (CanShoot())
        {
            Shoot(isContinued: wasHeld);
            PlayShotSound();
            if (Rounds.Magazine <= 0)
                EndBurst();
        }
        else if (!wasHeld && State.curState == GunState.Ready && Rounds.Magazine <= 0)
            Sound.PlayEmpty();
    }

    /// <summary>
    /// Not a pure test, because it can end a reload. Time and ammunition are checked before that,
    /// so a reload is interrupted only when the shot will really follow.
    /// </summary>
    private bool CanShoot()
    {
        if (SecondsSinceShot < 0)
            throw new InvalidOperationException("Invalid time! TimeFired can't be more than LocalTime");
        if (IsCycling || Rounds.Magazine <= 0)
            return false;
        // Firing interrupts the reload, because the rounds that are already loaded can be used.
        if (Parameters.ReloadType == ReloadType.SingleRound && State.curState == GunState.Reloading)
            Enter(GunState.Ready);
        return State.curState == GunState.Ready;
    }

    /// <param name="isContinued">Whether the trigger was already held before.</param>
    private void Shoot(bool isContinued)
    {
        // Continuous fire keeps its rhythm even if a frame is late.
        var due = TimeFired + ShotInterval;
        // With an interval of 0.1 s, a last shot at 1.00 and a 0.016 s frame ending at 1.11, the
        // shot was due at 1.10, which is later than 1.093, so it is dated 1.10. At 1.20 the limit
        // is 1.183, so the rhythm restarts at 1.20. The minimum keeps the time out of the future
        // when the tolerance lets a shot through early.
        TimeFired = isContinued && due > LocalTime - DeltaTime - Rounding ? Math.Min(due, LocalTime) : LocalTime;
        ShotCount++;
        Rounds.Fire();
        // Index 1 selects the second muzzle. It is set before the bullets are cast, because the
        // flash, the tracer and the animation of this shot all use it.
        if (Parameters.MuzzleType == MuzzleType.Double)
            _barrel.BarrelIndex = Rounds.Magazine % 2;

        var (direction, rays) = AimShot();
        var shots = _barrel.CastBullets(direction, rays, _recoil!.TakeSnapshot());
        // Dated with TimeFired and not the frame time, so that other clients see the true rhythm.
        _pendingShots.Add(
            new SyncShotData
            {
                kind = SyncShotData.Fired,
                time = TimeFired,
                shots = shots,
            }
        );

        // The muzzle only follows the player's view when the hands are posed.
        RunWhenPosed(_flash);
        AnimationController.StartRecoil(LocalTime);
        // The shoot animation is left out while aiming through a collimator sight.
        if (!_sight.IsCollimatorAiming)
        {
            Mecanim.SetShootType(_barrel.BarrelIndex);
            Mecanim.TriggerShoot();
        }
        WeaponManager.Instance.RaiseShoot(this);
    }

    /// <summary>
    /// Returns the direction of the whole shot and one ray per bullet. A shell has a ray for each
    /// pellet, and other ammunition has exactly one.
    /// </summary>
    private (Vector3 Direction, List<BulletRay> Rays) AimShot()
    {
        var isShell = Parameters.AmmunitionType == AmmunitionType.ShotgunShell;
        var deviation = _recoil!.ComputeShot(fromInterval: false, TimeFired);
        // For a shell the pattern spread is 0 here, because the same dispersion spreads the
        // pellets below and would otherwise count twice.
        _handling.ApplySpread(deviation, patternSpread: isShell ? 0 : deviation.AngleDispertion);

        // Earlier shots have tilted the view. This tilt is already part of the deviation.
        var eye = Player!.MainCameraHolder;
        // The tilt is removed so that the recoil is not applied twice. In first person,
        // UpdateCameraRecoil sets it again at the end of the same tick.
        eye.LocalRotation = Quaternion.Identity;
        var (origin, right, up) = (eye.Position, eye.Right, eye.Up);
        var direction = PelletPattern.Turn(eye.Forward, deviation.XDeviation, deviation.YDeviation, right, up);
        if (!isShell)
            return (direction, [new BulletRay { Origin = origin, Direction = direction }]);
        var rings = Parameters.ShotgunShellParameters.ShotDispertionCircles;
        var spread = deviation.AngleDispertion * _handling.AccuracyMult;
        return (direction, PelletPattern.BuildPelletRays(rings, origin, direction, right, up, spread));
    }

    private void PlayShotSound()
    {
        // The sound for a nearly empty magazine is only for the first-person view.
        Sound.PlayShot(IsFps && Rounds.IsLow);
        // A loop that is already running needs no change of state.
        if (_shootingSound == ShootingSound.LoopShooting)
            return;
        if (Sound.IsSingleShot)
            StopShooting();
        else
            _shootingSound = ShootingSound.LoopShooting;
    }

    /// <summary>
    /// Affects only this client. EndBurst also informs the others.
    /// </summary>
    private void StopShooting()
    {
        _shootingSound = ShootingSound.Stopped;
        Sound.StopShot();
        _lastSoundTime = 0;
    }

    private void EndBurst()
    {
        StopShooting();
        _pendingShots.Add(new SyncShotData { kind = SyncShotData.Stopped, time = LocalTime });
    }

    /// <summary>
    /// In first person this updates the accuracy data and tilts the view by the current recoil, and
    /// in both views it releases the waiting tracers.
    /// </summary>
    private void UpdateCameraRecoil()
    {
        if (IsFps)
        {
            var deviation = _recoil!.Evaluate(LocalTime);
            var (up, aside) = (deviation.XDeviation * _handling.RecoilMult, deviation.YDeviation * _handling.RecoilMult);
            _accuracy.RecoilAngle = Math.Max(up, aside);
            _accuracy.AccuracyAngle = _handling.Inaccuracy + deviation.AngleDispertion;
            // The view shows only a share of the recoil. With a deviation of 4 after the
            // multiplier and a coefficient of 0.5, the camera tilts by 2.
            var share = Parameters.RecoilParameters.cameraDeviationCoeff;
            Player!.MainCameraHolder.SetLocal(Vector3.Zero, Maths.Euler(-up * share, aside * share, 0));
        }
        // Comes after the camera has moved, because the start of a first-person tracer is computed
        // from the camera. It is outside the condition, so that shots seen in third person are
        // drawn too.
        _barrel.ShowTraces();
    }

    /// <summary>
    /// When there is nothing to load, the key inspects the weapon instead.
    /// </summary>
    private void HandleReload()
    {
        if (Rounds.IsMagazineFull || Rounds.Reserve <= 0)
            Inspect();
        else if (CanReload())
            Enter(GunState.PreReload);
    }

    /// <summary>
    /// With a collimator sight, a reload cannot start while the sight is being raised or lowered.
    /// </summary>
    private bool CanReload() =>
        State.curState == GunState.Ready
        && (Parameters.SightType != SightType.CollimatorSight || Aim.curState is AimState.Aiming or AimState.NotAiming);

    /// <summary>
    /// Runs on every tick in the Ready state, but acts once per empty magazine, because it leaves
    /// that state at once.
    /// </summary>
    private void ReloadWhenEmpty()
    {
        if (Rounds.Magazine > 0 || Rounds.Reserve <= 0)
            return;
        StopShooting();
        // While aiming through a collimator sight, the wait after the last shot is skipped.
        if (_sight.IsCollimatorAiming)
            BeginReload();
        else
            Enter(GunState.PreReload);
    }

    private void BeginReload()
    {
        Enter(GunState.Reloading);
        // Queues a stop event even if the sound has already ended, so that other clients do not
        // keep firing into the reload.
        EndBurst();
        _reload.Begin();
    }

    private void Inspect()
    {
        // Inspecting is purely visual, so it gives way to any other activity and to aiming.
        if (!Parameters.Inspectable || State.curState != GunState.Ready || Aim.curState != AimState.NotAiming)
            return;
        if (Parameters.InspectableBonus && Rand.Range(0, BonusLooks) == 1)
            Mecanim.TriggerBonusInspect();
        else
            Mecanim.TriggerInspect();
    }

    /// <summary>Includes the remaining ammunition.</summary>
    public override WeaponDropMessage CreateDropInfo(bool thrown)
    {
        var drop = base.CreateDropInfo(thrown);
        (drop.MagazineAmmo, drop.ReserveAmmo) = (Rounds.Magazine, Rounds.Reserve);
        return drop;
    }

    /// <returns>The result, which is reused by the next call.</returns>
    public override WeaponSnapshot CreateSnapshot()
    {
        (_snapshot.magazineAmmo, _snapshot.reserveAmmo) = (Rounds.Magazine, Rounds.Reserve);
        (_snapshot.gunState, _snapshot.gunStateTime) = ((byte)State.curState, State.timeSwitched);
        (_snapshot.aimState, _snapshot.aimStateTime) = ((byte)Aim.curState, Aim.timeSwitched);
        // The events are copied before the queue is cleared, so each one is sent in a single
        // snapshot. Calling this without sending the result would lose them.
        _snapshot.shotEvents.Clear();
        _snapshot.shotEvents.AddRange(_pendingShots);
        _pendingShots.Clear();
        _snapshot.animationEvents = AnimationController.TakeOutgoingEvents();
        return _snapshot;
    }

    public override void ApplySnapshot(WeaponSnapshot snapshot)
    {
        base.ApplySnapshot(snapshot);
        var gun = (GunSnapshot)snapshot;
        (Rounds.Magazine, Rounds.Reserve) = (gun.magazineAmmo, gun.reserveAmmo);
        // The sender's own switch times are kept, so that animations and transitions continue from
        // the right moment.
        State.SetState((GunState)gun.gunState, gun.gunStateTime);
        Aim.SetState((AimState)gun.aimState, gun.aimStateTime);
        _sight.Update(isPressed: false, isLocal: false);
        _shown = gun;
        // Wait for the pose of the hands, because muzzle flashes and tracers start there.
        if (Player!.Occlusion.IsVisible && !IsPosed)
            RunWhenPosed(_show);
        else
            Show();
    }

    private bool IsPosed => IsFps ? Player!.Aim.WasFirstPersonPosedAt(LocalTime) : Player!.Aim.WasCharacterPosedAt(LocalTime);

    private void Show()
    {
        AnimationController.ReceiveEvents(_shown.animationEvents);
        AnimationController.UpdateEvents(LocalTime);
        Replay(_replay.Next(_shown.shotEvents, LocalTime));
        _handling.Update(Player!.Movement, Aim.curState, DeltaTime);
        UpdateCameraRecoil();
    }

    /// <summary>
    /// Every bullet gets its marks and tracer, but several shots in one batch share one flash and
    /// one sound. With shots at 2.0 and 2.1 and a stop at 2.2, the last shot is shown once and then
    /// the sound stops.
    /// </summary>
    private void Replay(List<SyncShotData> events)
    {
        // -1 means that no such event is in the list.
        float lastShot = -1,
            lastStop = -1;
        foreach (var happened in events)
            if (happened.kind == SyncShotData.Stopped)
                lastStop = happened.time;
            else
            {
                lastShot = happened.time;
                foreach (var shot in happened.shots!)
                {
                    ShotCount++;
                    _recoil!.ApplySnapshot(shot.recoil!);
                    _barrel.ShowBullet(shot);
                }
            }
        if (lastShot >= 0)
        {
            (TimeFired, _lastSoundTime) = (lastShot, LocalTime);
            ShowShot();
            PlayShotSound();
        }
        // With no new events both times are -1, so a running loop continues.
        if (lastShot < lastStop)
            StopShooting();
        else if (_shootingSound == ShootingSound.LoopShooting)
            KeepFiring();
    }

    /// <summary>Keeps firing between two snapshots while the other player holds the trigger.</summary>
    private void KeepFiring()
    {
        // With an interval of 0.1 s, the loop stops once no shot has arrived for more than 0.15 s.
        // This prevents endless firing when snapshots are lost.
        if (LocalTime - _lastSoundTime > 1.5f * ShotInterval || Rounds.Magazine <= 0)
            StopShooting();
        else if (SecondsSinceShot > ShotInterval)
        {
            // Advancing by a whole interval keeps the rhythm independent of the frame rate. Only
            // the flash and animation are shown, because no bullet data exists for this shot.
            TimeFired += ShotInterval;
            ShowShot();
        }
    }

    private void ShowShot()
    {
        _barrel.EmitMuzzleFlash();
        Mecanim.SetWeaponNumber(AnimationWeaponId);
        Mecanim.TriggerShoot();
    }

    /// <summary>
    /// Only LoopShooting is ever tested for, so the other two values have the same effect.
    /// </summary>
    private enum ShootingSound : byte
    {
        NotStated,
        Stopped = 2,
        LoopShooting = 3,
    }
}
