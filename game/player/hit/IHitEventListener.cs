namespace Korvanth.Vashmere.Player;

/// <summary>Is told about all damage and deaths, on every client.</summary>
public interface IHitEventListener
{
    void OnHitEvent(HitEvent hit);

    /// <summary>The player has killed themselves.</summary>
    void OnSuicideEvent(PhotonPlayer player);
}
