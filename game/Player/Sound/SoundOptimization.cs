namespace Korvanth.Vashmere.Player;

/// <summary>The distances at which quiet sounds of players can be heard, in metres. Sounds that are farther away are not played.</summary>
public sealed class SoundOptimization
{
    [Field]
    private NotSoundLoudShoot _loudShoot = new();

    [Field]
    private float _eventHeardDistance = 30;

    /// <summary>The distance at which a knife's hit on a body can be heard.</summary>
    [Field]
    private float _knifeBodyImpactHeardDistance = 10.5f;

    /// <summary>The distance at which a death can be heard.</summary>
    [Field]
    private float _deathSoundHeardDistance = 8;

    /// <summary>The distance at which a bullet's hit on a body can be heard.</summary>
    [Field]
    private float _bulletBodyImpactHeardDistance = 15;

    public NotSoundLoudShoot LoudShoot => _loudShoot;

    /// <summary>The distance for steps, jumps, landings and turning.</summary>
    public float EventHeardDistance => _eventHeardDistance;
    public float KnifeBodyImpactHeardDistance => _knifeBodyImpactHeardDistance;
    public float DeathSoundHeardDistance => _deathSoundHeardDistance;
    public float BulletBodyImpactHeardDistance => _bulletBodyImpactHeardDistance;

    /// <summary>After a shot, quiet sounds cannot be heard for a moment.</summary>
    public sealed class NotSoundLoudShoot
    {
        [Field]
        private float _time = 0.1f;

        [Field]
        private float _distance = 5;

        /// <summary>The length of that moment in seconds.</summary>
        public float Time => _time;

        /// <summary>Nearer sounds can still be heard.</summary>
        public float Distance => _distance;
    }
}

public static class SoundDistance
{
    public static bool IsWithin(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    public static bool IsBeyond(Vector3 a, Vector3 b, float limit) => !IsWithin(a, b, limit);
}
