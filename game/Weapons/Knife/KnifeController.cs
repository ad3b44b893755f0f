/*
 * Runs a knife from the moment it is taken out, through stabs and inspections, to the network
 * snapshot. TakeOut starts a small state machine, and Tick advances it before handling the fire
 * and inspect input. An attack plays its animation and then casts twice: once for marks on the
 * level, once for a player to hurt. Snapshots carry only animation events, so a stab's damage
 * travels separately, in the message that Strike passes to the victim.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The knife that every player carries. It attacks as long as the button is held, with alternating animations.</summary>
[Needs(typeof(KnifeSoundController))]
public sealed class KnifeController : WeaponController
{
    /// <summary>For this many seconds the animation for taking it out is requested again, in case the animator missed it.</summary>
    private const float DrawWindow = 0.5f;

    /// <summary>One in this many inspections of the knife is a different one.</summary>
    private const int BonusLooks = 50;

    private static readonly Log _log = Log.GetLogger(nameof(KnifeController));

    /// <summary>
    /// Tracks the progress of taking the knife out. Its switch time is compared with LocalTime, so
    /// both must use the same clock.
    /// </summary>
    private readonly StateSimple<KnifeState> _state = new();
    private float _lastHitTime;

    private enum KnifeState
    {
        Switching = 2,
        TryToSwitch = 3,
        Ready = 4,
    }

    public new KnifeParameters Parameters => (KnifeParameters)base.Parameters;

    public override bool CanDrop => false;
    public override bool IsDroppable => false;

    public override WeaponType GetWeaponType() => WeaponType.Knife;

    public override void AttachToPlayer(PlayerController player)
    {
        base.AttachToPlayer(player);
        // With negative infinity the elapsed time is infinite, so the first stab never waits for
        // HitInterval.
        _lastHitTime = float.NegativeInfinity;
    }

    public override void TakeOut(float time)
    {
        base.TakeOut(time);
        _state.SetState(KnifeState.TryToSwitch, LocalTime);
    }

    public override void Tick(WeaponControllerCmd input, float deltaTime, float time)
    {
        base.Tick(input, deltaTime, time);
        UpdateState();
        if (input.fire && LocalTime - _lastHitTime >= Parameters.HitInterval)
            Attack();
        if ((input.reload || input.inspect) && Parameters.Inspectable)
            Inspect();
    }

    /// <summary>
    /// TryToSwitch lasts until the next tick, which restarts the clock in Switching. With a
    /// TakeDuration of 1, the animation may be requested again during the first 0.5 seconds, and
    /// Ready follows once more than 1 second has passed.
    /// </summary>
    private void UpdateState()
    {
        var since = LocalTime - _state.timeSwitched;
        if (_state.curState == KnifeState.TryToSwitch)
            _state.SetState(KnifeState.Switching, LocalTime);
        else if (_state.curState != KnifeState.Switching)
            return;
        else if (since > Parameters.TakeDuration)
            _state.SetState(KnifeState.Ready, LocalTime);
        else if (since < DrawWindow && !Mecanim.IsInWeaponState(AnimationName))
            Mecanim.TakeWeapon(AnimationWeaponId);
    }

    private void Attack()
    {
        // Stored before the cast, so a stab that hits nothing also uses up the interval.
        _lastHitTime = LocalTime;
        Mecanim.SetShootType(Rand.Range(0, 2));
        Mecanim.TriggerShoot();
        var eyes = Player!.MainCameraHolder;
        // The offset is added in camera space before the transformation, so it turns with the
        // view.
        Strike(eyes.Position, eyes.TransformDirection(Vector3.UnitZ + Parameters.AdditiveHitVector3));
    }

    private void Strike(Vector3 from, Vector3 direction)
    {
        var stroke = new KnifeHitParameters(Parameters);
        var marks = HitCaster.Cast(from, direction, stroke).SurfaceHits;
        // Marks come before the camera check, so a missing camera costs the damage but not the
        // impact effects.
        SurfaceImpactsEmitter.Instance.EmitImpacts(WeaponId, marks, Player!.ViewMode, SoundController.ImpactRelation);
        if (Player.MainCamera == null)
        {
            _log.Error("Camera is necessary to process hit", this);
            return;
        }
        KnifeHitCaster.FindHit(Player.MainCamera.Camera, Parameters, stroke, out var hit, out var victim);
        if (hit == null)
            return;
        var report = new NetworkMessage
        {
            direction = direction,
            weaponId = WeaponId,
            playerId = OwnerId,
            skinId = SkinId,
            hits = [hit],
        };
        // Relies on FindHit setting a victim whenever it sets a hit.
        victim!.ApplyShot(report, Player.GetController<PlayerHitController>());
    }

    private void Inspect()
    {
        // The draw gives 0 to 49 and only 1 matches, a chance of 2 percent.
        if (Parameters.InspectableBonus && Rand.Range(0, BonusLooks) == 1)
            Mecanim.TriggerBonusInspect();
        else
            Mecanim.TriggerInspect();
    }

    public override WeaponSnapshot CreateSnapshot() => new KnifeSnapshot { animationEvents = AnimationController.TakeOutgoingEvents() };

    public override void ApplySnapshot(WeaponSnapshot snapshot)
    {
        base.ApplySnapshot(snapshot);
        // Events are received first so that the update that follows can already take them into
        // account.
        AnimationController.ReceiveEvents(snapshot.animationEvents);
        AnimationController.UpdateEvents(LocalTime);
    }
}
