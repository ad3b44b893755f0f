/*
 * Holds where and what a ray has hit; after a miss it is default, with a null Collider.
 */
namespace Korvanth.Engine;

public struct RayHit
{
    public Vector3 Point;
    public Vector3 Normal;
    public float Distance;
    public Collider Collider;

    internal RayHit(Vector3 point, Vector3 normal, float distance, Collider collider) =>
        (Point, Normal, Distance, Collider) = (point, normal, distance, collider);
}
