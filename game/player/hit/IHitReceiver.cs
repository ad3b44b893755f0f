namespace Korvanth.Vashmere.Player;

/// <summary>
/// Whoever weapons can hit. Rays first meet one coarse shape around him; who casts them has the exact ones switched on for that long.
/// </summary>
public interface IHitReceiver
{
    Transform CachedTransform { get; }

    /// <summary>By an explosion, or by nobody.</summary>
    void ApplyDamage(NetworkMessage hitData, PlayerHitController? source);

    void EnableHitboxes();
    void DisableHitboxes();

    /// <summary>By a gun or a knife.</summary>
    void ApplyShot(NetworkMessage hitData, PlayerHitController shooter);
}
