namespace Korvanth.Vashmere.Weapons;

/// <summary>A magazine that the hand takes out and throws away. Animations call its methods by name.</summary>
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

    public void Throw()
    {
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
