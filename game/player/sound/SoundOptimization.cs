namespace Korvanth.Vashmere.Player;

/// <summary>How far quiet sounds of players are heard, in metres. What nobody hears is not played at all.</summary>
public sealed class SoundOptimization
{
    [Field]
    private float _eventHeardDistance = 30;

    /// <summary>Steps, jumps, landings, turning.</summary>
    public float EventHeardDistance => _eventHeardDistance;
}

public static class SoundDistance
{
    public static bool IsWithin(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    public static bool IsBeyond(Vector3 a, Vector3 b, float limit) => !IsWithin(a, b, limit);
}
