using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Whether <see cref="WeaponryController.AddWeapon"/> takes out the new weapon. It always does if the new one replaces the current one.
/// </summary>
public enum WeaponSetMode
{
    SetAndTake,

    /// <summary>Take it out only if it is better than the current weapon.</summary>
    SetAndTakeByPriority,
    OnlySet,
}

/// <summary>
/// The weapons of a player: one in each slot, one of them in hand, and optionally a kit. The player's own client changes them by input,
/// others by snapshots.
/// </summary>
public sealed partial class WeaponryController
    : Controller,
        ISyncedController<WeaponrySnapshot, WeaponryControllerCmd>,
        IAimListener,
        IAnimatorListener
{
    private const byte NoSlot = 255;

    private readonly WeaponSlots _slots = new();
    private IWeaponListener[] _listeners = [];
    private PlayerController _player = null!;
    private MecanimController _mecanim = null!;
    private bool _areVisible;

    /// <summary>The player has pressed the key to defuse the bomb, and not let go of it since.</summary>
    private bool _isDefuseKeyHeld;

    /// <summary>The player has pressed the button to plant the bomb, and not let go of it since.</summary>
    private bool _isPlantButtonHeld;

    public byte CurrentSlot { get; private set; } = NoSlot;

    /// <summary>The weapon that the player holds.</summary>
    public WeaponController? CurrentWeapon { get; private set; }

    /// <summary>Equipment that is used without being held.</summary>
    public KitController? Kit { get; private set; }
    public WeaponPickupController PickupController { get; private set; } = null!;
    public float LocalTime { get; private set; }
    public float DeltaTime { get; private set; }

    public Vector3 CameraForward => _player.MainCameraHolder.Forward;
    public Vector3 CameraPosition => _player.MainCameraHolder.Position;

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
        _mecanim = this.GetRequireComponent<MecanimController>();
        PickupController = this.GetRequireComponent<WeaponPickupController>();
        _listeners = GetComponents<IWeaponListener>();
        LocalTime = _player.LocalTime;
    }

    /// <summary>Takes out the knife. Every life begins with it.</summary>
    public void TakeKnife()
    {
        LocalTime = _player.LocalTime;
        AddWeapon(WeaponManager.Instance.CreateDefaultKnife());
    }

    public override void OnReleased()
    {
        base.OnReleased();
        foreach (var weapon in _slots.Weapons)
            WeaponManager.Instance.ReleaseWeapon(weapon);
        _slots.Clear();
        (CurrentWeapon, CurrentSlot) = (null, NoSlot);
        RemoveKit();
    }

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        foreach (var weapon in _slots.Weapons)
            weapon.SetBiped(bipedMap);
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        foreach (var weapon in _slots.Weapons)
            weapon.SetViewMode(viewMode);
        if (Kit != null)
            Kit.SetViewMode(viewMode);
    }

    public WeaponController? GetWeapon(byte slot) => _slots.Get(slot);

    public WeaponController[] GetWeapons() => [.. _slots.Weapons];

    public bool IsSlotEmpty(byte slot) => !_slots.Has(slot);

    public bool HasWeapon(WeaponId weaponId) => _slots.Find(weaponId) != null;

    /// <inheritdoc cref="WeaponSlots.Beside"/>
    public int SlotBeside(bool towardsFirst) => _slots.Beside(CurrentSlot, towardsFirst);

    /// <summary>The main weapon, or else the pistol, or else the knife.</summary>
    public WeaponController GetBestWeapon() => _slots[_slots.Best];

    public WeaponController? GetGrenade() => _slots.FindGrenade();

    /// <summary>Adds a weapon with the skin that the local player has equipped.</summary>
    public void AddWeaponById(WeaponId weaponId, WeaponSetMode mode = WeaponSetMode.SetAndTake) =>
        AddWeapon(WeaponManager.Instance.CreateLocalWeapon(weaponId), mode);

    /// <summary>Adds a weapon. It replaces the one in its slot.</summary>
    public void AddWeapon(WeaponController weapon, WeaponSetMode mode = WeaponSetMode.SetAndTake)
    {
        if (weapon is KitController kit)
        {
            RemoveKit();
            Kit = kit;
            kit.AttachToPlayer(_player);
            return;
        }
        var slot = weapon.Slot;
        if (_slots.Has(slot))
            DropAndRemove(slot, thrown: true);
        _slots[slot] = weapon;
        weapon.AttachToPlayer(_player);
        if (mode == WeaponSetMode.SetAndTake || slot == CurrentSlot || mode == WeaponSetMode.SetAndTakeByPriority && slot < CurrentSlot)
            TakeSlot(slot);
        else
            weapon.PutAway();
        WeaponManager.Instance.RaiseSetWeapon(weapon);
    }

    public void SwitchToSlot(byte slot)
    {
        if (slot != CurrentSlot && _slots.Has(slot))
            TakeSlot(slot);
    }

    /// <summary>Takes out the current weapon again, because it is held differently now.</summary>
    public void RetakeCurrent() => TakeSlot(CurrentSlot);

    private void TakeSlot(byte slot)
    {
        var last = CurrentWeapon;
        (CurrentWeapon, CurrentSlot) = (_slots[slot], slot);
        // A grenade that has just been thrown no longer exists.
        if (last != null)
            last.PutAway();
        CurrentWeapon.TakeOut(LocalTime);
        CurrentWeapon.SetActive(_areVisible);
        _mecanim.TakeWeapon(CurrentWeapon.AnimationWeaponId);
        NotifyWeaponTaken(CurrentWeapon);
    }

    private void TakeBestIfEmpty()
    {
        if (CurrentWeapon == null)
            SwitchToSlot(_slots.Best);
    }

    private void NotifyWeaponTaken(WeaponController weapon)
    {
        foreach (var listener in _listeners)
            listener.OnWeaponTaken(weapon);
    }

    public void RestoreFpsCamera()
    {
        if (_player.FpsCamera != null)
            _player.FpsCamera.ShowWeaponView();
    }

    public void SetWeaponsVisible(bool visible)
    {
        _areVisible = visible;
        foreach (var weapon in _slots.Weapons)
            weapon.SetActive(visible);
    }

    public void RemoveWeapon(byte slot)
    {
        RemoveSlot(slot);
        TakeBestIfEmpty();
    }

    public void ClearByWeaponId(WeaponId weaponId)
    {
        if (_slots.Find(weaponId) is { } weapon)
            RemoveWeapon(weapon.Slot);
    }

    private void RemoveSlot(byte slot)
    {
        if (!_slots.Remove(slot, out var weapon))
            return;
        if (weapon == CurrentWeapon)
            CurrentWeapon = null;
        WeaponManager.Instance.ReleaseWeapon(weapon);
    }

    private void RemoveKit()
    {
        if (Kit != null)
            WeaponManager.Instance.ReleaseWeapon(Kit);
        Kit = null;
    }

    /// <param name="thrown">Whether a living player throws it away.</param>
    private void DropAndRemove(byte slot, bool thrown)
    {
        var weapon = _slots[slot];
        if (IsMine && WeaponDropManager.IsNetworkReady && weapon.IsDroppable)
            WeaponDropManager.Instance.DropImmediately(weapon.CreateDropInfo(thrown));
        RemoveSlot(slot);
    }

    /// <summary>Asks the room to drop a weapon. The room's order decides who can pick it up.</summary>
    private void DropWeapon(byte slot)
    {
        if (!WeaponDropManager.IsNetworkReady || WeaponDropManager.Instance.IsBusy)
            return;
        if (WeaponDropManager.Instance.Drop(_slots[slot].CreateDropInfo(thrown: true)))
            RemoveWeapon(slot);
    }

    /// <summary>Called when the player dies. It drops all grenades and the most expensive of the other weapons.</summary>
    public void DropAllWeapons()
    {
        if (!WeaponDropManager.IsNetworkReady)
            return;
        var left = new HashSet<WeaponType>();
        foreach (var weapon in _slots.Weapons.Where(w => w.IsDroppable).Reverse().OrderByDescending(w => w.Parameters.Cost).ToArray())
            if (weapon.GetWeaponType() == WeaponType.Grenade || left.Add(weapon.GetWeaponType()))
                DropAndRemove(weapon.Slot, thrown: false);
        TakeBestIfEmpty();
    }

    public void ApplyInput(WeaponryControllerCmd input, float deltaTime, float time)
    {
        (LocalTime, DeltaTime) = (time, deltaTime);
        if (input.switchWeaponId == CurrentSlot)
            input.weaponCmd!.inspect = true;
        else if (input.switchWeaponId != WeaponryControllerCmd.NoSwitch)
            SwitchToSlot((byte)input.switchWeaponId);
        if (CurrentWeapon == null)
            return;
        // Otherwise the next weapon would fire as soon as the bomb is planted. A raider who is attacked before that takes a gun and can fire.
        _isPlantButtonHeld = input.weaponCmd!.fire && (_isPlantButtonHeld || CurrentWeapon is BombController { State: BombState.Planting });
        if (_isPlantButtonHeld && !HasWeapon(WeaponId.Bomb))
            input.weaponCmd.fire = false;
        CurrentWeapon.Tick(input.weaponCmd, deltaTime, time);
        if (input.drop && CurrentWeapon != null && CurrentWeapon.CanDrop)
            DropWeapon(CurrentSlot);
        // On a keyboard the same key defuses the bomb. Until they let go of it, players keep their weapon, whatever lies beside the bomb.
        _isDefuseKeyHeld = input.weaponCmd.defuse && (_isDefuseKeyHeld || Kit != null && BombManager.IsNetworkReady && Kit.CanUse());
        if (input.pickUp && !_isDefuseKeyHeld)
            PickupController.TakeOffered();
        if (Kit != null)
            Kit.Tick(input.weaponCmd, deltaTime, time);
    }

    void IAimListener.OnCharacterAimApplied()
    {
        if (CurrentWeapon != null)
            CurrentWeapon.RunCharacterPoseAction();
    }

    void IAimListener.OnFirstPersonAimApplied()
    {
        if (CurrentWeapon != null)
            CurrentWeapon.RunFirstPersonPoseAction();
    }

    void IAnimatorListener.OnAnimatorEvaluated() { }

    void IAnimatorListener.OnAnimatorSynced()
    {
        if (CurrentWeapon != null)
            CurrentWeapon.UpdateAnimation();
    }
}
