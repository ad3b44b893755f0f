namespace Korvanth.Rooms.Match;

/// <summary>The keys of room and player properties that both the game and the server use.</summary>
public static class MatchKeys
{
    // Properties of the room. Lobby filters use the first four.
    public const string GameMode = "C0";
    public const string LevelName = "C1";
    public const string State = "C2";
    public const string SandboxFilter = "C3";

    /// <summary>The state that the server requests from the master client.</summary>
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
    public const string SeasonNumber = "SeasonNum";
    public const string SeasonId = "SeasonId";
    public const string ExpectedPlayers = "RankedExpectedPlayers";
    public const string ExpectedClans = "RankedExpectedClans";
    public const string GameFailedErrorMsg = "GameFailedErrorMsg";

    /// <summary>Appended to the name of a team.</summary>
    public const string VotingStateSuffix = "_VotingState";

    /// <summary>The result of the last round: a table with <see cref="Team"/>.</summary>
    public const string WinTeam = "WinTeam";

    /// <summary>The result of the match: a table with <see cref="Team"/>, <see cref="IsDraw"/> and <see cref="IsGiveUp"/>.</summary>
    public const string FinalWinTeam = "FinalWinTeam";

    public const string IsDraw = "isDraw";
    public const string IsGiveUp = "isGiveUp";

    // Properties of players.
    public const string Team = "team";

    /// <summary>The first team of a player in a ranked match.</summary>
    public const string MatchTeam = "match_team";

    public const string Score = "score";
    public const string Kills = "kills";
    public const string Assists = "assists";
    public const string Deaths = "death";
    public const string Money = "money";
    public const string Mvp = "mvp";
    public const string Ping = "ping";

    /// <summary>Whether the player can see the level. Until then, their client cannot start the match for others.</summary>
    public const string HasLoaded = "loaded";

    public const string LobbyId = "lobby_id";
    public const string ClanName = "clan_name";
    public const string ClanTag = "clan_tag";
    public const string RankResult = "rank_assigment_result_prop";

    // Never sent. Every client computes these properties of players from the match's remote calls.
    public const string Health = "health";
    public const string Armor = "armor";
    public const string IsDeath = "isDeath";
    public const string SpawnTime = "spawn_time";
    public const string DeathTime = "death_time";
    public const string Helmet = "helmet";
    public const string Untouchable = "untouchable";
    public const string UntouchableDuration = "untouchableDuration";
    public const string HitsLogs = "hits_logs";
    public const string WeaponKills = "WeaponKills";
    public const string LevelChangeTime = "LevelChangeTime";

    /// <summary>A player who rejoins with this property leaves the match for good.</summary>
    public const string RankedAbandon = "RankedAbandon";
}
