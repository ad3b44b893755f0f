namespace Korvanth.Vashmere.Player;

/// <summary>A controller that is told when its player is hit, or hits.</summary>
public interface IPlayerHitHandler
{
    /// <summary>Called after health was lowered; this may have been the last hit.</summary>
    void OnHitReceived(HitEvent hit);

    /// <summary>Only on the player's own client: they have hit somebody whom they may hurt.</summary>
    void OnHitDealt();
}
