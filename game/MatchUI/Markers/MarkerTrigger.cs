using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>Whether the player aims at an object.</summary>
public enum MarkerAimState
{
    Aimed,
    NotAimed,
}

/// <summary>Gives an object in the level a marker. It knows whether the object is in view, behind a wall or aimed at.</summary>
public abstract class MarkerTrigger : Component
{
    private const float MaxCastDistance = 500;

    /// <summary>The time between two updates, in seconds.</summary>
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

    /// <summary>The layers that block the view.</summary>
    protected int RaycastMask { get; set; }
    protected VisibilityState ViewState => _viewState;

    public VisibilityState OcclusionState { get; private set; } = VisibilityState.Invisible;
    public MarkerAimState AimState { get; private set; } = MarkerAimState.NotAimed;
    public PlayerMainCamera Camera { get; private set; } = null!;
    public bool IsInView => _occludee.InFrustum;

    // The time of the last change of each kind.
    public float AimedTime { get; private set; }
    public float AimLostTime { get; private set; }
    public float EnteredViewTime { get; private set; }
    public float LeftViewTime { get; private set; }
    public float BecameVisibleTime { get; private set; }
    public float BecameOccludedTime { get; private set; }
    public float TimeSinceAimed => Time.Now - AimedTime;
    public float TimeSinceAimLost => Time.Now - AimLostTime;

    public virtual Type GetTriggerType() => GetType();

    public abstract Box GetBounds();

    /// <summary>Returns the collider at which the player must aim, or null if aiming does not matter.</summary>
    public abstract Collider? GetTrigger();

    /// <summary>Returns the position of the marker in the level.</summary>
    public abstract Vector3 GetScreenPoint();

    /// <summary>Whether the marker should be visible.</summary>
    public abstract bool IsVisible();

    /// <summary>Whether the marker stays on the screen when its object is out of view.</summary>
    public virtual bool ClampToScreenEdge() => false;

    protected abstract bool CanCastTrigger();

    /// <summary>Whether spectators see it, too.</summary>
    public abstract bool IsActiveForSpectator();

    /// <summary>Called once, before it is registered.</summary>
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
