namespace Korvanth.Vashmere.Matchmaking;

/// <summary>A view that shows the progress of a search.</summary>
public interface IMatchmakingProgress
{
    /// <param name="ping">In milliseconds.</param>
    void OnMatchmakingProgress(PhotonServer region, int ping, string text);

    void OnMatchmakingProgress(string text);
}
