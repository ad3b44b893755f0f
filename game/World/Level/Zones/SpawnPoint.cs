namespace Korvanth.Vashmere.Match;

/// <summary>Where a player spawns, and in which direction they look.</summary>
public sealed record SpawnPoint(Vector3 Position, Quaternion Rotation);
