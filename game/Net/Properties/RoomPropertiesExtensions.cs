namespace Korvanth.Vashmere.Match;

/// <summary>
/// The shared properties of a match's room. Methods of the room read them. Methods of a table collect changes, which are then published in
/// one update.
/// </summary>
public static class RoomPropertiesExtensions
{
    private const string Time = "Time";
    private const string RoundStartTime = "RoundStartTime";
    private const string RoundResults = "round_results";
    private const int TeamBits = 3;
    private const int ReasonShift = 2;
    private const string NextRoomId = "next_room_id";
    private const string FinalPlayers = "FinalPlayers";
    private const string WinPlayers = "WinPlayers";
    private const string MvpPlayer = "MvpPlayer";
    private const string LastScored = "LastScored";

    public static string TeamScoreKey(Team team) => team == Team.Ct ? MatchKeys.CtScore : MatchKeys.TrScore;

    private static string TeamLossesKey(Team team) => $"{team}CoLosses";

    extension(Room room)
    {
        public string GetGameMode() => room.Need<string>(MatchKeys.GameMode, "GameMode is null");

        public string GetLevelName() => room.Need<string>(MatchKeys.LevelName, "LevelName is null");

        public byte GetGameStateId() => room.Get<byte>(MatchKeys.State, 0);

        public int GetSandboxFilter() => room.Get(MatchKeys.SandboxFilter, 0);

        public string GetRegion() => room.Need<string>(MatchKeys.Region, "Region is null");

        public GameType GetGameType() => (GameType)room.Get(MatchKeys.GameType, 0);

        public int GetSessionId() => room.Get(MatchKeys.SessionId, 0);

        /// <summary>When the match's current state began, by the room's clock. If that is not known yet, the current time.</summary>
        public double GetTime() => room.Get(Time, PhotonNetwork.time);

        public int GetRound() => room.Get(MatchKeys.Round, 0);

        public double GetRoundStartTime() => room.Get(RoundStartTime, PhotonNetwork.time);

        /// <summary>The state that the room's server wants the match to change to, or 0.</summary>
        public byte GetRouteToGameStateId() => room.Get<byte>(MatchKeys.WantedState, 0);

        public string GetNextRoomId() => room.Need<string>(NextRoomId, "NextRoomName is null");

        public int GetTeamScore(Team team) => room.Get(TeamScoreKey(team), 0);

        /// <summary>Changes the score and publishes it at once.</summary>
        public void AddTeamScore(Team team, int delta) =>
            room.SetCustomProperties(new() { [TeamScoreKey(team)] = room.GetTeamScore(team) + delta });

        /// <summary>The last moment whose points are in the scores of the teams, or 0.</summary>
        public double GetLastScored() => room.Get(LastScored, 0.0);

        /// <summary>The number of rounds that the team has lost in a row.</summary>
        public int GetTeamLosses(Team team) => room.Get(TeamLossesKey(team), 0);

        /// <summary>All players who were present at the end of the match, including those who have left since.</summary>
        public PhotonPlayer[] GetFinalPlayers()
        {
            var stored = room.Need<Hashtable>(FinalPlayers, "Can't retrive final players, is empty");
            var local = PhotonNetwork.player.actorID;
            return [.. stored.Select(player => new PhotonPlayer((int)player.Key == local, (int)player.Key, (Hashtable?)player.Value))];
        }

        public PodiumPlayers GetWinPlayers()
        {
            var winners = room.Need<int[]>(WinPlayers, "Can't retrive WinPlayers, is empty");
            var all = room.GetFinalPlayers();
            return new PodiumPlayers([.. winners.Select(number => all.First(player => player.actorID == number))]);
        }

        public PhotonPlayer? GetMvpPlayer() => room.Get(MvpPlayer, 0) is not 0 and var number ? PhotonPlayer.Find(number) : null;

        public bool HasFinalWinTeam() => room.CustomProperties.TryGetNonNullValue(MatchKeys.FinalWinTeam, out _);

        public MatchResult GetFinalWinTeam()
        {
            var stored = room.Need<Hashtable>(MatchKeys.FinalWinTeam, "Can't retrive FinalWinTeam, is empty");
            return new MatchResult((bool)stored[MatchKeys.IsDraw]!, (bool)stored[MatchKeys.IsGiveUp]!, (Team)(byte)stored[MatchKeys.Team]!);
        }

        public bool HasWinTeam() => room.CustomProperties.TryGetNonNullValue(MatchKeys.WinTeam, out _);

        public RoundResult GetWinTeam()
        {
            var stored = room.Need<Hashtable>(MatchKeys.WinTeam, "Can't retrive WinTeam, is empty");
            return new RoundResult(
                (Team)(byte)stored[MatchKeys.Team]!,
                PhotonPlayer.Find((int)stored["mvpPlayer"]!),
                (MvpReason)(byte)stored["mvpCode"]!
            );
        }

        /// <summary>Who has won each round, and how. The first round comes first.</summary>
        public (Team Winner, MvpReason Reason)[] GetRoundResults() =>
            [.. room.Get<byte[]>(RoundResults, []).Select(result => ((Team)(result & TeamBits), (MvpReason)(result >> ReasonShift)))];

        /// <summary>Whether the teams have changed sides.</summary>
        public bool IsSwappedTeam() => room.Get(MatchKeys.HasSwappedTeams, false);

        /// <summary>Reads the state of a team's vote. Returns false if the team has not voted yet.</summary>
        public bool TryGetVotingState(Team team, VotingState votingState)
        {
            if (!room.CustomProperties.TryGetNonNullValue(team + MatchKeys.VotingStateSuffix, out var stored))
                return false;
            votingState.FromProperties((Hashtable)stored);
            return true;
        }

        public string? GetGameFailedErrorMsg() => room.Get<string?>(MatchKeys.GameFailedErrorMsg, null);

        public PhotonPlayer[] GetTeamPlayers(Team team) => PhotonNetwork.playerList.GetByTeam(team);

        private T Get<T>(string key, T orElse) =>
            room.CustomProperties.TryGetNonNullValue(key, out var value) && value is T typed ? typed : orElse;

        private T Need<T>(string key, string otherwise)
            where T : class => room.Get<T?>(key, null) ?? throw new InvalidOperationException(otherwise);
    }

    extension(Hashtable table)
    {
        public void SetGameStateId(byte id) => table[MatchKeys.State] = id;

        public void SetTime(double time) => table[Time] = time;

        public void SetRound(int round) => table[MatchKeys.Round] = round;

        public void SetRoundStartTime(double time) => table[RoundStartTime] = time;

        public void SetRouteToGameStateId(byte id) => table[MatchKeys.WantedState] = id;

        public void SetNextRoomId(string name) => table[NextRoomId] = name;

        /// <summary>Adds 1 to the published score. A score that is already in this table is ignored.</summary>
        public void IncrementTeamScore(Team team) => table[TeamScoreKey(team)] = PhotonNetwork.room!.GetTeamScore(team) + 1;

        public void SetTeamScore(Team team, int value) => table[TeamScoreKey(team)] = value;

        public void SetLastScored(double moment) => table[LastScored] = moment;

        /// <summary>Counts a lost round for a team and resets the other team's count.</summary>
        public void AddTeamLoss(Team team)
        {
            table[TeamLossesKey(team)] = PhotonNetwork.room!.GetTeamLosses(team) + 1;
            table[TeamLossesKey(team.GetOpposite())] = 0;
        }

        public void ResetTeamLosses()
        {
            table[TeamLossesKey(Team.Ct)] = 0;
            table[TeamLossesKey(Team.Tr)] = 0;
        }

        public void SetFinalPlayers(PhotonPlayer[] players)
        {
            var all = new Hashtable();
            foreach (var player in players)
            {
                var properties = new Hashtable(player.AllProperties) { [PhotonPlayer.UserIdKey] = player.UserId };
                properties.Remove(PlayerPropertyExtensions.HitsLogs);
                all[player.actorID] = properties;
            }
            table[FinalPlayers] = all;
        }

        /// <summary>Writes the winners in order, the first place first.</summary>
        public void SetWinPlayers(PodiumPlayers winners) => table[WinPlayers] = winners.Players.Select(player => player.actorID).ToArray();

        public void SetMvpPlayer(PhotonPlayer? player) => table[MvpPlayer] = player?.actorID;

        public void SetRoundCount(int count) => table[MatchKeys.RoundCount] = count;

        public void SetFinalWinTeam(MatchResult result) =>
            table[MatchKeys.FinalWinTeam] = new Hashtable
            {
                [MatchKeys.IsDraw] = result.IsDraw,
                [MatchKeys.IsGiveUp] = result.IsGiveUp,
                [MatchKeys.Team] = result.Team,
            };

        public void SetWinTeam(RoundResult result) =>
            table[MatchKeys.WinTeam] = new Hashtable
            {
                [MatchKeys.Team] = result.Team,
                ["mvpPlayer"] = result.MvpPlayer?.actorID ?? 0,
                ["mvpPlayerId"] = result.MvpPlayer?.UserId ?? "",
                ["mvpCode"] = result.MvpReason,
            };

        /// <summary>Adds the result of the last round to those of all others.</summary>
        public void AddRoundResult(RoundResult result) =>
            table[RoundResults] = (byte[])
                [.. PhotonNetwork.room!.Get<byte[]>(RoundResults, []), (byte)((int)result.Team | (int)result.MvpReason << ReasonShift)];

        public void SetSwappedTeam(bool isSwapped) => table[MatchKeys.HasSwappedTeams] = isSwapped;
    }
}
