/*
 * Gives typed access to the loosely keyed properties of matches, players and clans, through
 * extension methods that each read one key with a fallback. Numbers fall back to 0, ranks to −1
 * and texts to an empty string, so callers get a value without checking for the key first. Teams
 * and statuses are stored as integers and cast to their enums.
 */
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Reads the properties that the backend stores for a finished match, its players and its clans.</summary>
public static class MatchProperties
{
    /// <summary>
    /// Used in two ways: alone for a player's score, and as the beginning of the key for a team's
    /// score.
    /// </summary>
    private const string Score = "Score";
    private const string Kills = "Kills";
    private const string Assists = "Assists";
    private const string Death = "Death";
    private const string Mvp = "Mvp";
    /// <summary>
    /// One key for both players and clans, as are those for rating change and rank; changing it
    /// moves both readers.
    /// </summary>
    private const string TeamKey = "Team";
    private const string DeltaMmr = "DeltaMmr";
    private const string Rank = "Rank";
    private const string Status = "Status";
    private const string Ping = "Ping";
    private const string LobbyId = "LobbyId";
    private const string LevelName = "LevelName";
    private const string GameMode = "GameMode";
    private const string WinTeam = "WinTeam";

    public static int GetScore(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Score, 0);

    public static int GetKills(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Kills, 0);

    public static int GetDeath(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Death, 0);

    public static int GetAssists(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Assists, 0);

    public static int GetMvp(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Mvp, 0);

    /// <summary>
    /// Without the property this is the team numbered 0, which callers can't tell from a stored 0.
    /// </summary>
    public static Team GetTeam(this ZenkMatchPlayer player) => (Team)player.Properties.GetIntProperty(TeamKey, 0);

    /// <summary>The change of the player's rating.</summary>
    public static int GetDeltaMmr(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(DeltaMmr, 0);

    /// <summary>−1 if the player has no rank.</summary>
    public static int GetRank(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Rank, -1);

    public static MatchPlayerStatus GetStatus(this ZenkMatchPlayer player) =>
        (MatchPlayerStatus)player.Properties.GetIntProperty(Status, 0);

    public static int GetPing(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(Ping, 0);

    /// <summary>The id of the player's party. Empty if they played without one.</summary>
    public static string GetLobbyId(this ZenkMatchPlayer player) => player.Properties.GetStringProperty(LobbyId, "");

    public static Team GetTeam(this ZenkMatchClan clan) => (Team)clan.Properties.GetIntProperty(TeamKey, 0);

    public static int GetDeltaMmr(this ZenkMatchClan clan) => clan.Properties.GetIntProperty(DeltaMmr, 0);

    /// <summary>
    /// −1 as for players, so that a missing rank differs from a stored 0.
    /// </summary>
    public static int GetRank(this ZenkMatchClan clan) => clan.Properties.GetIntProperty(Rank, -1);

    /// <summary>
    /// The key is the word Score followed directly by the team's name, not its number, so renaming
    /// a Team member changes which property is read.
    /// </summary>
    public static int GetTeamScore(this ZenkMatch match, Team team) => match.Properties.GetIntProperty($"{Score}{team}", 0);

    public static Team GetWinTeam(this ZenkMatch match) => (Team)match.Properties.GetIntProperty(WinTeam, 0);

    public static string GetLevelName(this ZenkMatch match) => match.Properties.GetStringProperty(LevelName, "");

    public static string GetGameMode(this ZenkMatch match) => match.Properties.GetStringProperty(GameMode, "");
}

/// <summary>Why a player was removed from a match.</summary>
public enum MatchPlayerStatus
{
    /// <summary>
    /// Must stay 0, the fallback of GetStatus: a player without a stored status then counts as not
    /// removed. The other numbers are matched against stored ones too.
    /// </summary>
    None = 0,
    Kicked = 1,
    Banned = 2,
}
