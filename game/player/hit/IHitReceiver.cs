namespace Korvanth.Vashmere.Player;

/// <summary>
/// A target of weapons. Rays first hit one simple shape around it. The caller then enables the exact hit boxes for its test.
/// </summary>
public interface IHitReceiver
{
    Transform CachedTransform { get; }

    /// <summary>Damage from an explosion or without an attacker.</summary>
    void ApplyDamage(NetworkMessage hitData, PlayerHitController? source);

    void EnableHitboxes();
    void DisableHitboxes();

    /// <summary>Damage from a gun or a knife.</summary>
    void ApplyShot(NetworkMessage hitData, PlayerHitController shooter);
}
