namespace Korvanth.Engine;

/// <summary>A contact point of two bodies.</summary>
/// <param name="Normal">Points away from the other surface.</param>
public readonly record struct ContactPoint(Vector3 Point, Vector3 Normal);

/// <summary>A contact from the point of view of one body. The object can be stored.</summary>
/// <param name="RelativeVelocity">The velocity of the other body relative to this one, before the contact.</param>
public sealed record Contact(Collider Other, Vector3 RelativeVelocity, ContactPoint[] Points);
