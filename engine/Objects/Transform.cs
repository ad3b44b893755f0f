namespace Korvanth.Engine;

/// <summary>The position of an object in the scene and in the tree.</summary>
[OnePerObject]
public class Transform : Component
{
    internal readonly List<Transform> Children = [];

    /// <summary>Called once after each change of the world position, until the position is read again.</summary>
    internal Action? Moved;

    /// <summary>Called when an object here or below was added, removed or renamed.</summary>
    internal Action? BelowChanged;

    [Field]
    private Vector3 _localPosition;

    [Field]
    private Quaternion _localRotation = Quaternion.Identity;

    [Field]
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private Quaternion _rotation = Quaternion.Identity;
    private bool _isStale = true;

    /// <summary>Objects of a canvas have rectangles, all others plain transforms.</summary>
    internal static Transform For(ReadOnlySpan<Type> components)
    {
        foreach (var component in components)
            if (CanvasRect.IsWantedBy(component))
                return new CanvasRect();
        return new Transform();
    }

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            NeedsLife();
            _localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            NeedsLife();
            _localRotation = Maths.Normalize(value);
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            NeedsLife();
            _localScale = value;
            Invalidate();
        }
    }

    /// <summary>Pitch, yaw and roll in degrees, each from 0 to 360.</summary>
    public Vector3 LocalEulerAngles
    {
        get => Maths.EulerAngles(_localRotation);
        set => LocalRotation = Maths.Euler(value);
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent == null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return _rotation;
        }
        set => LocalRotation = Parent == null ? value : Quaternion.Conjugate(Parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Maths.EulerAngles(Rotation);
        set => Rotation = Maths.Euler(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From local to world space. Vectors are rows.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            Refresh();
            return _world;
        }
    }

    public Transform? Parent { get; private set; }

    public int ChildCount => Children.Count;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            OrderChanged();
        }
    }

    private List<Transform> Siblings => Parent?.Children ?? SceneObject.Scene?.RootPlaces ?? [];

    public Transform GetChild(int i) => Children[i];

    /// <summary>Finds a child by its path, such as "Body/Gunlock1". Includes inactive objects.</summary>
    public Transform? Find(string path)
    {
        NeedsLife();
        var place = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[range];
            Transform? next = null;
            foreach (var child in place.Children)
                if (name.SequenceEqual(child.Name))
                {
                    next = child;
                    break;
                }
            if (next is null)
                return null;
            place = next;
        }
        return place;
    }

    /// <param name="keepWorld">True keeps the position in the world, false the local one.</param>
    public void SetParent(Transform? parent, bool keepWorld)
    {
        NeedsLife();
        parent?.NeedsLife();
        if (parent == Parent)
            return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this)
                throw new InvalidOperationException($"{SceneObject} cannot lie below {parent!.SceneObject}, which lies below it.");
        var (matrix, rotation) = keepWorld ? (WorldMatrix, Rotation) : default;
        var scene = SceneObject.Scene;
        Siblings.Remove(this);
        TellAbove();
        Parent = parent;
        World.Current.Moves++;
        if (parent == null)
            scene?.RootPlaces.Add(this);
        else
        {
            parent.Children.Add(this);
            MoveTo(parent.SceneObject.Scene);
        }
        if (keepWorld)
        {
            Position = matrix.Translation;
            Rotation = rotation;
            var above = parent?.WorldMatrix ?? Matrix4x4.Identity;
            LocalScale = Maths.ScaleOf(matrix) / Maths.Max(Maths.ScaleOf(above), 1e-6f);
        }
        Invalidate();
        OrderChanged();
        TellAbove();
        SceneObject.SpreadDoom();
        if (parent is CanvasRect)
            CanvasRect.TakeOver(this);
        if (scene is null != SceneObject.Scene is null)
            SceneObject.ChangeWorlds();
        else
            SceneObject.UpdateActive();
    }

    /// <summary>Attaches a tree that belongs to no scene yet.</summary>
    internal void Hang(Transform parent)
    {
        Parent = parent;
        parent.Children.Add(this);
    }

    /// <summary>Adds a finished copy to its scene and starts it.</summary>
    internal void Enter(Transform? parent, bool keepWorld)
    {
        if (parent != null)
            SetParent(parent, keepWorld);
        else
        {
            World.Current.Landing.Adopt(SceneObject);
            SceneObject.Awaken(SceneObject);
        }
    }

    /// <summary>Creates an empty transform of the same class.</summary>
    internal virtual Transform MakeLike() => new();

    /// <summary>The attributes of a transform in content files, in the order in which they are applied.</summary>
    internal virtual IReadOnlyList<string> PlaceAttributes => ["Position", "Euler", "Scale"];

    internal virtual void SetPlace(string attribute, string text)
    {
        var value = (Vector3)ContentValue.Parse(typeof(Vector3), text);
        if (attribute == "Position")
            LocalPosition = value;
        else if (attribute == "Euler")
            LocalEulerAngles = value;
        else
            LocalScale = value;
    }

    internal void MoveTo(Scene? scene)
    {
        if (ReferenceEquals(SceneObject.Scene, scene))
            return;
        SceneObject.Scene = scene!;
        foreach (var child in Children)
            child.MoveTo(scene);
    }

    /// <summary>Replaces the object's previous transform, including its children, parent and values.</summary>
    internal void Replace(Transform former)
    {
        SceneObject = former.SceneObject;
        SceneObject.Components[SceneObject.Components.IndexOf(former)] = this;
        SceneObject.Transform = this;
        Parent = former.Parent;
        if (Parent != null)
            Parent.Children[Parent.Children.IndexOf(former)] = this;
        else if (SceneObject.Scene != null)
            SceneObject.Scene.RootPlaces[SceneObject.Scene.RootPlaces.IndexOf(former)] = this;
        Children.AddRange(former.Children);
        foreach (var child in Children)
            child.Parent = this;
        (_localPosition, _localRotation, _localScale) = (former._localPosition, former._localRotation, former._localScale);
        (IsCreated, Running, IsAttached) = (former.IsCreated, former.Running, former.IsAttached);
        former.Children.Clear();
        former.IsGone = true;
        Invalidate();
    }

    public void SetFirst() => SiblingIndex = 0;

    public void SetLast() => SiblingIndex = int.MaxValue;

    public Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point, WorldMatrix);

    public Vector3 InverseTransformPoint(Vector3 point) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>Rotates a direction and keeps its length.</summary>
    public Vector3 TransformDirection(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Vector3 InverseTransformDirection(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    public void LookAt(Vector3 point) => LookAt(point, Vector3.UnitY);

    public void LookAt(Vector3 point, Vector3 up) => Rotation = Maths.LookRotation(point - Position, up);

    /// <summary>Sets local position and rotation with a single notification.</summary>
    public void SetLocal(Vector3 position, Quaternion rotation)
    {
        _localPosition = position;
        _localRotation = rotation;
        Invalidate();
    }

    /// <summary>The world position of this object and everything below has changed.</summary>
    internal void Invalidate()
    {
        if (_isStale)
            return;
        _isStale = true;
        Moved?.Invoke();
        foreach (var child in Children)
            child.Invalidate();
    }

    internal void TellAbove()
    {
        for (var place = this; place is not null; place = place.Parent)
            place.BelowChanged?.Invoke();
    }

    /// <summary>The order or number of children has changed.</summary>
    internal virtual void OrderChanged() { }

    /// <summary>Computes the position now if it is controlled by other components, such as a layout.</summary>
    private protected virtual void Settle() { }

    private void Refresh()
    {
        NeedsLife("its place");
        Settle();
        if (!_isStale)
            return;
        var position = LocalPosition;
        var local = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        local.Translation = position;
        _world = Parent is null ? local : local * Parent.WorldMatrix;
        _rotation = Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        _isStale = false;
    }
}
