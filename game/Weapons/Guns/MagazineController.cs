namespace Korvanth.Vashmere.Weapons;

/// <summary>An empty magazine that a hand takes out of the gun and throws away.</summary>
public sealed class MagazineController : Component
{
    /// <summary>In newton metres.</summary>
    private static readonly Vector3 _spin = new(1000, 0, 0);

    /// <summary>The share of the hand's speed that the magazine keeps.</summary>
    private const float KeptSpeed = 1 / 3f;
    private const float Smoothing = 2;

    private enum State
    {
        NotStated,
        Attached,
        Thrown,
    }

    [Field]
    private TransformTRS handOffset = new();

    /// <summary>Seconds until the magazine disappears.</summary>
    [Field]
    private float lifeTime = 3;

    private State _state;
    private float _thrownAt;
    private Vector3 _velocity;
    private Vector3 _previousPosition;

    /// <summary>A copy in the same place. The gun keeps its own, which returns as the new one.</summary>
    public static MagazineController Copy(MeshRenderer magazine)
    {
        var copy = new SceneObject("ThrownMagazine", typeof(MeshRenderer), typeof(BoxCollider)) { Layer = magazine.SceneObject.Layer };
        (copy.Transform.Position, copy.Transform.Rotation) = (magazine.Transform.Position, magazine.Transform.Rotation);
        var look = copy.GetRequireComponent<MeshRenderer>();
        (look.Mesh, look.Material) = (magazine.Mesh, magazine.Material);
        var shape = copy.GetRequireComponent<BoxCollider>();
        (shape.Center, shape.Size, shape.Enabled) = (look.Mesh!.Bounds.Center, look.Mesh.Bounds.Size, false);
        return copy.AddComponent<MagazineController>();
    }

    /// <summary>The hand takes it where it is.</summary>
    public void Grasp(Transform hand)
    {
        handOffset = new()
        {
            pos = hand.InverseTransformPoint(Transform.Position),
            rot = Maths.EulerAngles(Quaternion.Conjugate(hand.Rotation) * Transform.Rotation),
            scale = Transform.LocalScale,
        };
        AttachHand(hand);
    }

    public void AttachHand(Transform hand)
    {
        _state = State.Attached;
        // The magazine may have been thrown before.
        if (GetComponent<Body>() is { } body)
            body.IsKinematic = true;
        Transform.SetParent(hand, keepWorld: false);
        Transform.SetLocal(handOffset.Pos, Maths.Euler(handOffset.Rot.X, handOffset.Rot.Y, handOffset.Rot.Z));
        Transform.LocalScale = handOffset.Scale;
        SceneObject.SetActive(true);
        _previousPosition = Transform.Position;
    }

    /// <summary>It falls into the world, whoever's hand it has left.</summary>
    public void Throw()
    {
        SceneObject.Layer = Layers.Weapon;
        _thrownAt = Time.Now;
        Transform.SetParent(null, keepWorld: true);
        var body = this.GetOrAdd<Body>();
        body.IsKinematic = false;
        body.Velocity = _velocity * KeptSpeed;
        body.AddTorque(_spin);
        if (GetComponent<Collider>() is { } collider)
            collider.Enabled = true;
        _state = State.Thrown;
    }

    protected override void OnFrame()
    {
        if (_state == State.Attached && Time.Delta > 0)
        {
            var seen = (Transform.Position - _previousPosition) / Time.Delta;
            _velocity = Vector3.Lerp(_velocity, seen, Math.Min(1, Smoothing * Time.Delta));
            _previousPosition = Transform.Position;
        }
        else if (_state == State.Thrown && Time.Now - _thrownAt > lifeTime)
            Destroy(SceneObject);
    }
}
