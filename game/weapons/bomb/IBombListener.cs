namespace Korvanth.Vashmere.Weapons;

/// <summary>The game mode, told what becomes of the bomb.</summary>
public interface IBombListener
{
    /// <summary>The bomber holds the button where nothing can be planted; comes with every frame.</summary>
    void OnPlantOutsideSite();
    void OnPlantStarted();

    /// <param name="planter">Null if the round begins with a planted bomb.</param>
    /// <param name="duration">Seconds until it explodes.</param>
    void OnBombPlanted(PhotonPlayer? planter, float duration);

    /// <summary>With every beep.</summary>
    void OnBombBeep();
    void OnBombExploded(PhotonPlayer? planter);
    void OnLocalDefuseStarted();

    /// <param name="timeLeft">Seconds that were left.</param>
    void OnBombDefused(PhotonPlayer? defuser, float timeLeft);
}
