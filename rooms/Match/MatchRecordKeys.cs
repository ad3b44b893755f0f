namespace Korvanth.Rooms.Match;

/// <summary>The names of the values that match histories store for a finished match, its players and its clans.</summary>
public static class MatchRecordKeys
{
    public const string LevelName = "LevelName";
    public const string GameMode = "GameMode";
    public const string WinTeam = "WinTeam";
    public const string TrScore = "ScoreTr";
    public const string CtScore = "ScoreCt";
    public const string IsGiveUp = "IsGiveUp";

    // Of players.
    public const string Score = "Score";
    public const string Kills = "Kills";
    public const string Assists = "Assists";
    public const string Deaths = "Death";
    public const string Mvp = "Mvp";
    public const string Ping = "Ping";
    public const string Status = "Status";
    public const string LobbyId = "LobbyId";
    public const string Mmr = "Mmr";

    // Of players and clans.
    public const string Team = "Team";
    public const string Rank = "Rank";
    public const string DeltaMmr = "DeltaMmr";
}
