namespace Korvanth.Vashmere.Weapons;

/// <summary>Receives the bomb's events. The game mode implements it.</summary>
public interface IBombListener
{
    /// <summary>The bomb carrier tries to plant outside a bomb site. Called every frame while they do.</summary>
    void OnPlantOutsideSite();
    void OnPlantStarted();

    /// <param name="planter">Null if the round began with a planted bomb.</param>
    /// <param name="duration">The time until the explosion, in seconds.</param>
    void OnBombPlanted(PhotonPlayer? planter, float duration);

    /// <summary>Called for every beep.</summary>
    void OnBombBeep();
    void OnBombExploded(PhotonPlayer? planter);
    void OnLocalDefuseStarted();

    /// <param name="timeLeft">The time that was left, in seconds.</param>
    void OnBombDefused(PhotonPlayer? defuser, float timeLeft);
}
