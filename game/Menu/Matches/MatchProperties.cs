using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Level;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>Reads the properties that the backend stores for a finished match, its players and its clans.</summary>
public static class MatchProperties
{
    public static int GetScore(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Score, 0);

    public static int GetKills(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Kills, 0);

    public static int GetDeath(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Deaths, 0);

    public static int GetAssists(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Assists, 0);

    public static int GetMvp(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Mvp, 0);

    public static Team GetTeam(this ZenkMatchPlayer player) => (Team)player.Properties.GetIntProperty(MatchRecordKeys.Team, 0);

    /// <summary>The change of the player's rating.</summary>
    public static int GetDeltaMmr(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.DeltaMmr, 0);

    /// <summary>−1 if the player has no rank.</summary>
    public static int GetRank(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Rank, -1);

    public static MatchPlayerStatus GetStatus(this ZenkMatchPlayer player) =>
        (MatchPlayerStatus)player.Properties.GetIntProperty(MatchRecordKeys.Status, 0);

    public static int GetPing(this ZenkMatchPlayer player) => player.Properties.GetIntProperty(MatchRecordKeys.Ping, 0);

    /// <summary>The id of the player's party. Empty if they played without one.</summary>
    public static string GetLobbyId(this ZenkMatchPlayer player) => player.Properties.GetStringProperty(MatchRecordKeys.LobbyId, "");

    public static Team GetTeam(this ZenkMatchClan clan) => (Team)clan.Properties.GetIntProperty(MatchRecordKeys.Team, 0);

    public static int GetDeltaMmr(this ZenkMatchClan clan) => clan.Properties.GetIntProperty(MatchRecordKeys.DeltaMmr, 0);

    public static int GetRank(this ZenkMatchClan clan) => clan.Properties.GetIntProperty(MatchRecordKeys.Rank, -1);

    public static int GetTeamScore(this ZenkMatch match, Team team) =>
        match.Properties.GetIntProperty(team == Team.Ct ? MatchRecordKeys.CtScore : MatchRecordKeys.TrScore, 0);

    public static Team GetWinTeam(this ZenkMatch match) => (Team)match.Properties.GetIntProperty(MatchRecordKeys.WinTeam, 0);

    public static string GetLevelName(this ZenkMatch match) => match.Properties.GetStringProperty(MatchRecordKeys.LevelName, "");

    /// <summary>The name of the level as players know it. Levels that no longer exist keep their internal name.</summary>
    public static string GetLevelTitle(this ZenkMatch match)
    {
        var name = match.GetLevelName();
        return LevelCatalog.GetLevels([name]) is [var level] ? level.DisplayName : name;
    }

    public static string GetGameMode(this ZenkMatch match) => match.Properties.GetStringProperty(MatchRecordKeys.GameMode, "");
}

/// <summary>Why a player was removed from a match.</summary>
public enum MatchPlayerStatus
{
    None = LeavingStatus.Stayed,
    Kicked = LeavingStatus.Kicked,
    Banned = LeavingStatus.Left,
}
