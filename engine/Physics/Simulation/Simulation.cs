using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using static Korvanth.Engine.Solids;

namespace Korvanth.Engine;

/// <summary>
/// The physics simulation of a client. Changes are registered at once but applied in the next step, so that many changes together only need
/// one update.
/// </summary>
internal sealed class Simulation : IBroadPhaseFilter
{
    private static readonly PerApp<Simulation> _current = new(() => new Simulation());

    public static Simulation Current => _current.Value;

    public readonly List<ColliderPart> MovedColliders = [];

    public readonly Joints Joints;

    private readonly HashSet<Collider> _changedColliders = [];
    private readonly HashSet<Body> _changedBodies = [];
    private readonly List<BodyPart> _bodies = [];

    /// <summary>The bodies that take part in steps, in the same order. The limbs of standing people touch nothing, so they do not.</summary>
    private readonly List<BodyPart> _present = [];
    private bool _isPresentStale;
    private readonly Dictionary<ulong, Collider> _byShape = [];
    private readonly ContactReports _contacts = new();
    private readonly TriggerReports _triggers = new();
    private Jitter2.World? _world;
    private bool _isDisturbed;

    private Simulation() => Joints = new(this);

    /// <summary>Positions are being applied after a step.</summary>
    public bool IsWriting { get; private set; }

    public static void Begin(App app)
    {
        app.Simulate = static () => Current.Step();
        if (!app.Options.Headless)
            Task.Run(WarmUp);
    }

    /// <summary>Simulates a hidden falling object, so that the code is compiled before the first real one.</summary>
    private static void WarmUp()
    {
        using var world = new Jitter2.World();
        var ground = world.CreateRigidBody();
        ground.MotionType = MotionType.Static;
        ground.AddShape(new BoxShape(10, 1, 10));
        RigidBody? above = null;
        for (int i = 0; i < 3; i++)
        {
            var limb = world.CreateRigidBody();
            limb.AddShape(new TransformedShape(new CapsuleShape(0.2f, 0.4f), new JVector(0, 0.1f, 0)));
            limb.Position = new(0, 1 + i, 0);
            if (above != null)
            {
                world.CreateConstraint<BallSocket>(above, limb).Initialize(new(0, 0.5f + i, 0));
                world
                    .CreateConstraint<EllipticalConeLimit>(above, limb)
                    .Initialize(JVector.UnitY, JVector.UnitX, Joints.Swing(30), Joints.Swing(40));
                world.CreateConstraint<TwistAngle>(above, limb).Initialize(JVector.UnitY, JVector.UnitY, Joints.Swing(20));
            }
            above = limb;
        }
        for (int i = 0; i < 60; i++)
            world.Step(Time.Step, multiThread: false);
    }

    public void End()
    {
        _world?.Dispose();
        _world = null;
    }

    /// <summary>Whether the simulation has begun and has not ended.</summary>
    public bool HasWorld => _world != null;

    public Jitter2.World World
    {
        get
        {
            if (_world != null)
                return _world;
            _world = new Jitter2.World { Gravity = new JVector(0, -9.81f, 0), BroadPhaseFilter = this };
            _world.PostSubStep += Joints.Weigh;
            // Otherwise every walking person would form a pair with the floor, and each step would check it.
            _world.DynamicTree.Filter = static (a, b) =>
                a is RigidBodyShape { RigidBody: { } one }
                && b is RigidBodyShape { RigidBody: { } other }
                && one != other
                && (one.MotionType == MotionType.Dynamic || other.MotionType == MotionType.Dynamic);
            return _world;
        }
    }

    public void Add(Collider collider)
    {
        // Colliders on most layers are only used for queries.
        if (Layers.MetBy(collider.SceneObject.Layer) != 0)
            _changedColliders.Add(collider);
    }

    public void Remove(Collider collider)
    {
        _changedColliders.Remove(collider);
        if (collider.Part is { } part)
            Forget(part);
        collider.Part = null;
    }

    public void Reshaped(Collider collider)
    {
        if (collider.Part != null || Layers.MetBy(collider.SceneObject.Layer) != 0)
            _changedColliders.Add(collider);
    }

    public void Add(Body body)
    {
        _changedBodies.Add(body);
        foreach (var collider in body.SceneObject.GetComponentsInChildren<Collider>())
            if (collider.IsAttached)
                Add(collider);
    }

    public void Changed(Body body) => _changedBodies.Add(body);

    public void Remove(Body body)
    {
        _changedBodies.Remove(body);
        if (body.Part is not { } part)
            return;
        foreach (var collider in part.Colliders)
            if (collider.IsAttached)
                Add(collider);
        Drop(part);
        _bodies.Remove(part);
        body.Part = null;
    }

    /// <summary>Called when something was removed on which sleeping bodies may have rested.</summary>
    public void Disturb() => _isDisturbed = true;

    private List<BodyPart> Present
    {
        get
        {
            if (_isPresentStale)
            {
                _isPresentStale = false;
                _present.Clear();
                foreach (var part in _bodies)
                    if (part.Rigid != null || part.Colliders.Count > 0)
                        _present.Add(part);
            }
            return _present;
        }
    }

    private void Step()
    {
        ColliderSpace.Current.Settle();
        Reconcile();
        TakeOutLost();
        // While all bodies sleep, a step would change nothing.
        if (_isDisturbed || Present.Exists(IsAwake))
        {
            _isDisturbed = false;
            PushIn();
            World.Step(Time.Step, multiThread: false);
            foreach (var part in Present)
                if (part.Body.Continuous && part.Rigid is { MotionType: MotionType.Dynamic, IsActive: true } rigid)
                    Bounce(part, rigid);
            TakeOut();
            Joints.Break();
            _contacts.Report(Present, _byShape);
        }
        _triggers.Report(Present);
    }

    private static bool IsAwake(BodyPart part) =>
        part.Rigid is { } rigid && (rigid.IsActive || part.Body.IsKinematic || part.Body.IsMovedByHand || part.Body.IsPushed);

    /// <summary>
    /// Removes bodies whose position or velocity is not a finite number, because they would affect all others. They return when they are
    /// enabled again.
    /// </summary>
    private void TakeOutLost()
    {
        for (var i = Present.Count - 1; i >= 0; i--)
        {
            var part = _present[i];
            if (part.Rigid == null || !IsLost(part))
                continue;
            GiveUp(part.Body);
            Drop(part);
            _bodies.Remove(part);
            part.Body.Part = null;
        }
    }

    private static void GiveUp(Body body)
    {
        EngineLog.Warning($"{body} has no place or speed any more and takes no part in physics.");
        body.TakeSpeeds(Vector3.Zero, Vector3.Zero);
    }

    /// <summary>The squares of very large numbers are also infinite.</summary>
    private static bool HasPlace(Transform transform) =>
        float.IsFinite(transform.Position.LengthSquared()) && float.IsFinite(transform.Rotation.LengthSquared());

    private static bool IsLost(BodyPart part)
    {
        var (body, rigid) = (part.Body, part.Rigid!);
        var place = body.IsMovedByHand ? body.Transform.Position : V(rigid.Position);
        var speed = body.IsPushed ? body.Velocity + body.AngularVelocity : V(rigid.Velocity) + V(rigid.AngularVelocity);
        return !float.IsFinite(place.LengthSquared() + speed.LengthSquared());
    }

    private void Reconcile()
    {
        foreach (var collider in _changedColliders)
            Place(collider);
        _changedColliders.Clear();
        foreach (var body in _changedBodies)
            Rebuild(body);
        if (_changedBodies.Count > 0)
        {
            _bodies.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
            Joints.FindReturned();
            _isPresentStale = true;
        }
        _changedBodies.Clear();
        Joints.CreateConstraints();
    }

    private void Place(Collider collider)
    {
        if (collider.Part is { } old)
            Forget(old);
        collider.Part = null;
        if (!collider.IsAttached || Layers.MetBy(collider.SceneObject.Layer) == 0)
            return;
        var part = collider.Part = new ColliderPart(this, collider);
        part.Owner = collider.Body;
        if (part.Owner is not null)
        {
            _changedBodies.Add(part.Owner);
            return;
        }
        if (collider.IsTrigger || !HasPlace(collider.Transform))
            return;
        var (place, turn) = (collider.Transform.Position, collider.Transform.Rotation);
        part.Rigid = World.CreateRigidBody();
        part.Rigid.MotionType = MotionType.Static;
        part.Rigid.Position = J(place);
        part.Rigid.Orientation = J(turn);
        ApplySurface(part.Rigid, collider);
        foreach (var shape in Of(collider, place, turn))
        {
            _byShape[shape.ShapeId] = collider;
            part.Shapes.Add(shape.ShapeId);
            part.Rigid.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }
    }

    [PerProcess]
    private static readonly Surface _plain = new();

    private static void ApplySurface(RigidBody rigid, Collider collider)
    {
        var surface = collider.Surface ?? _plain;
        rigid.Friction = MathF.Max(0, surface.Friction);
        rigid.Restitution = Math.Clamp(surface.Bounce, 0, 1);
    }

    private void Forget(ColliderPart part)
    {
        foreach (var shape in part.Shapes)
            _byShape.Remove(shape);
        if (part.Rigid != null)
        {
            World.Remove(part.Rigid);
            _isDisturbed = true;
        }
        if (part.IsMoved)
            MovedColliders.Remove(part);
        if (part.Owner is { IsAttached: true })
            _changedBodies.Add(part.Owner);
    }

    private void Rebuild(Body body)
    {
        if (!body.IsAttached)
            return;
        var part = body.Part;
        if (part == null)
            _bodies.Add(part = body.Part = new BodyPart(body));
        else
            Drop(part);
        part.Colliders.Clear();
        foreach (var collider in body.SceneObject.GetComponentsInChildren<Collider>())
            if (collider.IsAttached && collider.Part != null && ReferenceEquals(collider.Part.Owner, body))
                part.Colliders.Add(collider);
        part.Depth = 0;
        part.HasBodyAbove = false;
        for (var above = body.Transform.Parent; above != null; above = above.Parent)
        {
            part.Depth++;
            part.HasBodyAbove |= above.SceneObject.GetComponent<Body>() != null;
        }
        var solid = part.Colliders.Exists(static c => !c.IsTrigger);
        if (body.IsKinematic && !(body.DetectCollisions && solid))
            return;
        if (!HasPlace(body.Transform))
        {
            GiveUp(body);
            return;
        }
        Build(part);
    }

    private void Build(BodyPart part)
    {
        var body = part.Body;
        var (place, turn) = (body.Transform.Position, body.Transform.Rotation);
        var rigid = part.Rigid = World.CreateRigidBody();
        part.Center = CenterOfMass(part, place, turn);
        var center = place + Vector3.Transform(part.Center, turn);
        rigid.Position = J(center);
        rigid.Orientation = J(turn);
        foreach (var collider in part.Colliders)
        {
            if (collider.IsTrigger)
                continue;
            foreach (var shape in Of(collider, center, turn))
            {
                _byShape[shape.ShapeId] = collider;
                collider.Part!.Shapes.Add(shape.ShapeId);
                rigid.AddShape(shape, MassInertiaUpdateMode.Preserve);
            }
            ApplySurface(rigid, collider);
        }
        var mass = MathF.Max(body.Mass, 1e-3f);
        if (body.GivenInertia is { } given)
        {
            var inertia = Maths.Max(given, 1e-6f);
            rigid.SetMassInertia(JSymmetricMatrix.CreateScale(inertia.X, inertia.Y, inertia.Z), mass);
        }
        else
            rigid.SetMassInertia(mass);
        var inverse = rigid.InverseInertia;
        part.Inertia = new(1 / MathF.Max(inverse.M11, 1e-9f), 1 / MathF.Max(inverse.M22, 1e-9f), 1 / MathF.Max(inverse.M33, 1e-9f));
        rigid.MotionType = body.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        part.Tune();
        body.IsMovedByHand = true;
        body.IsPushed = true;
    }

    private static Vector3 CenterOfMass(BodyPart part, Vector3 place, Quaternion turn)
    {
        var (sum, total) = (Vector3.Zero, 0f);
        foreach (var collider in part.Colliders)
            if (!collider.IsTrigger)
                foreach (var shape in Of(collider, place, turn))
                {
                    shape.CalculateMassInertia(out _, out var center, out var mass);
                    sum += V(center) * mass;
                    total += mass;
                }
        return total > 1e-9f ? sum / total : Vector3.Zero;
    }

    private void Drop(BodyPart part)
    {
        Joints.RemoveConstraints(part.Body);
        _isPresentStale = true;
        if (part.Rigid != null)
        {
            World.Remove(part.Rigid);
            _isDisturbed = true;
        }
        part.Rigid = null;
        foreach (var collider in part.Colliders)
            if (collider.Part is { } own)
            {
                foreach (var shape in own.Shapes)
                    _byShape.Remove(shape);
                own.Shapes.Clear();
            }
    }

    private void PushIn()
    {
        foreach (var part in MovedColliders)
        {
            part.IsMoved = false;
            if (part.Collider.Body != null)
            {
                _changedColliders.Add(part.Collider); // it has been hung below a body
                continue;
            }
            if (part.Rigid == null || !HasPlace(part.Collider.Transform))
            {
                _changedColliders.Add(part.Collider); // it had no place before, or has none now
                continue;
            }
            part.Rigid.Position = J(part.Collider.Transform.Position);
            part.Rigid.Orientation = J(part.Collider.Transform.Rotation);
        }
        MovedColliders.Clear();
        var iterations = 6;
        foreach (var part in Present)
        {
            if (part.Rigid is not { } rigid)
                continue;
            var body = part.Body;
            iterations = Math.Clamp(body.SolverIterations, iterations, 64);
            if (body.IsMovedByHand)
            {
                var (place, turn) = (body.Transform.Position, body.Transform.Rotation);
                rigid.Position = J(place + Vector3.Transform(part.Center, turn));
                rigid.Orientation = J(turn);
                rigid.SetActivationState(true);
                body.IsMovedByHand = false;
            }
            if (body.IsKinematic)
                Steer(part, rigid);
            else if (body.IsPushed)
            {
                rigid.Velocity = J(body.Velocity);
                rigid.AngularVelocity = J(Limited(body.AngularVelocity, body.MaxAngularSpeed));
                rigid.SetActivationState(true);
            }
            body.IsPushed = false;
            (part.VelocityBefore, part.AngularVelocityBefore) = (V(rigid.Velocity), V(rigid.AngularVelocity));
        }
        World.SolverIterations = (iterations, 4);
        // With larger steps, ragdolls would be torn apart for a moment.
        World.SubstepCount = Joints.HasActive ? 3 : 1;
    }

    /// <summary>Continuous collision stops a body before the contact, so the bounce must be computed here.</summary>
    private static void Bounce(BodyPart part, RigidBody rigid)
    {
        const float slow = 1;
        foreach (var arbiter in rigid.Contacts)
        {
            ref var contact = ref arbiter.Handle.Data;
            if (contact.UsageMask == 0)
                continue;
            var isSecond = ReferenceEquals(arbiter.Body2, rigid);
            var other = isSecond ? arbiter.Body1 : arbiter.Body2;
            var away = V(contact.Contact0.Normal) * (isSecond ? 1 : -1);
            var speed = -Vector3.Dot(part.VelocityBefore - V(other.Velocity), away);
            var wanted = speed * MathF.Max(rigid.Restitution, other.Restitution);
            var missing = wanted - Vector3.Dot(V(rigid.Velocity) - V(other.Velocity), away);
            if (speed > slow && missing > 0)
                rigid.Velocity += J(away * missing);
        }
    }

    /// <summary>A kinematic body moves evenly to its target, so that it pushes other objects.</summary>
    private static void Steer(BodyPart part, RigidBody rigid)
    {
        var body = part.Body;
        var (place, turn) = (body.Transform.Position, body.Transform.Rotation);
        var (goal, goalTurn) = (body.TargetPosition ?? place, body.TargetRotation ?? turn);
        var spin = goalTurn * Quaternion.Conjugate(turn);
        var sign = spin.W < 0 ? -2 : 2;
        var move = goal + Vector3.Transform(part.Center, goalTurn) - place - Vector3.Transform(part.Center, turn);
        rigid.Velocity = J(move / Time.Step);
        rigid.AngularVelocity = J(new Vector3(spin.X, spin.Y, spin.Z) * sign / Time.Step);
    }

    private static Vector3 Limited(Vector3 v, float most)
    {
        var length = v.Length();
        return length > most ? v * (most / length) : v;
    }

    private void TakeOut()
    {
        IsWriting = true;
        foreach (var part in Present)
        {
            if (part.Rigid is not { } rigid)
                continue;
            var body = part.Body;
            if (body.IsKinematic)
            {
                if (body.TargetPosition is { } position)
                    body.Transform.Position = position;
                if (body.TargetRotation is { } rotation)
                    body.Transform.Rotation = rotation;
                body.TargetPosition = null;
                body.TargetRotation = null;
                continue;
            }
            if (!rigid.IsActive && !part.HasBodyAbove)
            {
                body.TakeSpeeds(Vector3.Zero, Vector3.Zero);
                continue;
            }
            body.TakeSpeeds(V(rigid.Velocity), Limited(V(rigid.AngularVelocity), body.MaxAngularSpeed));
            var turn = V(rigid.Orientation);
            Write(body.Transform, V(rigid.Position) - Vector3.Transform(part.Center, turn), turn);
        }
        IsWriting = false;
        // Stores the current positions, so that later changes by code are noticed.
        foreach (var part in Present)
            _ = part.Body.Transform.WorldMatrix;
    }

    private static void Write(Transform transform, Vector3 place, Quaternion turn)
    {
        var above = transform.Parent;
        if (above == null)
            transform.SetLocal(place, turn);
        else
            transform.SetLocal(above.InverseTransformPoint(place), Maths.Normalize(Quaternion.Conjugate(above.Rotation) * turn));
    }

    /// <summary>Decides whether two shapes can collide.</summary>
    public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b)
    {
        if (a is not RigidBodyShape x || b is not RigidBodyShape y)
            return false;
        if (!_byShape.TryGetValue(x.ShapeId, out var one) || !_byShape.TryGetValue(y.ShapeId, out var other))
            return false;
        if (!Layers.Meet(one.SceneObject.Layer, other.SceneObject.Layer))
            return false;
        var (body, otherBody) = (one.Part?.Owner, other.Part?.Owner);
        if (body is { DetectCollisions: false } || otherBody is { DetectCollisions: false })
            return false;
        return body is null || otherBody is null || !Joints.Separate(body, otherBody);
    }
}
