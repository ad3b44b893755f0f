namespace Korvanth.Vashmere.Player;

/// <summary>Hears of players who come into the match and leave it.</summary>
public interface IPlayerListener
{
    void OnLocalPlayerInstantiated(PlayerController player);
    void OnLocalPlayerDestroyed(PlayerController player);
    void OnRemotePlayerInstantiated(PlayerController player);
    void OnRemotePlayerDestroyed(PlayerController player);
}
