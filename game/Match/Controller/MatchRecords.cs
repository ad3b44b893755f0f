namespace Korvanth.Vashmere.Match;

/// <summary>Raised when the match is loaded and its display is built.</summary>
public sealed class GameInitInfo
{
    public GameInitInfo(string gameMode, string levelName, int maxPlayers)
    {
        ArgumentNullException.ThrowIfNull(gameMode);
        ArgumentNullException.ThrowIfNull(levelName);
        ArgumentOutOfRangeException.ThrowIfLessThan(maxPlayers, 1);
        (GameMode, LevelName, MaxPlayers) = (gameMode, levelName, maxPlayers);
    }

    public string GameMode { get; }
    public string LevelName { get; }
    public int MaxPlayers { get; }
}

/// <summary>Raised when the player leaves the match, finished or not.</summary>
public sealed record GameExitInfo;

/// <summary>Raised when the match has ended for everybody.</summary>
public sealed record GameFinishedInfo;
