namespace Korvanth.Vashmere.Player;

/// <summary>A side of a player that must know when he is hit, or hits.</summary>
public interface IPlayerHitHandler
{
    /// <summary>After his health has been lowered; this may have been the last hit.</summary>
    void OnHitReceived(HitEvent hit);

    /// <summary>On his own client: he has struck somebody whom he may hurt.</summary>
    void OnHitDealt();
}
