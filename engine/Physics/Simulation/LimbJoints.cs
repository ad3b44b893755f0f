/*
 * Turns joint components into constraints of the physics world and takes them out again. Added
 * joints wait in a set of changes until CreateConstraints builds them; a joint whose bodies are
 * not both simulated stays known but inactive, and FindReturned queues it again later. During a
 * world step, Weigh records the loads after each substep, and Break compares them with the limits
 * once the step is over. Pairs held apart by a joint are kept here too, and the simulation's
 * collision filter asks for them through Separate.
 */
using Jitter2.Dynamics.Constraints;
using static Korvanth.Engine.Solids;

namespace Korvanth.Engine;

/// <summary>The joints of a simulation. A joint is active while both of its bodies are simulated.</summary>
internal sealed class LimbJoints(Simulation simulation)
{
    private readonly List<LimbJoint> _all = [];
    private readonly List<LimbJoint> _active = [];
    private readonly HashSet<LimbJoint> _changed = [];

    /// <summary>The pairs of bodies that do not collide, because a joint connects them.</summary>
    private readonly HashSet<(Body, Body)> _apart = [];
    private bool _hasLostBody;

    public bool HasActive => _active.Count > 0;

    public void Add(LimbJoint joint) => _changed.Add(joint);

    public void Remove(LimbJoint joint)
    {
        _changed.Remove(joint);
        // IsKnown mirrors membership in the list of all joints, which saves a search and prevents
        // duplicates.
        if (joint.IsKnown)
            _all.Remove(joint);
        joint.IsKnown = false;
        RemoveConstraints(joint);
    }

    /// <summary>Called when a body has been destroyed. Its joints are removed after the next step.</summary>
    public void OnBodyDestroyed() => _hasLostBody = true;

    /// <summary>Whether a joint keeps these bodies from colliding.</summary>
    public bool Separate(Body body, Body other) => _apart.Contains((body, other)) || _apart.Contains((other, body));

    /// <summary>Finds inactive joints whose bodies are simulated again.</summary>
    public void FindReturned()
    {
        // Only the connected body is tested here. CreateConstraint tests both, so a joint whose
        // own body is still missing is queued but stays inactive.
        foreach (var joint in _all)
            if (joint is { Part: null, ConnectedBody.Part.Rigid: not null })
                _changed.Add(joint);
    }

    /// <summary>Puts all joints that have changed into the simulation.</summary>
    public void CreateConstraints()
    {
        foreach (var joint in _changed)
            CreateConstraint(joint);
        _changed.Clear();
    }

    private void CreateConstraint(LimbJoint joint)
    {
        // Old constraints go first, so a joint that changes while active is rebuilt and not
        // doubled.
        RemoveConstraints(joint);
        if (!joint.IsAttached)
            return;
        // The joint is listed before its bodies are checked, because FindReturned must be able to
        // find it while it is inactive.
        if (!joint.IsKnown)
            _all.Add(joint);
        joint.IsKnown = true;
        var (body, other) = (joint.GetComponent<Body>(), joint.ConnectedBody);
        if (body == null || other == null)
            return;
        var (rigid, otherRigid) = (body.Part?.Rigid, other.Part?.Rigid);
        if (rigid == null || otherRigid == null)
            return;
        if (!joint.EnableCollision)
            _apart.Add((body, other));
        var part = joint.Part = new JointPart(body, other);
        _active.Add(joint);
        // The limits are created in the pose in which the bodies were connected, because their angles are relative to it.
        var (orientation, position) = (rigid.Orientation, rigid.Position);
        var otherTurn = other.Transform.Rotation;
        var turn = otherTurn * joint.RestTurn;
        var pivot = other.Transform.TransformPoint(joint.ConnectedAnchor);
        var scale = Maths.ScaleOf(body.Transform.WorldMatrix);
        rigid.Orientation = J(turn);
        // A rigid body's position is its centre of mass, so this places the anchor exactly on the
        // pivot. Without rotation, with a pivot at height 3, a centre at 0.5, an anchor at 1 and a
        // scale of 2, the height is 3 + 0.5 - 2 = 1.5.
        rigid.Position = J(pivot + Vector3.Transform(body.Part!.Center - joint.Anchor * scale, turn));
        part.Ball = simulation.World.CreateConstraint<BallSocket>(otherRigid, rigid);
        part.Ball.Initialize(J(pivot));
        (part.Ball.Softness, part.Ball.Bias) = (0, 0.3f);
        var axis = Vector3.Transform(Maths.Normalize(joint.Axis), turn);
        var swing = Vector3.Transform(Maths.Normalize(joint.SwingAxis), turn);
        // Zero if an axis is missing or both are parallel. The cone then has no second direction
        // and is left out.
        var tilt = Maths.Normalize(Vector3.Cross(axis, swing));
        if (tilt != Vector3.Zero)
        {
            var cone = simulation.World.CreateConstraint<EllipticalConeLimit>(otherRigid, rigid);
            cone.Initialize(J(axis), J(tilt), Swing(joint.Swing1), Swing(joint.Swing2));
            (cone.Softness, cone.Bias) = Spring(joint.SwingSpring, cone.Softness, cone.Bias);
            part.Limits.Add(cone);
        }
        if (axis != Vector3.Zero)
        {
            var twist = simulation.World.CreateConstraint<TwistAngle>(otherRigid, rigid);
            twist.Initialize(J(axis), J(axis), AngularLimit.FromDegree(joint.LowTwist, joint.HighTwist));
            (twist.Softness, twist.Bias) = Spring(joint.TwistSpring, twist.Softness, twist.Bias);
            part.Limits.Add(twist);
        }
        // The rest pose was needed only for initialising, so the body returns to where it really
        // is.
        rigid.Orientation = orientation;
        rigid.Position = position;
    }

    /// <summary>
    /// Keeps the cone from closing or opening fully: 0 becomes 1 degree and 200 becomes 175.
    /// </summary>
    public static AngularLimit Swing(float degrees) => AngularLimit.FromDegree(0, Math.Clamp(degrees, 1, 175));

    private static (float, float) Spring(LimbSpring spring, float softness, float bias)
    {
        if (spring.Spring <= 0)
            return (softness, bias);
        // Converts a spring and damper to the solver's softness and bias for one step. With a step
        // of 0.02 s, a spring of 100 and a damper of 2, the pull is 2, the softness 1/4 and the
        // bias 2/4.
        var pull = spring.Spring * Time.Step;
        return (1 / (pull + spring.Damper), pull / (pull + spring.Damper));
    }

    private void RemoveConstraints(LimbJoint joint)
    {
        if (joint.Part is not { } part)
            return;
        joint.Part = null;
        _active.Remove(joint);
        simulation.Disturb();
        _apart.Remove((part.Body, part.Other));
        // Reading World would create a new world after the simulation has ended.
        if (!simulation.HasWorld)
            return;
        foreach (var limit in part.Limits)
            if (limit.IsValid)
                simulation.World.Remove(limit);
        if (part.Ball.IsValid)
            simulation.World.Remove(part.Ball);
    }

    public void RemoveConstraints(Body body)
    {
        // Removal moves the next joint to the same index, so the index advances only when nothing
        // was removed.
        for (var i = 0; i < _active.Count; )
            if (ReferenceEquals(_active[i].Part!.Body, body) || ReferenceEquals(_active[i].Part!.Other, body))
                RemoveConstraints(_active[i]);
            else
                i++;
    }

    /// <summary>Destroys joints that carry too much, and joints that have lost a body.</summary>
    public void Break()
    {
        // Runs backwards, so that removing the current joint would not skip another.
        for (var i = _active.Count - 1; i >= 0; i--)
        {
            var (joint, part) = (_active[i], _active[i].Part!);
            if (part.Force > joint.BreakForce || part.Torque > joint.BreakTorque)
                EngineObject.Destroy(joint);
            else
                part.Force = part.Torque = 0;
        }
        if (!_hasLostBody)
            return;
        _hasLostBody = false;
        for (var i = _all.Count - 1; i >= 0; i--)
            if (_all[i].Part == null && (_all[i].ConnectedBody == null || _all[i].GetComponent<Body>() == null))
                EngineObject.Destroy(_all[i]);
    }

    /// <summary>Measures the loads after each substep, because a short load can end within a step.</summary>
    public void Weigh(Jitter2.TimeStep step)
    {
        // Joints with two infinite limits cannot break, so their loads are not measured and stay
        // zero.
        foreach (var joint in _active)
            if (joint.BreakForce < float.PositiveInfinity || joint.BreakTorque < float.PositiveInfinity)
                joint.Part!.Weigh(step.SubstepDt);
    }
}
