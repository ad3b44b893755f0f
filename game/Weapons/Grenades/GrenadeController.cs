using Korvanth.Common.States;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Weapons;

public enum GrenadeHandState
{
    /// <summary>The player is taking it out.</summary>
    Switching = 2,

    /// <summary>The player will start to take it out with the next step.</summary>
    TryToSwitch = 3,
    Ready = 4,

    /// <summary>The pin is out, and the player still holds the button.</summary>
    ReadyToThrow = 5,
    Thrown = 6,

    /// <summary>The grenade has been thrown, but the animation is not over yet.</summary>
    Throwing = 7,
}

/// <summary>
/// A grenade in a player's hand. The button that was pressed first decides how far the grenade flies when it is released.
/// </summary>
[Needs(typeof(GrenadeSoundController))]
public sealed class GrenadeController : WeaponController
{
    /// <summary>For this many seconds the animation for taking it out is requested again, in case the animator missed it.</summary>
    private const float DrawAnimationWindow = 0.3f;
    private const float NotPressed = -1;

    private readonly StateSimple<GrenadeHandState> _state = new(GrenadeHandState.Switching);
    private bool _firstControlHeld;
    private bool _secondControlHeld;
    private float _pressTime = NotPressed;
    private bool _secondButtonMode;
    private bool _unlimited;

    public new GrenadeParameters Parameters => (GrenadeParameters)base.Parameters;
    public GrenadeHandState State => _state.curState;

    /// <summary>Whether the player has thrown it. It keeps its slot until the animation is over.</summary>
    public bool IsThrown => State == GrenadeHandState.Throwing;

    private bool CanThrow => State is GrenadeHandState.Ready or GrenadeHandState.ReadyToThrow;

    public override WeaponType GetWeaponType() => WeaponType.Grenade;

    public override bool CanDrop => false;
    public override bool IsDroppable => base.IsDroppable && !IsThrown;

    public override WeaponSnapshot CreateSnapshot() => new GrenadeSnapshot();

    public override void Setup(WeaponSetup setup)
    {
        base.Setup(setup);
        _unlimited = Parameters.Unlimited && WeaponId.IsSpecialGrenade();
    }

    public override void Assign(int ownerId, InventoryId skinId)
    {
        base.Assign(ownerId, skinId);
        _state.SetState(GrenadeHandState.Switching, LocalTime);
    }

    public override void TakeOut(float time)
    {
        base.TakeOut(time);
        _firstControlHeld = _secondControlHeld = false;
        _pressTime = NotPressed;
        _state.SetState(GrenadeHandState.TryToSwitch, time);
        LodGroup.SetVisible(true);
    }

    /// <summary>Puts the grenade away. A thrown grenade does not come back by switching weapons.</summary>
    public override void PutAway()
    {
        base.PutAway();
        if (IsThrown && !_unlimited)
            Player!.Weaponry.RemoveWeapon(Slot);
    }

    public override void UpdateAnimation()
    {
        base.UpdateAnimation();
        if (IsFps || !Player!.Mecanim.IsWeaponIdle(AnimationName))
            LodGroup.UseSeparateMeshes();
        else
            LodGroup.UseCombinedMesh();
    }

    public override void Tick(WeaponControllerCmd input, float deltaTime, float time)
    {
        base.Tick(input, deltaTime, time);
        UpdateState();
        // The player no longer has the grenade when its throw has ended.
        if (Player == null)
            return;
        _secondButtonMode = ControlsSettingsManager.Instance.Settings.IsGrenadeSecondButtonEnabled;
        if ((input.reload || input.inspect) && Parameters.Inspectable)
            Player.Mecanim.TriggerInspect();
        if (!CanThrow)
            return;
        if (Parameters.ThrowByTap)
        {
            if (input.fire || input.aim)
                ThrowGrenade(input.fire ? ThrowType.Far : ThrowType.Near);
            return;
        }
        if (!_secondControlHeld && IsLetGo(ref _firstControlHeld, input.fire))
            ThrowGrenade(_secondButtonMode || time - _pressTime >= Parameters.NearThrowDuration ? ThrowType.Far : ThrowType.Near);
        else if (!_firstControlHeld && IsLetGo(ref _secondControlHeld, input.aim))
            ThrowGrenade(ThrowType.Near);
    }

    private bool IsLetGo(ref bool wasHeld, bool isHeld)
    {
        var isLetGo = wasHeld && !isHeld;
        if (!wasHeld && isHeld)
            _pressTime = LocalTime;
        else if (isHeld && State == GrenadeHandState.Ready)
        {
            _state.SetState(GrenadeHandState.ReadyToThrow, LocalTime);
            Player!.Mecanim.TriggerReadyGrenade();
        }
        wasHeld = isHeld;
        return isLetGo;
    }

    private void ThrowGrenade(ThrowType type)
    {
        Player!.Mecanim.SetShootType((int)type);
        Player.Mecanim.TriggerShoot();
        var eye = Player.MainCameraHolder;
        var direction = eye.TransformDirection(new Vector3(0, Parameters.GetThrowParameters(type).UpVectorLength, 1));
        GrenadeManager.Instance.Throw(WeaponId, eye.Position, direction, Player.Movement.Velocity().Length(), type);
        LodGroup.SetVisible(false);
        _state.SetState(GrenadeHandState.Throwing, LocalTime);
    }

    private void UpdateState()
    {
        var elapsed = LocalTime - _state.timeSwitched;
        switch (State)
        {
            case GrenadeHandState.TryToSwitch:
                _state.SetState(GrenadeHandState.Switching, LocalTime);
                break;
            case GrenadeHandState.Switching when Parameters.TakeDuration < elapsed:
                _state.SetState(GrenadeHandState.Ready, LocalTime);
                break;
            case GrenadeHandState.Switching when elapsed < DrawAnimationWindow && !Player!.Mecanim.IsTakingWeapon(AnimationName):
                Player.Mecanim.TakeWeapon(AnimationWeaponId);
                break;
            case GrenadeHandState.Throwing when Parameters.ThrowDuration < elapsed:
                FinishThrow();
                break;
        }
    }

    private void FinishThrow()
    {
        if (_unlimited)
        {
            TakeOut(LocalTime);
            return;
        }
        // Set this first, because it removes the grenade when it is put away.
        _state.SetState(GrenadeHandState.Thrown, LocalTime);
        Player!.Weaponry.RemoveWeapon(Slot);
    }
}
