/*
 * Keeps a player's weapons by slot and brings the one in hand up to date along two paths.
 * ApplyInput switches, ticks, drops and picks up, and GetSnapshot then describes the result;
 * ApplySnapshot makes the slots, the hand and the kit match such a description. Both paths work on
 * _slots, CurrentWeapon and CurrentSlot, and pass LocalTime to a weapon that is taken out, so the
 * time is set first. Setup has to run before either, since it finds the player, the animator and
 * the listeners.
 */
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
    /// <summary>
    /// Put it away, unless its slot is the current one.
    /// </summary>
    OnlySet,
}

/// <summary>
/// The weapons of a player: one in each slot, one of them in hand, and optionally a kit. The player's own client changes them by input,
/// others by snapshots.
/// </summary>
public sealed class WeaponryController
    : Controller,
        ISyncedController<WeaponrySnapshot, WeaponryControllerCmd>,
        IAimListener,
        IAnimatorListener
{
    /// <summary>
    /// Greater than the slots used here, so with nothing taken yet a weapon added by priority
    /// counts as better and is taken out.
    /// </summary>
    private const byte NoSlot = 255;
    /// <summary>
    /// A lower number is a better weapon: AddWeapon compares slots by it.
    /// </summary>
    private const byte MainSlot = 1;
    private const byte PistolSlot = 2;
    private const byte KnifeSlot = 3;

    /// <summary>The slots of grenades, explosive ones first.</summary>
    private static readonly byte[] _grenadeSlots = [5, 7, 6, 8];

    /// <summary>
    /// Sorted, because SlotBeside steps through the keys in ascending order.
    /// </summary>
    private readonly SortedDictionary<byte, WeaponController> _slots = [];
    /// <summary>
    /// Working list of Carry, kept to save an allocation. Its content means nothing between calls.
    /// </summary>
    private readonly List<byte> _stale = [];
    private IWeaponListener[] _listeners = [];
    private PlayerController _player = null!;
    private MecanimController _mecanim = null!;
    /// <summary>
    /// The last visibility that was set, for weapons that are taken out or created later.
    /// </summary>
    private bool _areVisible;

    /// <summary>
    /// Still names the old slot after its weapon is removed. An empty hand is therefore told by
    /// CurrentWeapon being null, and a weapon added to this slot goes straight into the hand.
    /// </summary>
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
        // Must come before AddWeapon, which hands this time on to TakeOut.
        LocalTime = _player.LocalTime;
        AddWeapon(WeaponManager.Instance.CreateDefaultKnife());
    }

    public override void OnReleased()
    {
        base.OnReleased();
        // Releases directly instead of through RemoveSlot, which would change _slots during the
        // loop.
        foreach (var weapon in _slots.Values)
            WeaponManager.Instance.ReleaseWeapon(weapon);
        _slots.Clear();
        (CurrentWeapon, CurrentSlot) = (null, NoSlot);
        RemoveKit();
    }

    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        foreach (var weapon in _slots.Values)
            weapon.SetBiped(bipedMap);
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        foreach (var weapon in _slots.Values)
            weapon.SetViewMode(viewMode);
        if (Kit != null)
            Kit.SetViewMode(viewMode);
    }

    public WeaponController? GetWeapon(byte slot) => _slots.GetValueOrDefault(slot);

    public WeaponController[] GetWeapons() => [.. _slots.Values];

    public bool IsSlotEmpty(byte slot) => !_slots.ContainsKey(slot);

    public bool HasWeapon(WeaponId weaponId) => Find(weaponId) != null;

    /// <summary>Finds the next slot with a weapon and continues at the other end. Returns -1 if there is none.</summary>
    public int SlotBeside(bool towardsFirst)
    {
        if (_slots.Count < 2)
            return WeaponryControllerCmd.NoSwitch;
        byte[] slots = [.. _slots.Keys];
        // Going back adds the length less one instead of subtracting one, so the index can't
        // become negative. With slots 1, 2 and 3 and slot 1 in hand, 0 + 2 gives slot 3; forwards
        // from slot 3, 2 + 1 wraps to 0 and gives slot 1.
        var at = Array.IndexOf(slots, CurrentSlot) + (towardsFirst ? slots.Length - 1 : 1);
        return slots[at % slots.Length];
    }

    /// <summary>The main weapon, or else the pistol, or else the knife.</summary>
    public WeaponController GetBestWeapon() => _slots[BestSlot];

    public WeaponController? GetGrenade()
    {
        // Follows the order of _grenadeSlots, not of the numbers: with grenades in 6 and 7, the
        // one in 7 is returned.
        foreach (var slot in _grenadeSlots)
            if (_slots.TryGetValue(slot, out var weapon))
                return weapon.GetWeaponType() == WeaponType.Grenade ? weapon : null;
        return null;
    }

    /// <summary>
    /// The knife's slot is returned without a look whether it is filled. GetBestWeapon throws if it
    /// is empty, while SwitchToSlot ignores it.
    /// </summary>
    private byte BestSlot =>
        _slots.ContainsKey(MainSlot) ? MainSlot
        : _slots.ContainsKey(PistolSlot) ? PistolSlot
        : KnifeSlot;

    private WeaponController? Find(WeaponId weaponId)
    {
        foreach (var weapon in _slots.Values)
            if (weapon.WeaponId == weaponId)
                return weapon;
        return null;
    }

    /// <summary>Adds a weapon with the skin that the local player has equipped.</summary>
    public void AddWeaponById(WeaponId weaponId, WeaponSetMode mode = WeaponSetMode.SetAndTake) =>
        AddWeapon(WeaponManager.Instance.CreateLocalWeapon(weaponId), mode);

    /// <summary>Adds a weapon. It replaces the one in its slot.</summary>
    public void AddWeapon(WeaponController weapon, WeaponSetMode mode = WeaponSetMode.SetAndTake)
    {
        // A kit never enters _slots, so it has no place in the switching order and the mode
        // doesn't matter for it.
        if (weapon is KitController kit)
        {
            RemoveKit();
            Kit = kit;
            kit.AttachToPlayer(_player);
            return;
        }
        var slot = weapon.Slot;
        // The old weapon goes first, while its slot can still be looked up. If it was in hand,
        // CurrentSlot stays and the new one is taken out below in any mode.
        if (_slots.ContainsKey(slot))
            DropAndRemove(slot, thrown: true);
        _slots[slot] = weapon;
        weapon.AttachToPlayer(_player);
        // By priority, a main weapon in slot 1 replaces a pistol in hand, as 1 < 2, but a grenade
        // in slot 5 is put away.
        if (mode == WeaponSetMode.SetAndTake || slot == CurrentSlot || mode == WeaponSetMode.SetAndTakeByPriority && slot < CurrentSlot)
            TakeSlot(slot);
        else
            weapon.PutAway();
        WeaponManager.Instance.RaiseSetWeapon(weapon);
    }

    public void SwitchToSlot(byte slot)
    {
        if (slot != CurrentSlot && _slots.ContainsKey(slot))
            TakeSlot(slot);
    }

    /// <summary>Takes out the current weapon again, because it is held differently now.</summary>
    public void RetakeCurrent() => TakeSlot(CurrentSlot);

    /// <summary>
    /// The slot must be filled, otherwise the lookup throws before anything has changed. The last
    /// weapon is put away before the new one is taken out, because RetakeCurrent passes the same
    /// weapon as both: the other way round it would end up put away.
    /// </summary>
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
        // CurrentSlot still names the emptied slot, so a filled best slot differs from it and
        // SwitchToSlot doesn't turn it down.
        if (CurrentWeapon == null)
            SwitchToSlot(BestSlot);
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
        foreach (var weapon in _slots.Values)
            weapon.SetActive(visible);
    }

    public void RemoveWeapon(byte slot)
    {
        RemoveSlot(slot);
        TakeBestIfEmpty();
    }

    public void ClearByWeaponId(WeaponId weaponId)
    {
        if (Find(weaponId) is { } weapon)
            RemoveWeapon(weapon.Slot);
    }

    /// <summary>
    /// Only empties the slot and, if need be, the hand. Callers that leave the player without a
    /// weapon have to call TakeBestIfEmpty; Carry doesn't, because ApplySlots sets the hand right
    /// after it.
    /// </summary>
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
        // Only the player's own client drops the weapon into the world. The slot is emptied in any
        // case.
        if (IsMine && WeaponDropManager.IsNetworkReady && weapon.IsDroppable)
            WeaponDropManager.Instance.DropImmediately(weapon.CreateDropInfo(thrown));
        RemoveSlot(slot);
    }

    /// <summary>Asks the room to drop a weapon. The room's order decides who can pick it up.</summary>
    private void DropWeapon(byte slot)
    {
        // Unlike DropAndRemove, this keeps the weapon if the request can't be made or Drop returns
        // false.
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
        // Add returns true only for the first weapon of a type, so the dearest of each type is
        // dropped, and grenades regardless. Of pistols for 500 and 700, only the one for 700
        // falls. Reverse and the stable sort put the higher slot first at equal cost. The array is
        // complete before the drops change _slots.
        foreach (var weapon in _slots.Values.Where(w => w.IsDroppable).Reverse().OrderByDescending(w => w.Parameters.Cost).ToArray())
            if (weapon.GetWeaponType() == WeaponType.Grenade || left.Add(weapon.GetWeaponType()))
                DropAndRemove(weapon.Slot, thrown: false);
        TakeBestIfEmpty();
    }

    public void ApplyInput(WeaponryControllerCmd input, float deltaTime, float time)
    {
        (LocalTime, DeltaTime) = (time, deltaTime);
        // Choosing the slot that is already in hand means inspecting the weapon. The command must
        // then carry a weaponCmd.
        if (input.switchWeaponId == CurrentSlot)
            input.weaponCmd!.inspect = true;
        else if (input.switchWeaponId != WeaponryControllerCmd.NoSwitch)
            SwitchToSlot((byte)input.switchWeaponId);
        if (CurrentWeapon == null)
            return;
        CurrentWeapon.Tick(input.weaponCmd!, deltaTime, time);
        // The hand is checked again in case Tick has emptied it. Dropping comes before picking up,
        // so one input can do both in that order.
        if (input.drop && CurrentWeapon != null && CurrentWeapon.CanDrop)
            DropWeapon(CurrentSlot);
        if (input.pickUp)
            PickupController.TakeOffered();
        if (Kit != null)
            Kit.Tick(input.weaponCmd!, deltaTime, time);
    }

    public WeaponrySnapshot GetSnapshot()
    {
        var snapshot = new WeaponrySnapshot { Time = LocalTime, CurrentSlot = CurrentSlot };
        foreach (var (slot, weapon) in _slots)
            snapshot.Entries.Add(
                new WeaponEntry
                {
                    Slot = slot,
                    WeaponId = weapon.WeaponId,
                    SkinId = weapon.SkinId,
                    OwnerId = weapon.OwnerId,
                }
            );
        if (CurrentWeapon != null)
            (snapshot.WeaponState, snapshot.WeaponType) = (CurrentWeapon.CreateSnapshot(), CurrentWeapon.GetWeaponType());
        // Without a kit, KitState stays unset, which tells ApplyKit to remove the one it has.
        if (Kit != null)
            (snapshot.KitState, snapshot.KitType, snapshot.KitId) = (Kit.CreateSnapshot(), Kit.GetWeaponType(), Kit.WeaponId);
        return snapshot;
    }

    public void ApplySnapshot(WeaponrySnapshot snapshot)
    {
        // Set even if the rest is ignored, and before ApplySlots, which passes it to TakeOut.
        LocalTime = snapshot.Time;
        // Ignore snapshots that don't contain the current weapon.
        if (snapshot.CurrentEntry == null)
            return;
        ApplySlots(snapshot);
        ApplyKit(snapshot);
    }

    private void ApplySlots(WeaponrySnapshot snapshot)
    {
        // Nearly every snapshot repeats the one before.
        if (snapshot.CurrentSlot == CurrentSlot && CurrentWeapon is { HoldState: WeaponHoldState.Primary } && HasOnly(snapshot.Entries))
        {
            CurrentWeapon.ApplySnapshot(snapshot.WeaponState!);
            return;
        }
        // Has to come before the lookup below, as it may only now create the weapon of the current
        // slot.
        var changed = Carry(snapshot.Entries);
        CurrentWeapon = _slots[snapshot.CurrentSlot];
        CurrentSlot = snapshot.CurrentSlot;
        // A thrown grenade leaves its slot when another weapon is taken in hand.
        while (FindHeldBeside(CurrentWeapon) is { } weapon)
        {
            weapon.PutAway();
            changed = true;
        }
        // Unlike TakeSlot, this doesn't tell the animator: PlayerSnapshot carries a
        // MecanimSnapshot of its own.
        if (CurrentWeapon.HoldState != WeaponHoldState.Primary)
        {
            CurrentWeapon.TakeOut(LocalTime);
            NotifyWeaponTaken(CurrentWeapon);
            changed = true;
        }
        CurrentWeapon.ApplySnapshot(snapshot.WeaponState!);
        // Weapons that were just created or switched don't have the remembered visibility yet.
        if (changed)
            SetWeaponsVisible(_areVisible);
    }

    /// <summary>
    /// Returns one weapon at a time, because putting it away can take it out of _slots, which a
    /// running loop over them wouldn't survive. The caller asks again until none is left, so
    /// PutAway must leave the weapon either Secondary or gone.
    /// </summary>
    private WeaponController? FindHeldBeside(WeaponController current)
    {
        foreach (var weapon in _slots.Values)
            if (weapon != current && weapon.HoldState != WeaponHoldState.Secondary)
                return weapon;
        return null;
    }

    private bool HasOnly(List<WeaponEntry> entries)
    {
        foreach (var entry in entries)
            if (!Has(entry))
                return false;
        // Entries for 1 and 3 are all found in slots 1, 3 and 5, but 2 differs from 3, so the
        // surplus weapon is noticed.
        return _slots.Count == entries.Count;
    }

    /// <summary>
    /// The owner is not compared, so a new owner alone doesn't create the weapon again.
    /// </summary>
    private bool Has(WeaponEntry entry) =>
        _slots.TryGetValue(entry.Slot, out var weapon) && weapon.WeaponId == entry.WeaponId && weapon.SkinId == entry.SkinId;

    /// <summary>
    /// Makes the slots match the entries and tells whether anything changed. With slots 1 and 3 and
    /// entries for 2 and 3, slot 3 is kept, 2 is created, and 1 stays in _stale and is removed.
    /// </summary>
    private bool Carry(List<WeaponEntry> entries)
    {
        var changed = false;
        _stale.Clear();
        _stale.AddRange(_slots.Keys);
        foreach (var entry in entries)
        {
            _stale.Remove(entry.Slot);
            if (Has(entry))
                continue;
            // Does nothing for an empty slot; otherwise it releases the weapon that is about to be
            // overwritten.
            RemoveSlot(entry.Slot);
            var weapon = _slots[entry.Slot] = WeaponManager.Instance.CreateWeapon(entry.WeaponId, entry.OwnerId, entry.SkinId);
            weapon.AttachToPlayer(_player);
            changed = true;
        }
        foreach (var slot in _stale)
            RemoveSlot(slot);
        return changed || _stale.Count > 0;
    }

    private void ApplyKit(WeaponrySnapshot snapshot)
    {
        if (Kit != null && (snapshot.KitState == null || Kit.WeaponId != snapshot.KitId))
            RemoveKit();
        if (snapshot.KitState == null)
            return;
        if (Kit == null)
        {
            // Snapshots carry only the id of a kit, so it is created with owner 0 and no skin.
            Kit = (KitController)WeaponManager.Instance.CreateWeapon(snapshot.KitId, 0, InventoryId.None);
            Kit.AttachToPlayer(_player);
        }
        Kit.ApplySnapshot(snapshot.KitState);
    }

    void IAimListener.OnCharacterAimApplied()
    {
        // The hand can be empty, for instance after the last weapon was removed, and then there is
        // nothing to pose.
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
