namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>
/// Tests once a frame which moving objects the match's camera can see, and notifies objects and listeners about changes. It can also test a
/// single point.
/// </summary>
public sealed class OcclusionControl : LazySingleton<OcclusionControl>
{
    public event Action<ObjectOccludee>? OccludeeAdded;
    public event Action<ObjectOccludee>? OccludeeRemoved;

    private readonly HashSet<ObjectOccludee> _occludees = [];

    /// <summary>A copy, because handlers may add and remove objects. Null if it is out of date.</summary>
    private ObjectOccludee[]? _tested;
    private readonly HashSet<IOcclusionListener> _listeners = [];
    private Func<ObjectOccludee, bool>? _forceVisible;
    private Camera? _camera;
    private int _occluderMask;
    private Plane[]? _frustumPlanes;

    /// <summary>Whether it ever had a camera.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Whether its camera still exists.</summary>
    public bool HasCamera => _camera != null;

    public void Initialize(Camera camera)
    {
        _camera = camera;
        _occluderMask = Physics.Mask(Layers.DynamicOcclusionLayerName);
        IsInitialized = true;
    }

    public void RegisterOccludee(ObjectOccludee occludee)
    {
        _occludees.Add(occludee);
        _tested = null;
        OccludeeAdded?.Invoke(occludee);
    }

    public void UnregisterOccludee(ObjectOccludee occludee)
    {
        _occludees.Remove(occludee);
        _tested = null;
        OccludeeRemoved?.Invoke(occludee);
    }

    public void AddListener(IOcclusionListener listener) => _listeners.Add(listener);

    /// <summary>
    /// Makes the objects for which the function returns true visible through walls while they are in view. Null ends that.
    /// </summary>
    public void SetForceVisible(Func<ObjectOccludee, bool>? isVisible)
    {
        _forceVisible = isVisible;
        UpdateOcclusion();
    }

    protected override void OnFrame() => UpdateOcclusion();

    public void UpdateOcclusion()
    {
        if (_camera == null)
            return;
        _frustumPlanes = _camera.Planes;
        foreach (var occludee in _tested ??= [.. _occludees])
            if (occludee == null)
            {
                _occludees.Remove(occludee!);
                _tested = null;
            }
            else if (occludee.OcclusionEnabled && occludee.SceneObject.Active)
                UpdateOccludee(occludee);
    }

    public void UpdateOccludee(ObjectOccludee occludee)
    {
        // Without a camera nothing can be tested. The first frame with a camera decides.
        if (_camera == null || _frustumPlanes == null)
            return;
        occludee.InFrustum = occludee.GetBounds().Touches(_frustumPlanes);
        var isSeen = occludee.InFrustum && IsSeen(occludee);
        if (occludee.State == (isSeen ? OcclusionState.Visible : OcclusionState.Invisible))
            return;
        occludee.SetVisible(isSeen);
        foreach (var listener in _listeners)
            if (isSeen)
                listener.OnOccludeeVisible(occludee);
            else
                listener.OnOccludeeInvisible(occludee);
    }

    private bool IsSeen(ObjectOccludee occludee) =>
        _forceVisible?.Invoke(occludee) == true || IsUncovered(occludee, occludee.GetTestPoints(_camera!.Transform.Position));

    /// <summary>Whether at least one of the points is visible.</summary>
    private bool IsUncovered(ObjectOccludee occludee, List<Vector3> points)
    {
        if (occludee.Covers.Length != points.Count)
            occludee.Covers = new Collider?[points.Count];
        var eye = _camera!.Transform.Position;
        for (var i = 0; i < points.Count; i++)
        {
            var last = occludee.Covers[i];
            if (last != null && last.Covers(eye, points[i], _occluderMask))
                continue;
            if (!Physics.LineCast(eye, points[i], out var hit, _occluderMask))
                return true;
            occludee.Covers[i] = hit.Collider;
        }
        return false;
    }

    public bool IsInViewport(Vector3 point)
    {
        var at = _camera!.WorldToViewport(point);
        return at is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };
    }

    public bool HasLineOfSight(Vector3 point) => HasLineOfSight(point, _occluderMask);

    public bool HasLineOfSight(Vector3 point, int mask) => !Physics.LineCast(_camera!.Transform.Position, point, out _, mask);

    public bool IsPointVisible(Vector3 point) => IsInViewport(point) && HasLineOfSight(point);

    /// <summary>Creates a collider for smoke, which blocks the view. It is inactive until it is placed.</summary>
    public SphereCollider CreateObstructorCollider()
    {
        var obstructor = new SceneObject("ObstructorCollider") { Layer = Layers.VisibilityObstrucor };
        obstructor.Transform.SetParent(Transform, keepWorld: false);
        var sphere = obstructor.AddComponent<SphereCollider>();
        sphere.IsTrigger = true;
        obstructor.SetActive(false);
        return sphere;
    }
}
