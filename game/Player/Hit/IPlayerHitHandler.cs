namespace Korvanth.Vashmere.Player;

/// <summary>A controller that is notified when its player is hit or hits somebody.</summary>
public interface IPlayerHitHandler
{
    /// <summary>Called after the health was reduced. The player may be dead now.</summary>
    void OnHitReceived(HitEvent hit);

    /// <summary>Called when the player has hit an enemy, but only on the player's own client.</summary>
    void OnHitDealt();
}
