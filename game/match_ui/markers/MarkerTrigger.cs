using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>Whether the player aims at an object.</summary>
public enum MarkerAimState
{
    Aimed,
    NotAimed,
}

/// <summary>Requests a marker for an object in the level. It knows whether the object is visible, hidden or aimed at.</summary>
public abstract class MarkerTrigger : Component
{
    private const float MaxCastDistance = 500;

    /// <summary>Seconds between two checks.</summary>
    private const float UpdateInterval = 1f / 30;

    private ObjectOccludee _occludee = null!;
    private Collider? _triggerCollider;
    private VisibilityState _viewState = VisibilityState.Invisible;
    private float _lastUpdateTime;

    public enum VisibilityState
    {
        Visible,
        Invisible,
    }

    /// <summary>Layers that hide the object.</summary>
    protected int RaycastMask { get; set; }
    protected VisibilityState ViewState => _viewState;

    public VisibilityState OcclusionState { get; private set; } = VisibilityState.Invisible;
    public MarkerAimState AimState { get; private set; } = MarkerAimState.NotAimed;
    public PlayerMainCamera Camera { get; private set; } = null!;
    public bool IsInView => _occludee.InFrustum;

    // The time of the last change in each direction.
    public float AimedTime { get; private set; }
    public float AimLostTime { get; private set; }
    public float EnteredViewTime { get; private set; }
    public float LeftViewTime { get; private set; }
    public float BecameVisibleTime { get; private set; }
    public float BecameOccludedTime { get; private set; }
    public float TimeSinceAimed => Time.Now - AimedTime;
    public float TimeSinceAimLost => Time.Now - AimLostTime;

    // ---- what its kind says ----

    public virtual Type GetTriggerType() => GetType();

    public abstract Box GetBounds();

    /// <summary>The collider that the player must aim at. Null if aiming does not matter.</summary>
    public abstract Collider? GetTrigger();

    /// <summary>The point that the marker follows.</summary>
    public abstract Vector3 GetScreenPoint();

    /// <summary>The marker should be visible now.</summary>
    public abstract bool IsVisible();

    /// <summary>True to show the marker near the centre of the screen while the object is out of view.</summary>
    public virtual bool ClampToScreenEdge() => false;

    protected abstract bool CanCastTrigger();

    /// <summary>Spectators also see the marker.</summary>
    public abstract bool IsActiveForSpectator();

    // ---- life ----

    /// <summary>Called once, before the trigger is registered.</summary>
    public virtual void OnPreInitialize()
    {
        OcclusionState = _viewState = VisibilityState.Invisible;
        AimState = MarkerAimState.NotAimed;
        _occludee = this.GetRequireComponent<ObjectOccludee>();
        _triggerCollider = GetTrigger();
        RaycastMask = Physics.Mask(Layers.BulletLayerName, Layers.VisibilityObstructorLayerName);
    }

    public virtual void ResetState() => AimState = MarkerAimState.NotAimed;

    public void UpdateState()
    {
        Camera = PlayerMainCamera.Instance;
        if (Time.Now - _lastUpdateTime < UpdateInterval)
            return;
        _lastUpdateTime = Time.Now;
        UpdateOcclusion(_occludee.IsVisible);
        UpdateView(_occludee.InFrustum);
        UpdateAim(OcclusionState == VisibilityState.Visible && CanCastTrigger() && IsAimedAt());
    }

    private void UpdateOcclusion(bool isSeen)
    {
        if (isSeen == (OcclusionState == VisibilityState.Visible))
            return;
        OcclusionState = isSeen ? VisibilityState.Visible : VisibilityState.Invisible;
        if (isSeen)
            BecameVisibleTime = Time.Now;
        else
            BecameOccludedTime = Time.Now;
    }

    private void UpdateView(bool isInView)
    {
        if (isInView == (_viewState == VisibilityState.Visible))
            return;
        _viewState = isInView ? VisibilityState.Visible : VisibilityState.Invisible;
        if (isInView)
            EnteredViewTime = Time.Now;
        else
            LeftViewTime = Time.Now;
    }

    private void UpdateAim(bool isAimed)
    {
        if (isAimed == (AimState == MarkerAimState.Aimed))
            return;
        AimState = isAimed ? MarkerAimState.Aimed : MarkerAimState.NotAimed;
        if (isAimed)
            AimedTime = Time.Now;
        else
            AimLostTime = Time.Now;
    }

    private bool IsAimedAt()
    {
        if (_triggerCollider == null)
            return false;
        _triggerCollider.Enabled = true;
        var eye = Camera.CachedTransform;
        return _triggerCollider.RayCast(eye.Position, eye.Forward, out var hit, MaxCastDistance)
            && !Physics.RayCast(eye.Position, eye.Forward, out _, hit.Distance, RaycastMask);
    }
}
