namespace Korvanth.Rooms.Match;

/// <summary>The names of the values that match histories store for a finished match, its players and its clans.</summary>
public static class MatchRecordKeys
{
    public const string LevelName = "LevelName";
    public const string GameMode = "GameMode";
    public const string WinTeam = "WinTeam";

    /// <summary>Of a player. For a match, the name of a team is appended.</summary>
    public const string Score = "Score";

    public const string Kills = "Kills";
    public const string Assists = "Assists";
    public const string Deaths = "Death";
    public const string Mvp = "Mvp";
    public const string Ping = "Ping";
    public const string Status = "Status";
    public const string LobbyId = "LobbyId";

    // Of players and clans.
    public const string Team = "Team";
    public const string Rank = "Rank";
    public const string DeltaMmr = "DeltaMmr";
}
