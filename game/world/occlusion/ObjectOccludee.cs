namespace Korvanth.Vashmere.Occlusion.Dynamic;

public enum OcclusionState
{
    /// <summary>Nobody has looked yet.</summary>
    None,
    Invisible,
    Visible,
}

/// <summary>Makes its object one that is hidden, and spared all work, while walls stand before it.</summary>
public abstract class ObjectOccludee : Component
{
    private IOcclusionHandler[] _handlers = [];
    private Transform? _transform;

    /// <summary>It is tested once a frame.</summary>
    public bool OcclusionEnabled { get; set; }

    /// <summary>Its box was within the picture at the last test.</summary>
    public bool InFrustum { get; set; }
    public OcclusionState State { get; set; }
    public bool IsVisible => State == OcclusionState.Visible;
    public Transform CachedTransform => _transform != null ? _transform : _transform = Transform;

    /// <summary>In the world.</summary>
    public abstract Box GetBounds();

    /// <summary>It is seen when one of these points is.</summary>
    public abstract List<Vector3> GetTestPoints(Vector3 observer);

    /// <summary>Finds the handlers beside it; those that come later are not heard.</summary>
    public virtual void Init()
    {
        _handlers = GetComponents<IOcclusionHandler>();
        ResetOcclusion();
    }

    /// <param name="now">Decides at once, so that it is not seen for a frame through a wall.</param>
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
