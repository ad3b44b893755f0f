namespace Korvanth.Engine;

/// <summary>How a surface reacts to contacts.</summary>
public sealed class Surface
{
    public float Friction = 0.6f;

    /// <summary>0 for no bounce, 1 to keep the whole speed.</summary>
    public float Bounce;
}

/// <summary>A shape for ray casts and collisions. Changes of its position, size and state take effect in the next query.</summary>
public abstract class Collider : Component
{
    private Action? _moved;
    private bool _isStale = true;
    private Box _bounds;

    /// <summary>The index among all active colliders, see <see cref="ColliderSpace"/>.</summary>
    internal int Slot = -1;

    /// <summary>The index in the tree of its layer. -1 while it moves.</summary>
    internal int Leaf = -1;
    internal int TreeIndex;
    internal int MovedAt;

    /// <summary>The simulation's data for this collider.</summary>
    internal ColliderPart? Part;

    /// <summary>Reports contacts without blocking anything.</summary>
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

    /// <summary>The bounding box in world space. Also available while it is disabled.</summary>
    public Box Bounds
    {
        get
        {
            if (!IsAttached || _isStale)
                Refresh();
            return _bounds;
        }
    }

    /// <summary>The nearest body on its object or a parent.</summary>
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

    /// <summary>Only tests this collider.</summary>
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

    /// <summary>Whether it lies between two points and belongs to these layers. Much faster than a search among all.</summary>
    public bool Covers(Vector3 from, Vector3 to, int mask)
    {
        if (!IsAttached || (mask & 1 << SceneObject.Layer) == 0)
            return false;
        RefreshIfStale();
        var (reach, normal) = (Vector3.Distance(from, to), Vector3.Zero);
        return Ray(from, Maths.Normalize(to - from), ref reach, ref normal);
    }

    /// <summary>Updates the shape from the object's position.</summary>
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

    /// <summary>Computes the shape in world space and returns its bounding box.</summary>
    internal abstract Box Place(in Matrix4x4 world, Quaternion turn, Vector3 scale);

    internal abstract bool Ray(Vector3 from, Vector3 direction, ref float reach, ref Vector3 normal);

    /// <summary>Adds all parts that touch a box.</summary>
    internal abstract void Gather(in Box box, ref ConvexList into);

    private protected void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reshape();
    }

    /// <summary>The size or the collision settings have changed.</summary>
    internal void Reshape()
    {
        _isStale = true;
        if (!IsAttached)
            return;
        ColliderSpace.Current.Moved(this);
        Simulation.Current.Bodies.Changed(this);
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
        // Kept until the collider is destroyed, because hit boxes are enabled and disabled for every shot.
        if (_moved == null)
            Transform.Moved += _moved = OnMoved;
        _isStale = true;
        ColliderSpace.Current.Add(this);
        Simulation.Current.Bodies.Add(this);
    }

    internal override void Detach()
    {
        ColliderSpace.Current.Remove(this);
        Simulation.Current.Bodies.Remove(this);
    }

    internal override void Release()
    {
        if (_moved != null)
            Transform.Moved -= _moved;
    }
}
