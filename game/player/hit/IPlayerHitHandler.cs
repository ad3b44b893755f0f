namespace Korvanth.Vashmere.Player;

/// <summary>A controller that is notified when its player is hit or hits somebody.</summary>
public interface IPlayerHitHandler
{
    /// <summary>Called after the damage was applied. The player may be dead now.</summary>
    void OnHitReceived(HitEvent hit);

    /// <summary>Called on the attacker's client. The player has hit an enemy.</summary>
    void OnHitDealt();
}
