/*
 * Mirrors the engine's bodies and colliders as rigid bodies of the physics library. Add, Changed
 * and Remove mostly fill two sets, which ApplyChanges works off: colliders first, because placing
 * one can queue its owner, then bodies, then the joints. A solid collider without an owner gets a
 * static rigid body of its own, while an owned one lends its shapes to the rigid body of its
 * owner. Both ways enter the shapes in ByShape, and Forget and Drop take them out again.
 */
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using static Korvanth.Engine.Solids;

namespace Korvanth.Engine;

/// <summary>
/// The bodies and colliders of a simulation. Changes are registered at once but applied in the next step, so that many changes together only
/// need one update.
/// </summary>
internal sealed class Bodies(Simulation simulation)
{
    [PerProcess]
    private static readonly Surface _plain = new();

    private readonly HashSet<Collider> _changedColliders = [];
    private readonly HashSet<Body> _changedBodies = [];
    /// <summary>
    /// Holds a part for each body that was rebuilt, even if it has no rigid body. ApplyChanges
    /// sorts it by depth.
    /// </summary>
    private readonly List<BodyPart> _all = [];

    private readonly List<BodyPart> _present = [];
    private bool _isPresentStale;

    /// <summary>The colliders by the number of their shapes in the simulation.</summary>
    public Dictionary<ulong, Collider> ByShape { get; } = [];

    public void Add(Collider collider)
    {
        // Colliders on most layers are only used for queries.
        if (LayerTable.MetBy(collider.SceneObject.Layer) != 0)
            _changedColliders.Add(collider);
    }

    /// <summary>
    /// Takes effect at once, unlike Add. Forget queues the owner if that is still attached, so that
    /// its rigid body is rebuilt without this collider.
    /// </summary>
    public void Remove(Collider collider)
    {
        _changedColliders.Remove(collider);
        if (collider.Part is { } part)
            Forget(part);
        collider.Part = null;
    }

    /// <summary>
    /// A collider that already has a part is queued even if its layer now meets nothing, because
    /// only Place can then take the old part away.
    /// </summary>
    public void Changed(Collider collider)
    {
        if (collider.Part != null || LayerTable.MetBy(collider.SceneObject.Layer) != 0)
            _changedColliders.Add(collider);
    }

    /// <summary>
    /// The colliders below are queued too, because their owner may now be this body. One that was
    /// static until now loses its own rigid body in Place.
    /// </summary>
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
        // The colliders outlive the body, so they are queued to find another owner or to become
        // static.
        foreach (var collider in part.Colliders)
            if (collider.IsAttached)
                Add(collider);
        Drop(part);
        _all.Remove(part);
        body.Part = null;
    }

    /// <summary>The bodies that take part in steps, parents first. The limbs of standing people touch nothing, so they do not.</summary>
    public List<BodyPart> Present
    {
        get
        {
            if (_isPresentStale)
            {
                _isPresentStale = false;
                _present.Clear();
                foreach (var part in _all)
                    if (part.Rigid != null || part.Colliders.Count > 0)
                        _present.Add(part);
            }
            return _present;
        }
    }

    /// <summary>
    /// Removes bodies whose position or velocity is not a finite number, because they would affect all others. They return when they are
    /// enabled again.
    /// </summary>
    public void RemoveLost()
    {
        // Present is read once, before the loop. Drop only marks the list as stale, so the indices
        // into _present stay valid. Reading Present again inside the loop would rebuild it.
        for (var i = Present.Count - 1; i >= 0; i--)
        {
            var part = _present[i];
            if (part.Rigid == null || !IsLost(part))
                continue;
            GiveUp(part.Body);
            Drop(part);
            _all.Remove(part);
            part.Body.Part = null;
        }
    }

    private static void GiveUp(Body body)
    {
        EngineLog.Warning($"{body} has no finite position or velocity any more and takes no part in physics.");
        body.TakeSpeeds(Vector3.Zero, Vector3.Zero);
    }

    /// <summary>The squares of very large numbers are also infinite.</summary>
    public static bool HasFinitePlace(Transform transform) =>
        float.IsFinite(transform.Position.LengthSquared()) && float.IsFinite(transform.Rotation.LengthSquared());

    /// <summary>
    /// While a change made by hand is pending, the body's own values count, otherwise those of the
    /// simulation. Adding both speeds is enough, because a NaN or infinity in either one survives
    /// the sum. A coordinate of 1e20 is lost too, as its square exceeds the range of a float.
    /// </summary>
    private static bool IsLost(BodyPart part)
    {
        var (body, rigid) = (part.Body, part.Rigid!);
        var place = body.IsMovedByHand ? body.Transform.Position : V(rigid.Position);
        var speed = body.IsPushed ? body.Velocity + body.AngularVelocity : V(rigid.Velocity) + V(rigid.AngularVelocity);
        return !float.IsFinite(place.LengthSquared() + speed.LengthSquared());
    }

    public void ApplyChanges()
    {
        foreach (var collider in _changedColliders)
            Place(collider);
        _changedColliders.Clear();
        // Rebuild calls Drop and not Forget, because Forget could add to the set that is being
        // enumerated here.
        foreach (var body in _changedBodies)
            Rebuild(body);
        if (_changedBodies.Count > 0)
        {
            _all.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
            simulation.Joints.FindReturned();
            // Drop does not run for a new body, and sorting changes the order, so the list is
            // marked here as well.
            _isPresentStale = true;
        }
        _changedBodies.Clear();
        simulation.Joints.CreateConstraints();
    }

    private void Place(Collider collider)
    {
        // This also queues the previous owner, so a collider that moves from one body to another
        // causes both to be rebuilt.
        if (collider.Part is { } old)
            Forget(old);
        collider.Part = null;
        if (!collider.IsAttached || LayerTable.MetBy(collider.SceneObject.Layer) == 0)
            return;
        var part = collider.Part = new ColliderPart(simulation, collider);
        part.Owner = collider.Body;
        // The shapes of an owned collider are only created in Build, when the centre of mass is
        // known.
        if (part.Owner is not null)
        {
            _changedBodies.Add(part.Owner);
            return;
        }
        // Such a collider keeps its part but gets no rigid body and no shapes.
        if (collider.IsTrigger || !HasFinitePlace(collider.Transform))
            return;
        var (place, turn) = (collider.Transform.Position, collider.Transform.Rotation);
        part.Rigid = simulation.World.CreateRigidBody();
        part.Rigid.MotionType = MotionType.Static;
        part.Rigid.Position = J(place);
        part.Rigid.Orientation = J(turn);
        ApplySurface(part.Rigid, collider);
        foreach (var shape in Of(collider, place, turn))
        {
            ByShape[shape.ShapeId] = collider;
            part.Shapes.Add(shape.ShapeId);
            part.Rigid.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }
    }

    /// <summary>
    /// A rigid body has a single friction and bounce, so in Build the last solid collider decides.
    /// A bounce of 1.5 becomes 1.
    /// </summary>
    private static void ApplySurface(RigidBody rigid, Collider collider)
    {
        var surface = collider.Surface ?? _plain;
        rigid.Friction = MathF.Max(0, surface.Friction);
        rigid.Restitution = Math.Clamp(surface.Bounce, 0, 1);
    }

    private void Forget(ColliderPart part)
    {
        // Drop could not find these numbers later, because by then the collider has a new part or
        // none.
        foreach (var shape in part.Shapes)
            ByShape.Remove(shape);
        if (part.Rigid != null)
        {
            simulation.World.Remove(part.Rigid);
            simulation.Disturb();
        }
        if (part.IsMoved)
            simulation.MovedColliders.Remove(part);
        if (part.Owner is { IsAttached: true })
            _changedBodies.Add(part.Owner);
    }

    private void Rebuild(Body body)
    {
        if (!body.IsAttached)
            return;
        var part = body.Part;
        if (part == null)
            _all.Add(part = body.Part = new BodyPart(body));
        else
            Drop(part);
        // The list may only be cleared after Drop, which needs the old colliders to remove their
        // shapes from ByShape.
        part.Colliders.Clear();
        foreach (var collider in body.SceneObject.GetComponentsInChildren<Collider>())
            if (collider.IsAttached && collider.Part != null && ReferenceEquals(collider.Part.Owner, body))
                part.Colliders.Add(collider);
        part.Depth = 0;
        part.HasBodyAbove = false;
        // Counts all ancestors, not just those with a body: an object two levels below the root
        // has depth 2. A parent therefore always sorts before its children.
        for (var above = body.Transform.Parent; above != null; above = above.Parent)
        {
            part.Depth++;
            part.HasBodyAbove |= above.SceneObject.GetComponent<Body>() != null;
        }
        var solid = part.Colliders.Exists(static c => !c.IsTrigger);
        // A kinematic body without solid colliders, or with collisions switched off, needs no
        // rigid body. It stays in _all, and in Present if it has colliders.
        if (body.IsKinematic && !(body.DetectCollisions && solid))
            return;
        if (!HasFinitePlace(body.Transform))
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
        var rigid = part.Rigid = simulation.World.CreateRigidBody();
        // The rigid body has its origin at the centre of mass, so this comes before the final
        // shapes. With two equal masses at x = 0 and x = 2, Center.X is 1, and an unturned body at
        // x = 5 gets its rigid body at x = 6.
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
                ByShape[shape.ShapeId] = collider;
                collider.Part!.Shapes.Add(shape.ShapeId);
                // Preserve leaves the mass alone while shapes are added. It is set once below,
                // after the last shape.
                rigid.AddShape(shape, MassInertiaUpdateMode.Preserve);
            }
            ApplySurface(rigid, collider);
        }
        // The lower limits here and below keep mass and inertia positive, even if the body gives
        // zero or less.
        var mass = MathF.Max(body.Mass, 1e-3f);
        if (body.GivenInertia is var given && given != default)
        {
            var inertia = Maths.Max(given, 1e-6f);
            rigid.SetMassInertia(JSymmetricMatrix.CreateScale(inertia.X, inertia.Y, inertia.Z), mass);
        }
        else
            rigid.SetMassInertia(mass);
        var inverse = rigid.InverseInertia;
        // Uses only the diagonal of the inverse. An entry of 0.5 gives 2, and an entry of 0 gives
        // about 1e9 instead of infinity.
        part.Inertia = new(1 / MathF.Max(inverse.M11, 1e-9f), 1 / MathF.Max(inverse.M22, 1e-9f), 1 / MathF.Max(inverse.M33, 1e-9f));
        rigid.MotionType = body.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        part.Tune();
        // Marks the place and speeds of the body as the valid ones, which IsLost then reads
        // instead of those of the new rigid body.
        body.IsMovedByHand = true;
        body.IsPushed = true;
    }

    /// <summary>
    /// The mean of the shape centres weighted by mass, relative to the body's place and turn.
    /// Without solid shapes the total is zero, and the body's own origin is used.
    /// </summary>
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

    /// <summary>
    /// Undoes Build but keeps the part and its list of colliders, so callers decide whether it is
    /// filled again or leaves _all. The constraints go first, while the rigid body still exists.
    /// </summary>
    private void Drop(BodyPart part)
    {
        simulation.Joints.RemoveConstraints(part.Body);
        _isPresentStale = true;
        if (part.Rigid != null)
        {
            simulation.World.Remove(part.Rigid);
            simulation.Disturb();
        }
        part.Rigid = null;
        foreach (var collider in part.Colliders)
            if (collider.Part is { } own)
            {
                foreach (var shape in own.Shapes)
                    ByShape.Remove(shape);
                // The collider parts live on, so old numbers must go before Build adds new ones.
                own.Shapes.Clear();
            }
    }
}
