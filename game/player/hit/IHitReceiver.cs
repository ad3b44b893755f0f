namespace Korvanth.Vashmere.Player;

/// <summary>
/// A target of weapons. Rays first meet one coarse shape around it. Whoever casts them switches the exact shapes on for that long.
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
