namespace Korvanth.Vashmere.Player;

/// <summary>
/// A target of weapons. Rays first hit a simple collider around it. The code that casts them then activates the exact colliders.
/// </summary>
public interface IHitReceiver
{
    Transform CachedTransform { get; }

    /// <summary>Applies damage from an explosion or without an attacker.</summary>
    void ApplyDamage(NetworkMessage hitData, PlayerHitController? source);

    void EnableHitboxes();
    void DisableHitboxes();

    /// <summary>Applies damage from a gun or a knife.</summary>
    void ApplyShot(NetworkMessage hitData, PlayerHitController shooter);
}
