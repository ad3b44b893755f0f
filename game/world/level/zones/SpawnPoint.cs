namespace Korvanth.Vashmere.Match;

/// <summary>Where a player comes into the level, and where he looks then.</summary>
public sealed record SpawnPoint(Vector3 Position, Quaternion Rotation);
