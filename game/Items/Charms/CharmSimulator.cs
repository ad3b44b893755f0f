namespace Korvanth.Vashmere.Items;

/// <summary>
/// Simulates the physics of a charm with an invisible copy that is six times larger. Its mount follows the visible one with a delay and a
/// limited speed, so that the charm does not fly around when the player turns quickly.
/// </summary>
public sealed class CharmSimulator : Component
{
    private const float Size = 6;
    private const float Delay = 0.05f;
    private const int MostSamples = 15;

    /// <summary>The inertia of the chain's links. It has to be set, because they have no collider.</summary>
    private static readonly Vector3 _linkInertia = new(0.002f);

    /// <summary>The part of the target's movement that the mount follows, from 0 to 1.</summary>
    [Field]
    private float _velocityMult = 0.3f;

    [Field]
    private float _maxVelocity = 2;

    [Field]
    private float _maxAngVelocity = 4;

    [Field]
    private int _solverIterations = 6;

    /// <summary>The highest speed of the mount, in metres per second.</summary>
    [Field]
    private float _velocityLimit = 0.5f;

    /// <summary>The highest turning speed of the mount, in degrees per second.</summary>
    [Field]
    private float _angularSpeed = 180;

    private readonly List<(Vector3 Position, Quaternion Rotation)> _restPose = [];
    private readonly List<TargetSample> _samples = [];
    private Body[] _bodies = [];
    private Body _rootBody = null!;
    private Transform _target = null!;
    private MeshCollider _meshCollider = null!;
    private BoxCollider _boxCollider = null!;
    private Vector3 _lastTargetPosition;
    private Quaternion _fallbackRotation;

    private readonly record struct TargetSample(Vector3 Position, Quaternion Rotation, float Time);

    public Transform Root { get; private set; } = null!;
    public CharmMap Map { get; private set; } = null!;

    /// <summary>The body of the charm itself, without its ring.</summary>
    public Body Body { get; private set; } = null!;
    public CollisionSensor Sensor { get; private set; } = null!;

    protected override void OnCreated()
    {
        Root = Transform;
        Root.LocalScale = new(Size);
        foreach (var renderer in GetComponentsInChildren<MeshRenderer>(inactive: true))
            DestroyNow(renderer);
        foreach (var corrector in GetComponentsInChildren<JointCorrector>(inactive: true))
            DestroyNow(corrector);
        SceneObject.Name = nameof(CharmSimulator);
    }

    /// <param name="target">The mount of the visible charm.</param>
    public void Initialize(Transform target)
    {
        _target = target;
        Map = this.GetRequireComponent<CharmMap>();
        Map.Initialize();
        _rootBody = this.GetRequireComponent<Body>();
        _bodies = GetComponentsInChildren<Body>();
        foreach (var part in Map.Parts)
            _restPose.Add((part.LocalPosition, part.LocalRotation));
        Body = Map.Body.GetRequireComponent<Body>();
        Sensor = Body.AddComponent<CollisionSensor>();
        _meshCollider = Body.GetRequireComponent<MeshCollider>();
        _boxCollider = Body.GetRequireComponent<BoxCollider>();
        _meshCollider.Enabled = _boxCollider.Enabled = false;
        foreach (var body in _bodies)
        {
            if (body.GetComponent<Collider>() == null)
                body.InertiaTensor = _linkInertia;
            // Connect the joint again, because the parts were scaled after it was created.
            if (body.GetComponent<LimbJoint>() is { } joint)
                joint.ConnectedBody = joint.ConnectedBody;
        }
        SceneObject.SetActive(false);
    }

    /// <param name="useMeshCollider">Uses the exact shape for collisions instead of a box.</param>
    public void SetMesh(Mesh mesh, bool useMeshCollider)
    {
        _meshCollider.Mesh = mesh;
        (_boxCollider.Center, _boxCollider.Size) = (mesh.Bounds.Center, mesh.Bounds.Size);
        (_meshCollider.Enabled, _boxCollider.Enabled) = (useMeshCollider, !useMeshCollider);
    }

    /// <summary>Moves the simulation to the visible charm and stops all movement.</summary>
    public void ResetToTarget()
    {
        SceneObject.SetActive(true);
        Root.Position = _lastTargetPosition = _target.Position;
        Root.Rotation = _fallbackRotation = _target.Rotation;
        Rest();
    }

    public void Hide()
    {
        Rest();
        SceneObject.SetActive(false);
    }

    private void Rest()
    {
        for (var i = 0; i < _restPose.Count; i++)
            Map.Parts[i].SetLocal(_restPose[i].Position, _restPose[i].Rotation);
        foreach (var body in _bodies)
            (body.Velocity, body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        _samples.Clear();
    }

    protected override void OnLateFrame()
    {
        _samples.Add(new(_target.Position, _target.Rotation, Time.Now));
        if (_samples.Count > MostSamples)
            _samples.RemoveAt(0);
    }

    protected override void OnPhysicsStep()
    {
        var (position, rotation) = TargetAt(Time.Now - Delay);
        Follow(position - _lastTargetPosition, rotation);
        _lastTargetPosition = position;
        foreach (var body in _bodies)
            body.MaxAngularSpeed = _maxAngVelocity;
        Body.SolverIterations = _solverIterations;
        if (Body.Velocity.Length() > _maxVelocity)
            Body.Velocity = Maths.Normalize(Body.Velocity) * _maxVelocity;
    }

    private (Vector3 Position, Quaternion Rotation) TargetAt(float time)
    {
        if (_samples.Count == 0 || time < _samples[0].Time)
            return (_lastTargetPosition, _fallbackRotation);
        for (var i = 0; i < _samples.Count - 1; i++)
        {
            var (a, b) = (_samples[i], _samples[i + 1]);
            if (time >= b.Time)
                continue;
            var share = (time - a.Time) / (b.Time - a.Time);
            return (Vector3.Lerp(a.Position, b.Position, share), Maths.Slerp(a.Rotation, b.Rotation, share));
        }
        return (_samples[^1].Position, _samples[^1].Rotation);
    }

    private void Follow(Vector3 way, Quaternion rotation)
    {
        var move = way * _velocityMult;
        var longest = _velocityLimit * Time.Step;
        if (move.Length() >= longest)
            move = Maths.Normalize(move) * longest;
        _rootBody.MovePosition(Root.Position + move);
        var current = Root.Rotation;
        var angle = Maths.Angle(current, rotation);
        var share = angle > float.Epsilon ? MathF.Min(angle, _angularSpeed * Time.Step) / angle : 0;
        _rootBody.MoveRotation(Maths.Slerp(current, rotation, share));
    }
}
