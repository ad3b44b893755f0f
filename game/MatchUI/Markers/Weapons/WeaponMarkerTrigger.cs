using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Markers;

/// <summary>The marker of a dropped weapon. Players pick up the one that they look at from nearby.</summary>
public sealed class WeaponMarkerTrigger : MarkerTrigger, IWeaponDropExtension
{
    /// <summary>The distance up to which the marker is visible, in metres.</summary>
    public const float VisibilityDistance = 12;
    public const float PickDistance = 4.2f;

    /// <summary>How long a dropped weapon counts as flying, in seconds.</summary>
    public const float PostDropDuration = 0.8f;

    private const float AimLinger = 0.3f;

    private BoxCollider _trigger = null!;
    private WeaponOcclusionController _occlusion = null!;

    public WeaponDropController DropController { get; private set; } = null!;

    /// <summary>When the weapon was dropped.</summary>
    public float DropTime { get; set; }

    private float Distance => Vector3.Distance(Camera.CachedTransform.Position, Transform.Position);
    private bool IsBomb => DropController.WeaponId == WeaponId.Bomb;

    public override void OnPreInitialize()
    {
        _trigger = AddComponent<BoxCollider>();
        (_trigger.IsTrigger, _trigger.Enabled) = (true, false);
        _occlusion = this.GetRequireComponent<WeaponOcclusionController>();
        DropController = this.GetRequireComponent<WeaponDropController>();
        base.OnPreInitialize();
    }

    void IWeaponDropExtension.Register(WeaponParameters weapon) => OnPreInitialize();

    void IWeaponDropExtension.OnActivated() { }

    void IWeaponDropExtension.OnDropped(WeaponDropMessage drop)
    {
        if (!MarkerControls.IsReady)
            return;
        MarkerControls.Instance!.Register(this);
        DropTime = Time.Now;
    }

    void IWeaponDropExtension.OnDeactivated()
    {
        if (MarkerControls.IsReady)
            MarkerControls.Instance!.Unregister(this);
    }

    /// <summary>Finds the weapon that the player looks at. If there are several, the one that they looked at last.</summary>
    public static WeaponDropController? FindHighlighted(Predicate<WeaponId> canTake)
    {
        if (!MarkerControls.IsReady)
            return null;
        var (shortest, found) = (float.MaxValue, (WeaponDropController?)null);
        foreach (var marker in MarkerControls.Instance!.ActiveViews.Keys)
            if (
                marker is WeaponMarkerTrigger { DropController: var drop } trigger
                && trigger.IsHighlighted()
                && trigger.TimeSinceAimed < shortest
                && canTake(drop.WeaponId)
            )
                (shortest, found) = (trigger.TimeSinceAimed, drop);
        return found;
    }

    public override Box GetBounds() => _occlusion.GetBounds();

    public override Collider GetTrigger() => _trigger;

    public override Vector3 GetScreenPoint() => Transform.Position + new Vector3(0, 0.5f, 0);

    public override bool IsVisible() =>
        Distance < VisibilityDistance
        && OcclusionState == VisibilityState.Visible
        && Time.Now - DropTime > PostDropDuration
        && (IsBomb || !WeaponDropManager.IsNetworkReady || WeaponDropManager.Instance.TakeRule(DropController.WeaponId));

    protected override bool CanCastTrigger() => IsVisible();

    public override bool IsActiveForSpectator() => false;

    /// <summary>Whether the player is alive and near enough to pick it up.</summary>
    public bool IsPickable() => !IsBomb && Distance < PickDistance && IsVisible() && !PhotonNetwork.player.IsDead();

    /// <summary>Whether the player looks at it.</summary>
    public bool IsHighlighted() => IsPickable() && (AimState == MarkerAimState.Aimed || TimeSinceAimLost < AimLinger);
}
