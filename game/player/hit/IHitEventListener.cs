namespace Korvanth.Vashmere.Player;

/// <summary>Hears of everything that costs players health, on every client alike.</summary>
public interface IHitEventListener
{
    void OnHitEvent(HitEvent hit);

    /// <summary>The player has killed themselves.</summary>
    void OnSuicideEvent(PhotonPlayer player);
}
