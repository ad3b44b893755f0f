using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>What a player carries: one weapon in each slot, and one of them in his hand. On other clients snapshots say what it is.</summary>
public sealed class WeaponryController : Controller, ISyncedController<WeaponrySnapshot, WeaponryControllerCmd>
{
    private const byte NoSlot = 255;

    private readonly SortedDictionary<byte, WeaponController> _slots = [];
    private readonly List<byte> _stale = [];
    private IWeaponListener[] _listeners = [];
    private PlayerController _player = null!;
    private MecanimController _mecanim = null!;
    private bool _areVisible;

    public byte CurrentSlot { get; private set; } = NoSlot;

    /// <summary>The one in the hand.</summary>
    public WeaponController? CurrentWeapon { get; private set; }
    public float LocalTime { get; private set; }
    public float DeltaTime { get; private set; }

    // ---- life ----

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
        _mecanim = this.GetRequireComponent<MecanimController>();
        _listeners = GetComponents<IWeaponListener>();
    }

    /// <summary>Every life begins with a blade in the hand.</summary>
    public void TakeKnife()
    {
        LocalTime = _player.LocalTime;
        AddWeapon(WeaponManager.Instance.CreateDefaultKnife());
    }

    public override void OnReleased()
    {
        base.OnReleased();
        foreach (var weapon in _slots.Values)
            WeaponManager.Instance.ReleaseWeapon(weapon);
        _slots.Clear();
        CurrentWeapon = null;
        CurrentSlot = NoSlot;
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
    }

    // ---- weapons ----

    public WeaponController? GetWeapon(byte slot) => _slots.GetValueOrDefault(slot);

    /// <summary>Takes the place of what was in its slot, and comes into the hand.</summary>
    public void AddWeapon(WeaponController weapon)
    {
        RemoveSlot(weapon.Slot);
        _slots[weapon.Slot] = weapon;
        weapon.AttachToPlayer(_player);
        TakeSlot(weapon.Slot);
    }

    public void SwitchToSlot(byte slot)
    {
        if (slot != CurrentSlot && _slots.ContainsKey(slot))
            TakeSlot(slot);
    }

    /// <summary>The same once more, because it is held differently now.</summary>
    public void RetakeCurrent() => TakeSlot(CurrentSlot);

    public void RestoreFpsCamera()
    {
        if (_player.FpsCamera != null)
            _player.FpsCamera.ShowWeaponView();
    }

    public void SetWeaponsVisible(bool visible)
    {
        _areVisible = visible;
        foreach (var weapon in _slots.Values)
            weapon.SetVisible(visible);
    }

    private void TakeSlot(byte slot)
    {
        if (CurrentWeapon != null)
            CurrentWeapon.PutAway();
        CurrentWeapon = _slots[slot];
        CurrentSlot = slot;
        CurrentWeapon.TakeOut(LocalTime);
        CurrentWeapon.SetVisible(_areVisible);
        _mecanim.TakeWeapon(CurrentWeapon.AnimationWeaponId);
        NotifyWeaponTaken(CurrentWeapon);
    }

    private void RemoveSlot(byte slot)
    {
        if (!_slots.Remove(slot, out var weapon))
            return;
        if (weapon == CurrentWeapon)
            CurrentWeapon = null;
        WeaponManager.Instance.ReleaseWeapon(weapon);
    }

    private void NotifyWeaponTaken(WeaponController weapon)
    {
        foreach (var listener in _listeners)
            listener.OnWeaponTaken(weapon);
    }

    // ---- one's own ----

    public void ApplyInput(WeaponryControllerCmd input, float deltaTime, float time)
    {
        (LocalTime, DeltaTime) = (time, deltaTime);
        if (input.switchWeaponId == CurrentSlot)
            input.weaponCmd!.inspect = true;
        else if (input.switchWeaponId != WeaponryControllerCmd.NoSwitch)
            SwitchToSlot((byte)input.switchWeaponId);
        if (CurrentWeapon != null)
            CurrentWeapon.Tick(input.weaponCmd!, deltaTime, time);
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
        return snapshot;
    }

    // ---- led by snapshots ----

    public void ApplySnapshot(WeaponrySnapshot snapshot)
    {
        LocalTime = snapshot.Time;
        // Whoever holds something that he does not carry is left as he was.
        if (snapshot.CurrentEntry == null)
            return;
        var changed = Carry(snapshot.Entries);
        CurrentWeapon = _slots[snapshot.CurrentSlot];
        CurrentSlot = snapshot.CurrentSlot;
        foreach (var weapon in _slots.Values)
            if (weapon != CurrentWeapon && weapon.HoldState != WeaponHoldState.Secondary)
            {
                weapon.PutAway();
                changed = true;
            }
        if (CurrentWeapon.HoldState != WeaponHoldState.Primary)
        {
            CurrentWeapon.TakeOut(LocalTime);
            NotifyWeaponTaken(CurrentWeapon);
            changed = true;
        }
        CurrentWeapon.ApplySnapshot(snapshot.WeaponState!);
        if (changed)
            SetWeaponsVisible(_areVisible);
    }

    private bool Carry(List<WeaponEntry> entries)
    {
        var changed = false;
        _stale.Clear();
        _stale.AddRange(_slots.Keys);
        foreach (var entry in entries)
        {
            _stale.Remove(entry.Slot);
            if (_slots.TryGetValue(entry.Slot, out var held) && held.WeaponId == entry.WeaponId && held.SkinId == entry.SkinId)
                continue;
            RemoveSlot(entry.Slot);
            var weapon = _slots[entry.Slot] = WeaponManager.Instance.CreateWeapon(entry.WeaponId, entry.OwnerId, entry.SkinId);
            weapon.AttachToPlayer(_player);
            changed = true;
        }
        foreach (var slot in _stale)
            RemoveSlot(slot);
        return changed || _stale.Count > 0;
    }
}
