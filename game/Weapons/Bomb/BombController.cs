/*
 * Runs the carried bomb as a small state machine and moves its model between the hand and the
 * back. TakeOut sets TryToSwitch, and Tick leads on through Switching to Ready. Holding fire
 * inside a site then starts Planting, which adds progress on each tick until Plant hands the bomb
 * to BombManager and removes it from the inventory. Snapshots carry the state, progress and
 * animation events to controllers that apply them instead of working them out.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The bomb that a player carries: on their back, or in their hands for planting.</summary>
[Needs(typeof(WeaponSoundController))]
public sealed class BombController : WeaponController, IControlLock
{
    /// <summary>For this many seconds the animation for taking it out is requested again, in case the animator missed it.</summary>
    private const float TakeAnimationWindow = 0.1f;

    private static readonly Log _log = Log.GetLogger(nameof(BombController));

    private readonly StateSimple<BombState> _state = new();
    /// <summary>
    /// The planted share, from 0 to 1; the last step may go slightly beyond 1.
    /// </summary>
    private float _plantProgress;
    private BombMap _bombMap = null!;

    public new BombParameters Parameters => (BombParameters)base.Parameters;

    public BombState State => _state.curState;

    public bool BlocksMovement => State == BombState.Planting;
    public bool BlocksFire => false;
    public bool BlocksDrop => State == BombState.Planting;

    public override WeaponType GetWeaponType() => WeaponType.Bomb;

    public override void Setup(WeaponSetup setup)
    {
        base.Setup(setup);
        _bombMap = this.GetRequireComponent<BombMap>();
        _bombMap.Init();
    }

    public override void Assign(int ownerId, InventoryId skinId)
    {
        base.Assign(ownerId, skinId);
        _state.SetState(BombState.None, LocalTime);
        _plantProgress = 0;
    }

    public override void SetViewMode(ViewMode viewMode)
    {
        base.SetViewMode(viewMode);
        // Whether the bomb on the back is visible depends on the view, so it is placed again after
        // a change.
        if (HoldState == WeaponHoldState.Secondary)
            ShowOnBack();
        _bombMap.SetLayer(viewMode == ViewMode.FPS ? Layers.Fps : Layers.Default);
    }

    public override void TakeOut(float time)
    {
        base.TakeOut(time);
        SetVisible(true);
        _state.SetState(BombState.TryToSwitch, LocalTime);
        LodGroup.UseCombinedMesh();
        Transform.SetParent(Player!.ActiveBiped!.RightHand, keepWorld: false);
        Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
        AnimationController.SetAnimating(true);
    }

    public override void PutAway()
    {
        base.PutAway();
        ShowOnBack();
    }

    /// <summary>Shows the bomb on the player's back, so that others see who carries it.</summary>
    private void ShowOnBack()
    {
        // A first-person player would have the model in their own view, so it is hidden and keeps
        // its current parent.
        SetVisible(!IsFps);
        if (IsFps)
            return;
        AnimationController.SetAnimating(false);
        LodGroup.UseCombinedMesh();
        Transform.SetParent(Player!.ActiveBiped!.Spine2, keepWorld: false);
        Transform.LocalPosition = Parameters.Spine2Offset.pos;
        Transform.LocalEulerAngles = Parameters.Spine2Offset.rot;
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active && HoldState == WeaponHoldState.Secondary)
            PutAway();
    }

    public override void UpdateAnimation()
    {
        base.UpdateAnimation();
        if (IsFps)
            LodGroup.UseSeparateMeshes();
        else
            LodGroup.UseCombinedMesh();
    }

    public override WeaponSnapshot CreateSnapshot() =>
        new BombStateMessage
        {
            State = State,
            Progress = _plantProgress,
            animationEvents = AnimationController.EventController.TakeOutgoingEvents(),
        };

    public override void ApplySnapshot(WeaponSnapshot snapshot)
    {
        base.ApplySnapshot(snapshot);
        var message = (BombStateMessage)snapshot;
        (_plantProgress, _state.curState) = (message.Progress, message.State);
        AnimationController.EventController.ReceiveEvents(message.animationEvents);
        AnimationController.EventController.UpdateEvents(LocalTime);
    }

    public override void Tick(WeaponControllerCmd input, float deltaTime, float time)
    {
        base.Tick(input, deltaTime, time);
        // The state does not advance here, so the bomb cannot become Ready or be planted.
        if (Parameters.DummyOnly || !BombManager.IsNetworkReady)
            return;
        // Runs before the fire check, so fire held during the switch starts planting in the same
        // tick that reaches Ready. CheckPlantPlace stays last in its condition because it notifies
        // the listener whatever the answer.
        UpdateState();
        if (State == BombState.Planting)
            GoOnPlanting(input.fire);
        else if (input.fire && State == BombState.Ready && BombManager.Instance.CheckPlantPlace(this))
            StartPlanting();
    }

    private void UpdateState()
    {
        if (State == BombState.TryToSwitch)
        {
            _state.SetState(BombState.Switching, LocalTime);
            return;
        }
        if (State != BombState.Switching)
            return;
        // With a TakeDuration of 1, an elapsed time of 0.05 may request the animation again, 0.5
        // just waits, and 1.01 gives Ready.
        var elapsed = LocalTime - _state.timeSwitched;
        if (Parameters.TakeDuration < elapsed)
            _state.SetState(BombState.Ready, LocalTime);
        else if (elapsed < TakeAnimationWindow && !Player!.Mecanim.IsTakingWeapon(AnimationName))
            Player.Mecanim.TakeWeapon(AnimationWeaponId);
    }

    private void StartPlanting()
    {
        // The room keeps the time and sender of this message. HasTakenItsTime later compares them
        // with the plant message, so it must go out as progress starts from 0.
        BombManager.Instance.StartPlant();
        _state.SetState(BombState.Planting, LocalTime);
        Player!.Mecanim.TriggerPlant();
        _plantProgress = 0;
        LodGroup.UseSeparateMeshes();
    }

    private void GoOnPlanting(bool isHeld)
    {
        // Checked on every tick, so releasing fire or leaving the site at any moment ends the
        // attempt.
        if (!isHeld || !BombManager.Instance.IsInBombSite(Transform))
        {
            CancelPlanting();
            return;
        }
        // With a PlantDuration of 4 and ticks of 0.02 seconds, each tick adds 0.005, so planting
        // takes about 200 ticks.
        _plantProgress += DeltaTime / Parameters.PlantDuration;
        if (_plantProgress >= 1)
            Plant();
    }

    private void CancelPlanting()
    {
        // The player has to wait through Switching again before another attempt. The old progress
        // remains until StartPlanting resets it.
        _state.SetState(BombState.TryToSwitch, LocalTime);
        LodGroup.UseCombinedMesh();
    }

    private void Plant()
    {
        // The bomb is planted where a ray straight down meets the ground, and that point must be
        // in a site too. On failure the state stays Planting with full progress, so the next tick
        // tries again while fire is held.
        if (
            !Physics.RayCast(
                Transform.Position,
                -Vector3.UnitY,
                out var ground,
                GameplayConstants.BombGroundRayLength,
                Layers.DefaultLayerMask
            ) || !BombManager.Instance.IsInBombSite(ground.Point)
        )
        {
            _log.Debug("Can't plant bomb, invalid place!");
            return;
        }
        BombManager.Instance.PlantBomb(ground.Point, Player!.Transform.LocalEulerAngles.Y);
        // The bomb leaves the inventory before the room has answered. If CanPlant then refuses, it
        // calls GiveBombIfBomber to return it.
        Player.Weaponry.ClearByWeaponId(WeaponId.Bomb);
    }
}
