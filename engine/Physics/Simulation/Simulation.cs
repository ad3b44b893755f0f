/*
 * Connects the objects of a client with a physics world. Begin hooks Step into the app, which
 * calls it for each physics step. Step first applies pending changes to the bodies, then, unless
 * everything sleeps, copies poses and speeds into the world, advances it, corrects bounces, writes
 * the results back, breaks overloaded joints and reports contacts. Triggers are reported in either
 * case. The world is created when it is first read and asks Filter which shapes may collide.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using static Korvanth.Engine.Solids;

namespace Korvanth.Engine;

/// <summary>
/// The physics simulation of a client. In each step it takes the positions of the objects, moves the bodies, and gives the new positions back.
/// </summary>
internal sealed class Simulation : IBroadPhaseFilter
{
    private static readonly PerApp<Simulation> _current = new(() => new Simulation());

    public static Simulation Current => _current.Value;

    /// <summary>
    /// Filled by ColliderPart.Moved, whose IsMoved flag keeps a collider from being listed twice,
    /// and emptied by ReadObjects.
    /// </summary>
    public readonly List<ColliderPart> MovedColliders = [];

    public readonly Bodies Bodies;
    public readonly LimbJoints Joints;

    private readonly ContactReports _contacts = new();
    private readonly TriggerReports _triggers = new();
    private Jitter2.World? _world;
    private bool _isDisturbed;

    private Simulation() => (Bodies, Joints) = (new(this), new(this));

    /// <summary>Positions are being applied after a step.</summary>
    public bool IsWriting { get; private set; }

    public static void Begin(App app)
    {
        // Current is looked up at each call, so the delegate works with whichever client is
        // current then.
        app.Simulate = static () => Current.Step();
        if (!app.Options.Headless)
            Task.Run(WarmUp);
    }

    /// <summary>Simulates a hidden falling object, so that the code is compiled before the first real one.</summary>
    private static void WarmUp()
    {
        // A separate world, so nothing here touches the client's own. It uses the same kinds of
        // constraints as real joints.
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
                // The joint lies halfway between two limbs: for i = 1 they are at heights 1 and 2,
                // and the joint is at 1.5.
                world.CreateConstraint<BallSocket>(above, limb).Initialize(new(0, 0.5f + i, 0));
                world
                    .CreateConstraint<EllipticalConeLimit>(above, limb)
                    .Initialize(JVector.UnitY, JVector.UnitX, LimbJoints.Swing(30), LimbJoints.Swing(40));
                world.CreateConstraint<TwistAngle>(above, limb).Initialize(JVector.UnitY, JVector.UnitY, LimbJoints.Swing(20));
            }
            above = limb;
        }
        for (int i = 0; i < 60; i++)
            world.Step(Time.Step, multiThread: false);
    }

    public void End()
    {
        _world?.Dispose();
        // HasWorld becomes false, which stops LimbJoints from removing constraints of a disposed
        // world.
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
            // The loads of joints are measured inside World.Step, before Joints.Break reads them.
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

    /// <summary>Called when something was removed on which sleeping bodies may have rested.</summary>
    public void Disturb() => _isDisturbed = true;

    private void Step()
    {
        ColliderSpace.Current.Settle();
        Bodies.ApplyChanges();
        Bodies.RemoveLost();
        // While all bodies sleep, a step would change nothing.
        if (_isDisturbed || Bodies.Present.Exists(IsAwake))
        {
            // Cleared before the work, so that a disturbance during this step, such as a breaking
            // joint, causes another step.
            _isDisturbed = false;
            ReadObjects();
            World.Step(Time.Step, multiThread: false);
            foreach (var part in Bodies.Present)
                if (part.Body.Continuous && part.Rigid is { MotionType: MotionType.Dynamic, IsActive: true } rigid)
                    Bounce(part, rigid);
            WriteObjects();
            Joints.Break();
            _contacts.Report(Bodies.Present, Bodies.ByShape);
        }
        // Outside the condition, because an object that sleeps inside a trigger must still be
        // reported as staying.
        _triggers.Report(Bodies.Present);
    }

    /// <summary>
    /// A simulated kinematic body counts as awake even without a target. Moved or pushed bodies
    /// count too, because ReadObjects has yet to pass their changes on.
    /// </summary>
    private static bool IsAwake(BodyPart part) =>
        part.Rigid is { } rigid && (rigid.IsActive || part.Body.IsKinematic || part.Body.IsMovedByHand || part.Body.IsPushed);

    private void ReadObjects()
    {
        foreach (var part in MovedColliders)
        {
            // Reset first, so that the next movement lists the collider again.
            part.IsMoved = false;
            if (part.Collider.Body != null)
            {
                Bodies.Changed(part.Collider); // it has been hung below a body
                continue;
            }
            if (part.Rigid == null || !Bodies.HasFinitePlace(part.Collider.Transform))
            {
                Bodies.Changed(part.Collider); // it had no place before, or has none now
                continue;
            }
            part.Rigid.Position = J(part.Collider.Transform.Position);
            part.Rigid.Orientation = J(part.Collider.Transform.Rotation);
        }
        MovedColliders.Clear();
        var iterations = 6;
        foreach (var part in Bodies.Present)
        {
            if (part.Rigid is not { } rigid)
                continue;
            var body = part.Body;
            // Takes the highest wish of all simulated bodies, from 6 to 64. The running value is
            // the lower bound, so 10 followed by 8 stays 10, and 100 gives 64.
            iterations = Math.Clamp(body.SolverIterations, iterations, 64);
            if (body.IsMovedByHand)
            {
                var (place, turn) = (body.Transform.Position, body.Transform.Rotation);
                // The world stores the centre of mass, not the object's origin. WriteObjects
                // subtracts the same offset again.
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
            // Also cleared for kinematic bodies, whose speeds come from Steer. The speeds stored
            // next are those before the step, which Bounce needs because the solver changes them.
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
        // Impacts at this speed or below get no extra bounce, so that resting bodies do not
        // tremble.
        const float slow = 1;
        foreach (var arbiter in rigid.Contacts)
        {
            ref var contact = ref arbiter.Handle.Data;
            if (contact.UsageMask == 0)
                continue;
            var isSecond = ReferenceEquals(arbiter.Body2, rigid);
            var other = isSecond ? arbiter.Body1 : arbiter.Body2;
            // The normal points from the first body to the second, so it is turned to point from
            // the other body towards this one.
            var away = V(contact.Contact0.Normal) * (isSecond ? 1 : -1);
            var speed = -Vector3.Dot(part.VelocityBefore - V(other.Velocity), away);
            var wanted = speed * MathF.Max(rigid.Restitution, other.Restitution);
            // Only what the solver has not already given is added. A body that hits resting ground
            // at 5 with a restitution of 0.5 should leave at 2.5; if it now leaves at 2, then 0.5
            // is missing.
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
        // Without a target the goal is the current pose, so the speeds become zero and the body
        // stands still.
        var (goal, goalTurn) = (body.TargetPosition ?? place, body.TargetRotation ?? turn);
        var spin = goalTurn * Quaternion.Conjugate(turn);
        // The vector part of the quaternion is the axis times the sine of half the angle, so twice
        // that is nearly the angle: 0.1743 instead of 0.1745 for 10 degrees. A negative W means
        // the long way round, and the changed sign picks the short one.
        var sign = spin.W < 0 ? -2 : 2;
        // The path of the centre of mass, which moves even when the object only turns. A centre at
        // (1, 0, 0), turned by 180 degrees around Y, moves by (-2, 0, 0).
        var move = goal + Vector3.Transform(part.Center, goalTurn) - place - Vector3.Transform(part.Center, turn);
        rigid.Velocity = J(move / Time.Step);
        rigid.AngularVelocity = J(new Vector3(spin.X, spin.Y, spin.Z) * sign / Time.Step);
    }

    private static Vector3 Limited(Vector3 v, float most)
    {
        // A zero vector is returned as it is, so nothing is divided by zero unless the limit is
        // negative.
        var length = v.Length();
        return length > most ? v * (most / length) : v;
    }

    private void WriteObjects()
    {
        IsWriting = true;
        foreach (var part in Bodies.Present)
        {
            if (part.Rigid is not { } rigid)
                continue;
            var body = part.Body;
            if (body.IsKinematic)
            {
                // The object gets its exact target, not the place the solver computed. Targets are
                // then cleared, so each one lasts for a single step.
                if (body.TargetPosition is { } position)
                    body.Transform.Position = position;
                if (body.TargetRotation is { } rotation)
                    body.Transform.Rotation = rotation;
                body.TargetPosition = null;
                body.TargetRotation = null;
                continue;
            }
            // A sleeping body keeps its transform. One below another body is still written,
            // because its parent may have moved and would drag it along.
            if (!rigid.IsActive && !part.HasBodyAbove)
            {
                body.TakeSpeeds(Vector3.Zero, Vector3.Zero);
                continue;
            }
            body.TakeSpeeds(V(rigid.Velocity), Limited(V(rigid.AngularVelocity), body.MaxAngularSpeed));
            var turn = V(rigid.Orientation);
            // Write converts to the parent's space, so a parent must already have its new pose
            // when its child is written.
            Write(body.Transform, V(rigid.Position) - Vector3.Transform(part.Center, turn), turn);
        }
        IsWriting = false;
        // Stores the current positions, so that later changes by code are noticed.
        foreach (var part in Bodies.Present)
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
        // Shapes that are not registered with a collider collide with nothing.
        if (!Bodies.ByShape.TryGetValue(x.ShapeId, out var one) || !Bodies.ByShape.TryGetValue(y.ShapeId, out var other))
            return false;
        if (!LayerTable.Meet(one.SceneObject.Layer, other.SceneObject.Layer))
            return false;
        // The owner is null for a collider of the static world. Joints separate only two bodies,
        // so the last check is skipped for it.
        var (body, otherBody) = (one.Part?.Owner, other.Part?.Owner);
        if (body is { DetectCollisions: false } || otherBody is { DetectCollisions: false })
            return false;
        return body is null || otherBody is null || !Joints.Separate(body, otherBody);
    }
}
