namespace Korvanth.Vashmere.Player.Test;

/// <summary>Applies test hits to a character, to tune the joints of its ragdoll.</summary>
public sealed class TestRagdollController : Component
{
    /// <summary>Converts the strength of a test hit into a force.</summary>
    private const float ForceScale = 1468;

    /// <summary>The number of physics steps over which a hit is spread.</summary>
    public int ImpulseAssignmentUpdates = 3;
    public float RigidAngularDrag = 0.6f;

    private readonly List<Body> _bodies = [];

    /// <summary>The first position and rotation of each body.</summary>
    private readonly List<(Vector3 Position, Quaternion Rotation)> _startPose = [];
    private BipedMap _biped = null!;
    private Animator _animator = null!;
    private Vector3 _startPosition;
    private Quaternion _startRotation;
    private int _step = 10000;
    private Vector3 _pendingForce;
    private Body? _pendingBody;

    protected override void OnCreated()
    {
        _biped = this.GetRequireComponent<BipedMap>();
        _animator = this.GetOrAdd<Animator>();
        (_startPosition, _startRotation) = (Transform.Position, Transform.Rotation);
        foreach (var body in _biped.Hip!.GetComponentsInChildren<Body>(inactive: true))
        {
            body.AngularDrag = RigidAngularDrag;
            _bodies.Add(body);
            _startPose.Add((body.Transform.Position, body.Transform.Rotation));
        }
    }

    public void Hit(Vector3 force, BipedBone bone)
    {
        Stop();
        if (_biped.GetBone(bone)!.GetComponent<Body>() is not { } struck)
            return;
        (_step, _pendingForce, _pendingBody) = (0, force, struck);
        struck.AddForce(force * ForceScale / ImpulseAssignmentUpdates);
    }

    private void Stop()
    {
        foreach (var body in _bodies)
            body.AngularVelocity = body.InertiaTensor = body.Velocity = Vector3.Zero;
    }

    protected override void OnPhysicsStep()
    {
        if (_step >= ImpulseAssignmentUpdates)
            return;
        _pendingBody!.AddForce(_pendingForce / ImpulseAssignmentUpdates, ForceKind.Impulse);
        _step++;
    }

    /// <summary>Moves the character back to its start without an animated pose.</summary>
    public void ResetPose() => Reset(isAnimated: false);

    public void ResetAnimated() => Reset(isAnimated: true);

    private void Reset(bool isAnimated)
    {
        (Transform.Position, Transform.Rotation) = (_startPosition, _startRotation);
        foreach (var (body, pose) in _bodies.Zip(_startPose))
            (body.Transform.Position, body.Transform.Rotation) = pose;
        Stop();
        _animator.Enabled = isAnimated;
    }
}

/// <summary>The settings for the next test hit.</summary>
public sealed class RagdollTester : Component
{
    [Field]
    public BipedBone TargetBone;

    [Field]
    public float TargetImpulse;

    /// <summary>The hit goes where it looks.</summary>
    [Field]
    public Transform HitDirector = null!;
    public TestRagdollController? RagdollController;
    public BipedMap? BipedMap;
    public RagdollController? RagdollControl;
}
