namespace Korvanth.Rooms.Match;

/// <summary>Keys of the room's and the players' properties that both the game and the server use.</summary>
public static class MatchKeys
{
    // Of the room. Lobby filters compare the first four.
    public const string GameMode = "C0";
    public const string LevelName = "C1";
    public const string State = "C2";
    public const string SandboxFilter = "C3";

    /// <summary>The state that the server asks the master for.</summary>
    public const string WantedState = "RouteToGameStateId";

    public const string Region = "region";
    public const string GameType = "game_type";
    public const string SessionId = "session_id";
    public const string GameVersion = "GameVersion";
    public const string TrTeamCount = "TrTeamCount";
    public const string CtTeamCount = "CtTeamCount";
    public const string Round = "Round";
    public const string RoundCount = "round_count";
    public const string TrScore = "TrScore";
    public const string CtScore = "CtScore";
    public const string HasSwappedTeams = "swapped_team";
    public const string GameFailedErrorMsg = "GameFailedErrorMsg";

    /// <summary>Follows the name of a team.</summary>
    public const string VotingStateSuffix = "_VotingState";

    /// <summary>Result of the last round: a table with <see cref="Team"/>.</summary>
    public const string WinTeam = "WinTeam";

    /// <summary>Result of the match: a table with <see cref="Team"/>, <see cref="IsDraw"/> and <see cref="IsGiveUp"/>.</summary>
    public const string FinalWinTeam = "FinalWinTeam";

    public const string IsDraw = "isDraw";
    public const string IsGiveUp = "isGiveUp";

    // Of a player.
    public const string Team = "team";

    /// <summary>The team that a player of a ranked match began in.</summary>
    public const string MatchTeam = "match_team";

    public const string Score = "score";
    public const string Kills = "kills";
    public const string Assists = "assists";
    public const string Deaths = "death";
    public const string Mvp = "mvp";
    public const string Ping = "ping";
    public const string LobbyId = "lobby_id";
    public const string ClanName = "clan_name";
    public const string ClanTag = "clan_tag";
    public const string RankResult = "rank_assigment_result_prop";

    // Of a player, but never sent: every client reckons them for itself from the calls of the match.
    public const string Health = "health";
    public const string Armor = "armor";
    public const string SpawnTime = "spawn_time";
    public const string DeathTime = "death_time";
    public const string Helmet = "helmet";
    public const string Untouchable = "untouchable";
    public const string UntouchableDuration = "untouchableDuration";
    public const string HitsLogs = "hits_logs";
    public const string WeaponKills = "WeaponKills";
    public const string LevelChangeTime = "LevelChangeTime";

    /// <summary>A player who rejoins with this gives the match up instead.</summary>
    public const string RankedAbandon = "RankedAbandon";
}
