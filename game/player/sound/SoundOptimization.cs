namespace Korvanth.Vashmere.Player;

/// <summary>How far the quiet sounds of players can be heard, in metres.</summary>
public sealed class SoundOptimization
{
    [Field]
    private NotSoundLoudShoot _loudShoot = new();

    [Field]
    private float _eventHeardDistance = 30;

    /// <summary>Metres within which a knife's hit on a body is heard.</summary>
    [Field]
    private float _knifeBodyImpactHeardDistance = 10.5f;

    /// <summary>Metres within which a death is heard.</summary>
    [Field]
    private float _deathSoundHeardDistance = 8;

    /// <summary>Metres within which a bullet's hit on a body is heard.</summary>
    [Field]
    private float _bulletBodyImpactHeardDistance = 15;

    public NotSoundLoudShoot LoudShoot => _loudShoot;

    /// <summary>Metres within which steps, jumps, landings and turns are heard.</summary>
    public float EventHeardDistance => _eventHeardDistance;
    public float KnifeBodyImpactHeardDistance => _knifeBodyImpactHeardDistance;
    public float DeathSoundHeardDistance => _deathSoundHeardDistance;
    public float BulletBodyImpactHeardDistance => _bulletBodyImpactHeardDistance;

    /// <summary>After a loud shot, quiet sounds are not played for a moment.</summary>
    public sealed class NotSoundLoudShoot
    {
        [Field]
        private float _time = 0.1f;

        [Field]
        private float _distance = 5;

        /// <summary>In seconds.</summary>
        public float Time => _time;

        /// <summary>Closer sounds are played anyway. In metres.</summary>
        public float Distance => _distance;
    }
}

public static class SoundDistance
{
    public static bool IsWithin(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    public static bool IsBeyond(Vector3 a, Vector3 b, float limit) => !IsWithin(a, b, limit);
}
