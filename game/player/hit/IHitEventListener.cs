namespace Korvanth.Vashmere.Player;

/// <summary>Hears of everything that costs players health, on every client alike.</summary>
public interface IHitEventListener
{
    void OnHitEvent(HitEvent hit);

    /// <summary>He has ended his own life.</summary>
    void OnSuicideEvent(PhotonPlayer player);
}
