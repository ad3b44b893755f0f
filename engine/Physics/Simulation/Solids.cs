/*
 * Translates vectors and rotations between the engine and the physics library, and builds
 * collision shapes from colliders. Of expresses a collider relative to a given pose and picks a
 * hull, triangles, a box, a sphere or a capsule; Put adds the offset where one is needed.
 * Unsupported colliders and empty meshes give no shapes.
 */
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Korvanth.Engine;

/// <summary>Converts colliders to the shapes of the physics library.</summary>
internal static class Solids
{
    public static JVector J(Vector3 v) => new(v.X, v.Y, v.Z);

    public static Vector3 V(in JVector v) => new(v.X, v.Y, v.Z);

    public static JQuaternion J(Quaternion q) => new(q.X, q.Y, q.Z, q.W);

    public static Quaternion V(in JQuaternion q) => new(q.X, q.Y, q.Z, q.W);

    /// <summary>The shapes of a collider relative to this position and rotation.</summary>
    public static IEnumerable<RigidBodyShape> Of(Collider collider, Vector3 place, Quaternion turn)
    {
        collider.Refresh();
        var own = Quaternion.Conjugate(turn) * collider.Transform.Rotation;
        if (collider is MeshCollider { Facets: { } facets } mesh)
        {
            var corners = facets.Corners;
            if (corners.Length == 0)
                return [];
            // The hull is cloned because a shape can belong to only one rigid body.
            if (mesh.Convex)
                return [Put(facets.Hull.Clone(), Inside(collider.Transform.Position), own)];
            // Each three successive corners form a triangle, so the indices simply count up.
            var placed = corners.Select(c => J(Vector3.Transform(c, own) + Inside(collider.Transform.Position))).ToArray();
            return TriangleShape.CreateAllShapes(new TriangleMesh(placed, Enumerable.Range(0, placed.Length).ToArray(), true));
        }
        if (collider is not ConvexCollider convex)
            return [];
        ref readonly var shape = ref convex.InWorld;
        if (!shape.IsRound)
        {
            var (center, half) = shape.Middle;
            // A flat box gets a thickness of at least 0.001.
            return [Put(new BoxShape(J(Maths.Max(half * 2, 1e-3f))), Inside(center), own)];
        }
        var (from, to, radius) = shape.Line;
        var length = Vector3.Distance(from, to);
        RigidBodyShape round = length < 1e-4f ? new SphereShape(radius) : new CapsuleShape(radius, length);
        // Capsules of the library lie along Y and must be turned to the line. A very short line
        // has no usable direction and becomes a sphere.
        var along = length < 1e-4f ? Quaternion.Identity : V(JQuaternion.CreateFromToRotation(JVector.UnitY, J((to - from) / length)));
        // The line is already in world space, so the collider's own rotation must not be applied
        // again.
        return [Put(round, Inside((from + to) / 2), Quaternion.Conjugate(turn) * along)];

        Vector3 Inside(Vector3 world) => Vector3.Transform(world - place, Quaternion.Conjugate(turn));
    }

    public static RigidBodyShape Put(RigidBodyShape shape, Vector3 at, Quaternion turn) =>
        at.LengthSquared() < 1e-10f && MathF.Abs(turn.W) > 0.9999999f
            ? shape
            : new TransformedShape(shape, J(at), JMatrix.CreateFromQuaternion(J(turn)));
}
