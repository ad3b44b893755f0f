namespace Korvanth.Engine;

/// <summary>How a surface behaves when bodies touch it.</summary>
public sealed class Surface
{
    public float Friction = 0.6f;

    /// <summary>0 does not bounce at all, 1 gives back the whole speed.</summary>
    public float Bounce;
}

/// <summary>A shape that rays hit and bodies meet. Its pose, size and switches count at once, in the very next query.</summary>
public abstract class Collider : Component
{
    private Action? _moved;
    private bool _isStale = true;
    private Box _bounds;

    /// <summary>Its place among all colliders that are switched on; see <see cref="ColliderSpace"/>.</summary>
    internal int Slot = -1;

    /// <summary>Index in the tree of its layer. -1 while it moves.</summary>
    internal int Leaf = -1;
    internal int TreeIndex;
    internal int MovedAt;

    /// <summary>What the simulation keeps for it.</summary>
    internal ColliderPart? Part;

    /// <summary>Reports what enters it and stops nothing.</summary>
    [Field]
    public bool IsTrigger
    {
        get;
        set => Reshape(ref field, value);
    }

    [Field]
    public Surface? Surface
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>Its box in the world, also while it is disabled.</summary>
    public Box Bounds
    {
        get
        {
            if (!IsAttached || _isStale)
                Refresh();
            return _bounds;
        }
    }

    /// <summary>The nearest body on its object or above it: what it moves with.</summary>
    internal Body? Body
    {
        get
        {
            for (var place = Transform; place != null; place = place.Parent)
                foreach (var component in place.SceneObject.Components)
                    if (component is Body { IsAttached: true } body)
                        return body;
            return null;
        }
    }

    /// <summary>Tests this collider alone.</summary>
    public bool RayCast(Vector3 from, Vector3 direction, out RayHit hit, float length = 1e9f)
    {
        hit = default;
        var way = Maths.Normalize(direction);
        if (!IsAttached || way == Vector3.Zero)
            return false;
        Refresh();
        var reach = length;
        var normal = Vector3.Zero;
        if (!Ray(from, way, ref reach, ref normal))
            return false;
        hit = new RayHit(from + way * reach, normal, reach, this);
        return true;
    }

    /// <summary>Brings the shape up to date with its object's place.</summary>
    internal void Refresh()
    {
        var world = Transform.WorldMatrix;
        _isStale = false;
        _bounds = Place(world, Transform.Rotation, Maths.ScaleOf(world));
    }

    internal void RefreshIfStale()
    {
        if (_isStale)
            Refresh();
    }

    /// <summary>Puts the shape into the world and returns its box there.</summary>
    internal abstract Box Place(in Matrix4x4 world, Quaternion turn, Vector3 scale);

    internal abstract bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal);

    /// <summary>Adds the pieces that touch a box.</summary>
    internal abstract void Gather(in Box box, ref ConvexList into);

    private protected void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reshape();
    }

    /// <summary>The size has changed, or something that decides whom it meets.</summary>
    internal void Reshape()
    {
        _isStale = true;
        if (!IsAttached)
            return;
        ColliderSpace.Current.Moved(this);
        Simulation.Current.Reshaped(this);
    }

    private void OnMoved()
    {
        _isStale = true;
        if (!IsAttached)
            return;
        ColliderSpace.Current.Moved(this);
        Part?.Moved();
    }

    internal override void Attach()
    {
        // Kept until it is destroyed: hit boxes are switched on and off for every shot.
        if (_moved == null)
            Transform.Moved += _moved = OnMoved;
        _isStale = true;
        ColliderSpace.Current.Add(this);
        Simulation.Current.Add(this);
    }

    internal override void Detach()
    {
        ColliderSpace.Current.Remove(this);
        Simulation.Current.Remove(this);
    }

    internal override void Release()
    {
        if (_moved != null)
            Transform.Moved -= _moved;
    }
}
