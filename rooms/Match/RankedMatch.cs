using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>
/// A ranked match: who may take part and in which team, when it begins, how it ends, and how it changes ratings. Clients decide nothing of
/// this.
/// </summary>
internal sealed class RankedMatch
{
    private const double StartSeconds = 30;
    private const double BackendSeconds = 10;

    /// <summary>Less than the pause at the beginning of each round.</summary>
    private const double ShortestRound = 10;

    /// <summary>The longest time between two rounds, in which the match may also wait for lost players.</summary>
    private const double StandstillSeconds = 600;

    private const int KickBanSeconds = 1800;
    private const int AbandonBanSeconds = 900;
    private const int RepeatedBanSeconds = 3600;
    private const int BanForAbandoning = 0;
    private const int BanForBeingKicked = 2;

    private static readonly string[] _statNames =
    [
        StatKeys.CurrentMmr,
        StatKeys.Rank,
        StatKeys.BestRank,
        StatKeys.PlayedMatches,
        StatKeys.WonMatches,
        StatKeys.CalibrationMatches,
        StatKeys.BannedUntil,
        StatKeys.MemberXp,
        StatKeys.MemberPlayedMatches,
        StatKeys.MemberWonMatches,
    ];

    private readonly MatchRules _match;
    private readonly Task<FoundMatch?>? _found;
    private readonly Dictionary<string, PlayerStats> _stats = [];
    private double _startBy;
    private double? _roundSince;
    private double _lastProgress;
    private (int Tr, int Ct) _won;
    private bool _isSwapped;
    private bool _isOver;

    /// <summary>Set when a team has surrendered.</summary>
    private Hashtable? _surrender;

    public RankedMatch(MatchRules match)
    {
        _match = match;
        var id = IdIn(match.Room.Name);
        IsDrawn = IsOfDrawn(id);
        if (IsDrawn)
            _found = Find(id);
        _lastProgress = match.Server.Now;
    }

    /// <summary>The backend has assigned the teams. Otherwise anybody may join.</summary>
    public bool IsDrawn { get; }

    /// <summary>The match is decided or has failed. Otherwise the master client could end it at the best moment for their team.</summary>
    public bool MayEnd => _isOver || _surrender != null || Math.Max(_won.Tr, _won.Ct) > Server.Options.RankedRounds / 2;

    /// <summary>Set when the server has started the first round.</summary>
    public bool HasBegun { get; private set; }

    public bool IsOfClans => _match.Mode == ModeNames.ClanRankedDefuse;
    public FoundMatch? Found => _found is { IsCompletedSuccessfully: true } ? _found.Result : null;

    private ServerRoom Room => _match.Room;
    private RoomServer Server => _match.Server;

    /// <summary>Anybody can open a room in a ranked mode, so only drawn matches change what the backend stores.</summary>
    private IMatchBackend? Backend => IsDrawn ? Server.Options.Backend : null;
    private string LastMatchStatus => IsOfClans ? StatKeys.MemberLastMatchStatus : StatKeys.LastMatchStatus;
    private string LastMatchStartTime => IsOfClans ? StatKeys.MemberLastMatchStartTime : StatKeys.LastMatchStartTime;

    /// <summary>
    /// Checks the options of a new room. With the name of a drawn match it must also be one, because all players of the match will come.
    /// </summary>
    public static bool MayOpen(string name, RoomOptions options)
    {
        var id = IdIn(name);
        var table = options.Properties ?? [];
        return !IsOfDrawn(id)
            || options is { IsOpen: true, MaxPlayers: >= 10, PlayerTtl: >= 60_000 }
                && table[MatchKeys.GameMode] is string mode
                && ModeNames.IsRanked(mode)
                && name == $"{mode}_{id}"
                && table[MatchKeys.GameType] is null or 0
                && table[MatchKeys.State] is null or MatchStates.None;
    }

    private static string IdIn(string room) => room[(room.LastIndexOf('_') + 1)..];

    private static bool IsOfDrawn(string id) => id.StartsWith(FoundMatch.IdPrefix, StringComparison.Ordinal);

    private async Task<FoundMatch?> Find(string id) => Backend == null ? null : await Server.WithinSeconds(5, Backend.GetFoundMatch(id));

    public async Task<string?> Admit(string userId, Hashtable ownTable)
    {
        if (IsDrawn && (await _found!)?.Sides.Any(side => side.UserIds.Contains(userId)) != true)
            return MatchRules.Refusal(MatchCodes.NotInvited, "This match isn't open to you.");
        if (Room.MemberOf(userId) is { } kept && ownTable[MatchKeys.RankedAbandon] is true && _match.State < MatchStates.EndRequest)
        {
            Abandon(kept);
            await _lastStored;
            Room.Remove(kept);
            return MatchRules.Refusal(MatchCodes.Abandoned, "You abandoned this match.");
        }
        if (!_stats.ContainsKey(userId))
            await LoadStats([userId]);
        return null;
    }

    /// <summary>Returns false if the backend does not answer.</summary>
    private async Task<bool> LoadStats(string[] userIds)
    {
        if (Backend == null)
            return true;
        if (await Server.WithinSeconds(5, Backend.GetStats(userIds, _statNames)) is not { } all)
            return false;
        foreach (var stats in all)
            _stats[stats.UserId] = stats;
        return true;
    }

    /// <summary>The team must be set before anybody sees the player.</summary>
    public void OnEntering(Member member)
    {
        var place = Array.FindIndex(Found?.Sides ?? [], side => side.UserIds.Contains(member.UserId));
        var beginsAs =
            place == 0 ? Side.Ct
            : place == 1 ? Side.Tr
            : _match.Of(Side.Tr).Count() < _match.Of(Side.Ct).Count() ? Side.Tr
            : Side.Ct;
        member.Table[MatchKeys.Team] = (byte)(place >= 0 && _isSwapped ? Participants.Opposite(beginsAs) : beginsAs);
        member.Table[MatchKeys.MatchTeam] = beginsAs == Side.Ct ? MatchCodes.FirstTeam : MatchCodes.SecondTeam;
        Store(member.UserId, new() { [LastMatchStatus] = 1, [LastMatchStartTime] = (int)Server.Date.ToUnixTimeSeconds() });
    }

    public void OnState()
    {
        if (_match.State == MatchStates.StartHold && !HasBegun)
            _startBy = Server.Now + StartSeconds;
        else if (_match.State == MatchStates.RoundStarting)
            _roundSince = Server.Now;
        else if (_match.State == MatchStates.SwapHold)
            SwapSides();
        else if (_match.State == MatchStates.EndRequest && !_isOver)
        {
            _isOver = true;
            Server.Run(Finish);
        }
    }

    /// <summary>The server counts the rounds itself.</summary>
    public void OnRoundEnd(Side winner)
    {
        if (!HasBegun || _roundSince is not { } since || Server.Now - since < ShortestRound)
            return;
        _roundSince = null;
        _lastProgress = Server.Now;
        _match.Participants.AddRound(winner, Room.Members);
        if (winner == Side.Tr)
            _won.Tr++;
        else if (winner == Side.Ct)
            _won.Ct++;
    }

    /// <summary>
    /// The master client writes the scores into the room's properties, and all clients end the match by them. With other scores than the
    /// server's, they would try that again and again, or never.
    /// </summary>
    public void CorrectScores()
    {
        // At half-time, the scores change sides one state after the players.
        var (tr, ct) = _match.State == MatchStates.SwapHold ? (_won.Ct, _won.Tr) : _won;
        if (!Equals(Room.Table[MatchKeys.TrScore] ?? 0, tr) || !Equals(Room.Table[MatchKeys.CtScore] ?? 0, ct))
            Room.SetProperties(new() { [MatchKeys.TrScore] = tr, [MatchKeys.CtScore] = ct });
    }

    public void Step()
    {
        if (_isOver || _surrender != null)
            return;
        if (_match.State == MatchStates.StartHold && _startBy > 0)
            TryStart();
        else if (IsDrawn && Server.Now - _lastProgress > StandstillSeconds)
            Fail(MatchCodes.NobodyCame, null);
        else if (_match.IsRunning)
            foreach (var side in (Side[])[Side.Tr, Side.Ct])
                if (!Room.Members.Exists(member => MatchRules.SideOf(member) == side) && Room.Members.Count > 0)
                {
                    GiveUp(side);
                    return;
                }
    }

    public void GiveUp(Side side)
    {
        _surrender = new()
        {
            [MatchKeys.IsDraw] = false,
            [MatchKeys.IsGiveUp] = true,
            [MatchKeys.Team] = (byte)Participants.Opposite(side),
        };
        Room.SetProperties(new() { [MatchKeys.FinalWinTeam] = _surrender });
        _match.Route(MatchStates.EndRequest);
    }

    public void Kick(Member member)
    {
        _match.Participants.MarkKicked(member);
        if (!member.IsPractice)
            Ban(member, KickBanSeconds, BanForBeingKicked);
        _match.CloseTo(member.UserId, MatchCodes.Excluded, "You were removed from this match.");
        _match.Expel(member);
    }

    /// <summary>The player has not returned in time.</summary>
    public void OnAbandoned(Member member)
    {
        if (!_isOver)
            Abandon(member);
    }

    private void Abandon(Member member)
    {
        if (member.IsPractice)
            return;
        var now = (int)Server.Date.ToUnixTimeSeconds();
        var lastBan = Stat(member.UserId, StatKeys.BannedUntil, 0);
        Ban(member, now - lastBan < 24 * 3600 ? RepeatedBanSeconds : AbandonBanSeconds, BanForAbandoning);
        _match.CloseTo(member.UserId, MatchCodes.Excluded, "You can't rejoin this match.");
    }

    private void Ban(Member member, int seconds, int reason)
    {
        // Clients look the player up, so the message must arrive before the player is removed.
        var line = new Hashtable { [MatchEvents.BannedPlayer] = member.Number, [MatchEvents.BanSeconds] = seconds };
        Room.SendEvent(MatchEvents.ServerLine, line, Room.EverybodyBut(member));
        Store(
            member.UserId,
            new()
            {
                [StatKeys.BannedUntil] = (int)Server.Date.ToUnixTimeSeconds() + seconds,
                [StatKeys.BanReason] = reason,
                [LastMatchStatus] = 0,
            }
        );
    }

    private void TryStart()
    {
        var expected = Found?.Sides.SelectMany(side => side.UserIds).ToArray() ?? [];
        var areAllHere = expected.All(user => Room.MemberOf(user) is { IsActive: true });
        if (!areAllHere && Server.Now < _startBy)
            return;
        _startBy = 0;
        var isEnough = Found?.Sides.All(side =>
            side.UserIds.Count(user => Room.MemberOf(user) is { IsActive: true }) * 2 >= side.UserIds.Length
        );
        if (areAllHere || isEnough != false)
        {
            HasBegun = true;
            _match.Route(MatchStates.RoundStarting);
        }
        else
            Fail(MatchCodes.NobodyCame, null);
    }

    private void SwapSides()
    {
        _isSwapped = !_isSwapped;
        _won = (_won.Ct, _won.Tr);
        _match.Participants.SwapSidesOfLeavers(Room.Members);
        foreach (var member in Room.Members)
            if (MatchRules.SideOf(member) is Side.Tr or Side.Ct)
                Room.SetProperties(member, new() { [MatchKeys.Team] = (byte)Participants.Opposite(MatchRules.SideOf(member)) });
        _match.Route(MatchStates.TeamSwap);
    }

    private void Fail(int code, string? message)
    {
        _isOver = true;
        foreach (var member in Room.Members)
            Store(member.UserId, new() { [LastMatchStatus] = 0 });
        Room.SetProperties(
            new()
            {
                [MatchKeys.GameFailedErrorMsg] = MatchJson.Write(
                    new
                    {
                        Code = code,
                        Message = message,
                        RpcExceptionCode = 0,
                    }
                ),
            }
        );
        _match.Route(MatchStates.Failed);
    }

    private async Task Finish()
    {
        try
        {
            if (await TryFinish())
                return;
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "room server");
        }
        // All players wait for the end of the match.
        Fail(MatchCodes.NotStored, "The match result couldn't be saved.");
    }

    /// <summary>Returns false if the backend does not answer.</summary>
    private async Task<bool> TryFinish()
    {
        var outcome = Outcome();
        var players = _match.Participants.Players.ToArray();
        // Those who have left may still play another match, or have finished one since.
        foreach (var player in players.Where(player => player.Status == LeavingStatus.Stayed))
            Store(player.UserId, new() { [LastMatchStatus] = 0 });
        if (!await LoadStats(Array.ConvertAll(players, player => player.UserId)))
            return false;
        var clans = IsOfClans ? await LoadClans() : null;
        var ratings = new Ratings(Server.Options, outcome, _match.Participants.Rounds, players, Stat, clans);
        if (Backend != null)
        {
            var record = MatchRecord.Of(_match, IsOfClans ? MatchKind.ClanBattle : MatchKind.Regular, outcome, ratings);
            if (!await Server.WithinSeconds(BackendSeconds, StoreAll(ratings, record)))
                return false;
        }
        // Sent as one message, so that a client with the new state has everything that it shows.
        Room.SetProperties(new() { [MatchKeys.FinalWinTeam] = outcome });
        foreach (var member in Room.Members)
            if (ratings.Of(member.UserId) is { } result)
                Room.SetProperties(member, new() { [MatchKeys.RankResult] = MatchJson.WriteGiven(result) });
        _match.Route(MatchStates.Statistics);
        return true;
    }

    private Hashtable Outcome() =>
        _surrender
        ?? new()
        {
            [MatchKeys.IsDraw] = _won.Tr == _won.Ct,
            [MatchKeys.IsGiveUp] = false,
            [MatchKeys.Team] = (byte)(
                _won.Tr > _won.Ct ? Side.Tr
                : _won.Ct > _won.Tr ? Side.Ct
                : Side.None
            ),
        };

    private async Task<ClanStats[]> LoadClans()
    {
        if (Backend == null || Found == null)
            return [];
        var sides = Found.Sides.Where(side => side.ClanId != null);
        var clans = await Server.WithinSeconds(
            BackendSeconds,
            Task.WhenAll(sides.Select(side => Backend.GetClanStats(side.ClanId!, side.UserIds)))
        );
        // Nobody can keep the others from their result by deleting the clan.
        return [.. (clans ?? []).OfType<ClanStats>()];
    }

    private async Task<bool> StoreAll(Ratings ratings, MatchReport record)
    {
        await _lastStored;
        await Backend!.StoreStats(ratings.PlayerStats());
        foreach (var clan in ratings.ClanStats())
            await Backend.SaveClanStats(clan);
        await Backend.FinishMatch(record);
        return true;
    }

    private Task _lastStored = Task.CompletedTask;

    private void Store(string userId, Dictionary<string, int> values)
    {
        if (Backend == null)
            return;
        var before = _lastStored;
        _lastStored = InOrder();
        Server.Run(() => _lastStored);

        async Task InOrder()
        {
            await before.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            await Backend.StoreStats([new PlayerStats(userId, values)]);
        }
    }

    private int Stat(string userId, string name, int otherwise) =>
        _stats.TryGetValue(userId, out var stats) ? stats.Values.GetValueOrDefault(name, otherwise) : otherwise;
}
