using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Korvanth.Engine;

/// <summary>The simulation's data for a collider of the static world or a body.</summary>
internal sealed class ColliderPart(Simulation simulation, Collider collider)
{
    public readonly Collider Collider = collider;

    /// <summary>The body to which the collider belongs.</summary>
    public Body? Owner;

    /// <summary>The static body of a collider without its own body.</summary>
    public RigidBody? Rigid;
    public readonly List<ulong> Shapes = [];
    public bool IsMoved;

    public void Moved()
    {
        if (IsMoved || Rigid == null)
            return;
        IsMoved = true;
        simulation.MovedColliders.Add(this);
    }
}

internal sealed class BodyPart(Body body)
{
    public readonly Body Body = body;
    public readonly List<Collider> Colliders = [];

    /// <summary>Null while it is not simulated, because it is kinematic and has nothing to touch.</summary>
    public RigidBody? Rigid;

    /// <summary>The centre of mass relative to the object's position, in its rotation.</summary>
    public Vector3 Center;
    public Vector3 Inertia = Vector3.One;

    /// <summary>The number of parents. Positions are applied to parents first.</summary>
    public int Depth;
    public bool HasBodyAbove;
    public Vector3 VelocityBefore;
    public Vector3 AngularVelocityBefore;

    /// <summary>Applies settings that do not require a new shape.</summary>
    public void Tune()
    {
        if (Rigid == null)
            return;
        Rigid.Damping = (Math.Clamp(Body.Drag * Time.Step, 0, 1), Math.Clamp(Body.AngularDrag * Time.Step, 0, 1));
        Rigid.AffectedByGravity = Body.UseGravity;
        Rigid.EnableCcd = Body.Continuous;
        var free = MotionAxes.All;
        Lock(BodyLocks.PositionX, MotionAxes.LinearX);
        Lock(BodyLocks.PositionY, MotionAxes.LinearY);
        Lock(BodyLocks.PositionZ, MotionAxes.LinearZ);
        Lock(BodyLocks.RotationX, MotionAxes.AngularX);
        Lock(BodyLocks.RotationY, MotionAxes.AngularY);
        Lock(BodyLocks.RotationZ, MotionAxes.AngularZ);
        if (Rigid.AllowedMotion != free)
            Rigid.AllowedMotion = free;

        void Lock(BodyLocks locked, MotionAxes axis)
        {
            if ((Body.Locks & locked) != 0)
                free &= ~axis;
        }
    }
}

internal sealed class JointPart(Body body, Body other)
{
    public readonly Body Body = body;
    public readonly Body Other = other;
    public BallSocket Ball = null!;
    public readonly List<Constraint> Limits = [];

    /// <summary>The greatest loads since the last step.</summary>
    public float Force,
        Torque;

    public void Weigh(float seconds)
    {
        var torque = 0f;
        foreach (var limit in Limits)
            torque += MathF.Abs(limit is TwistAngle twist ? twist.Impulse : ((EllipticalConeLimit)limit).Impulse);
        Force = MathF.Max(Force, Solids.V(Ball.Impulse).Length() / seconds);
        Torque = MathF.Max(Torque, torque / seconds);
    }
}
