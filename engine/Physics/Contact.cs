namespace Korvanth.Engine;

/// <summary>Where two bodies touch.</summary>
/// <param name="Normal">Points out of the other surface.</param>
public readonly record struct ContactPoint(Vector3 Point, Vector3 Normal);

/// <summary>What one side learns of a touch; it may be kept.</summary>
/// <param name="RelativeVelocity">Of the other one against this one, as they met.</param>
public sealed record Contact(Collider Other, Vector3 RelativeVelocity, ContactPoint[] Points);
