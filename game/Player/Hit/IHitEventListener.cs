namespace Korvanth.Vashmere.Player;

/// <summary>Is told about everything that reduces a player's health. All clients get the same events.</summary>
public interface IHitEventListener
{
    void OnHitEvent(HitEvent hit);

    /// <summary>Called when a player has killed themselves.</summary>
    void OnSuicideEvent(PhotonPlayer player);
}
