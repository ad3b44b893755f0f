namespace Korvanth.Vashmere.Matchmaking;

/// <summary>What shows the player how a search goes.</summary>
public interface IMatchmakingProgress
{
    /// <param name="ping">Milliseconds.</param>
    void OnMatchmakingProgress(PhotonServer region, int ping, string text);

    void OnMatchmakingProgress(string text);
}
