namespace Korvanth.Vashmere.Weapons;

/// <summary>Notifies the game mode about the bomb.</summary>
public interface IBombListener
{
    /// <summary>Called every frame while the carrier tries to plant the bomb outside of a site.</summary>
    void OnPlantOutsideSite();
    void OnPlantStarted();

    /// <param name="planter">Null if the round begins with a planted bomb.</param>
    /// <param name="duration">Seconds until the explosion.</param>
    void OnBombPlanted(PhotonPlayer? planter, float duration);

    /// <summary>Called with every beep.</summary>
    void OnBombBeep();
    void OnBombExploded(PhotonPlayer? planter);
    void OnLocalDefuseStarted();

    /// <param name="timeLeft">The seconds that were left.</param>
    void OnBombDefused(PhotonPlayer? defuser, float timeLeft);
}
