namespace Korvanth.Vashmere.Occlusion.Dynamic;

public enum OcclusionState
{
    /// <summary>Not tested yet.</summary>
    None,
    Invisible,
    Visible,
}

/// <summary>Hides its object, and saves its work, while it is behind walls.</summary>
public abstract class ObjectOccludee : Component
{
    private IOcclusionHandler[] _handlers = [];
    private Transform? _transform;

    /// <summary>Whether the object is tested once a frame.</summary>
    public bool OcclusionEnabled { get; set; }

    /// <summary>The collider that hid each test point last time. It probably still does.</summary>
    internal Collider?[] Covers = [];

    /// <summary>Whether its bounds were in the camera's view at the last test.</summary>
    public bool InFrustum { get; set; }
    public OcclusionState State { get; set; }
    public bool IsVisible => State == OcclusionState.Visible;
    public Transform CachedTransform => _transform != null ? _transform : _transform = Transform;

    /// <summary>The bounds in world space.</summary>
    public abstract Box GetBounds();

    /// <summary>Returns the points to test. The object is visible if one of them is.</summary>
    public abstract List<Vector3> GetTestPoints(Vector3 observer);

    /// <summary>Finds the handlers on its object. Handlers that are added later are not called.</summary>
    public virtual void Init()
    {
        _handlers = GetComponents<IOcclusionHandler>();
        ResetOcclusion();
    }

    /// <param name="now">Whether to test at once, so that the object is not visible through a wall for one frame.</param>
    public virtual void EnableOcclusion(bool now)
    {
        OcclusionEnabled = true;
        if (now && OcclusionControl.Instance.Enabled)
            OcclusionControl.Instance.UpdateOccludee(this);
    }

    public virtual void ResetOcclusion()
    {
        State = OcclusionState.None;
        OcclusionEnabled = false;
    }

    public void SetVisible(bool visible)
    {
        var state = visible ? OcclusionState.Visible : OcclusionState.Invisible;
        if (State == state)
            return;
        State = state;
        foreach (var handler in _handlers)
            if (visible)
                handler.OnVisible();
            else
                handler.OnInvisible();
        if (!visible)
            return;
        foreach (var handler in _handlers)
            handler.OnVisibleLate();
    }
}
