namespace Korvanth.Vashmere.Player;

/// <summary>Is told about players who enter and leave the match.</summary>
public interface IPlayerListener
{
    void OnLocalPlayerInstantiated(PlayerController player);
    void OnLocalPlayerDestroyed(PlayerController player);
    void OnRemotePlayerInstantiated(PlayerController player);
    void OnRemotePlayerDestroyed(PlayerController player);
}
