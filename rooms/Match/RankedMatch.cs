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

    private const int KickBanSeconds = 1800;
    private const int AbandonBanSeconds = 900;
    private const int RepeatedBanSeconds = 3600;
    private const int BanForAbandoning = 0;
    private const int BanForBeingKicked = 2;

    private static readonly string[] _plugins = ["RankedGamePlugin", "ClanRankedGamePlugin"];
    private static readonly string[] _statNames =
    [
        "ranked_current_mmr",
        "ranked_rank",
        "ranked_best_rank",
        "ranked_played_matches",
        "ranked_won_match_count",
        "ranked_calibration_match_count",
        "ranked_banned_until",
        "clan_member_ranked_xp",
        "clan_member_ranked_played_matches",
        "clan_member_ranked_won_match_count",
    ];

    private readonly MatchRules _match;
    private readonly Task<FoundMatch?>? _found;
    private readonly Dictionary<string, PlayerStats> _stats = [];
    private double _startBy;
    private bool _isOver;

    public RankedMatch(MatchRules match)
    {
        _match = match;
        IsDrawn = match.Room.Options.Plugins?.Intersect(_plugins).Any() == true;
        if (IsDrawn)
            _found = Find(match.Room.Name[(match.Room.Name.LastIndexOf('_') + 1)..]);
    }

    /// <summary>The backend has assigned the teams. Otherwise anybody may join.</summary>
    public bool IsDrawn { get; }

    public bool IsOfClans => _match.Mode.StartsWith("Clan", StringComparison.Ordinal);
    public FoundMatch? Found => _found is { IsCompletedSuccessfully: true } ? _found.Result : null;

    private ServerRoom Room => _match.Room;
    private RoomServer Server => _match.Server;

    /// <summary>Anybody can open a room in a ranked mode, so only drawn matches change what the backend stores.</summary>
    private IMatchBackend? Backend => IsDrawn ? Server.Options.Backend : null;
    private string StatusPrefix => IsOfClans ? "clan_member_ranked_" : "ranked_";

    private async Task<FoundMatch?> Find(string id) => Backend == null ? null : await Server.WithinSeconds(5, Backend.GetFoundMatch(id));

    public async Task<string?> Admit(string userId, Hashtable ownTable)
    {
        if (IsDrawn && (await _found!)?.Sides.Any(side => side.UserIds.Contains(userId)) != true)
            return MatchRules.Refusal(2, "This match isn't open to you.");
        if (Room.MemberOf(userId) is { } kept && ownTable[MatchKeys.RankedAbandon] is true && _match.State < MatchStates.EndRequest)
        {
            Abandon(kept);
            await _lastStored;
            Room.Remove(kept);
            return MatchRules.Refusal(4, "You abandoned this match.");
        }
        if (!_stats.ContainsKey(userId) && Backend != null)
            foreach (var stats in await Server.WithinSeconds(5, Backend.GetStats([userId], _statNames)) ?? [])
                _stats[stats.UserId] = stats;
        return null;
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
        var isSwapped = place >= 0 && Room.Table[MatchKeys.HasSwappedTeams] is true;
        member.Table[MatchKeys.Team] = (byte)(isSwapped ? Participants.Opposite(beginsAs) : beginsAs);
        member.Table[MatchKeys.MatchTeam] = (byte)(beginsAs == Side.Ct ? 0 : 1);
        Store(
            member.UserId,
            new()
            {
                [StatusPrefix + "last_match_status"] = 1,
                [StatusPrefix + "last_match_start_time"] = (int)Server.Date.ToUnixTimeSeconds(),
            }
        );
    }

    public void OnState()
    {
        if (_match.State == MatchStates.StartHold)
            _startBy = Server.Now + StartSeconds;
        else if (_match.State == MatchStates.SwapHold)
            SwapSides();
        else if (_match.State == MatchStates.EndRequest && !_isOver)
        {
            _isOver = true;
            Server.Run(Finish);
        }
    }

    public void Step()
    {
        if (_match.State == MatchStates.StartHold && _startBy > 0)
            TryStart();
        else if (_match.IsRunning && !_isOver && !Room.Table.ContainsKey(MatchKeys.FinalWinTeam))
            foreach (var side in (Side[])[Side.Tr, Side.Ct])
                if (!Room.Members.Exists(member => MatchRules.SideOf(member) == side) && Room.Members.Count > 0)
                {
                    GiveUp(side);
                    return;
                }
    }

    public void GiveUp(Side side)
    {
        Room.SetProperties(
            new()
            {
                [MatchKeys.FinalWinTeam] = new Hashtable
                {
                    [MatchKeys.IsDraw] = false,
                    [MatchKeys.IsGiveUp] = true,
                    [MatchKeys.Team] = (byte)Participants.Opposite(side),
                },
            }
        );
        _match.Route(MatchStates.EndRequest);
    }

    public void Kick(Member member)
    {
        _match.Participants.MarkKicked(member);
        Ban(member, KickBanSeconds, BanForBeingKicked);
        _match.CloseTo(member.UserId, 5, "You were removed from this match.");
        _match.Expel(member);
    }

    /// <summary>The player has not returned in time.</summary>
    public void OnAbandoned(Member member)
    {
        if (_match.State < MatchStates.EndRequest)
            Abandon(member);
    }

    private void Abandon(Member member)
    {
        if (member.IsPractice)
            return;
        var now = (int)Server.Date.ToUnixTimeSeconds();
        var lastBan = Stat(member.UserId, "ranked_banned_until", 0);
        Ban(member, now - lastBan < 24 * 3600 ? RepeatedBanSeconds : AbandonBanSeconds, BanForAbandoning);
        _match.CloseTo(member.UserId, 5, "You can't rejoin this match.");
    }

    private void Ban(Member member, int seconds, int reason)
    {
        // Clients look the player up, so the message must arrive before the player is removed.
        var line = new Hashtable { [(byte)0] = member.Number, [(byte)2] = seconds };
        Room.SendEvent(MatchEvents.ServerLine, line, Room.EverybodyBut(member));
        Store(
            member.UserId,
            new()
            {
                ["ranked_banned_until"] = (int)Server.Date.ToUnixTimeSeconds() + seconds,
                ["ranked_ban_reason"] = reason,
                [StatusPrefix + "last_match_status"] = 0,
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
            _match.Route(MatchStates.RoundStarting);
        else
            Fail(1, null);
    }

    private void SwapSides()
    {
        _match.Participants.SwapSidesOfLeavers(Room.Members);
        foreach (var member in Room.Members)
            if (MatchRules.SideOf(member) is Side.Tr or Side.Ct)
                Room.SetProperties(member, new() { [MatchKeys.Team] = (byte)Participants.Opposite(MatchRules.SideOf(member)) });
        _match.Route(MatchStates.TeamSwap);
    }

    private void Fail(int code, string? message)
    {
        foreach (var member in Room.Members)
            Store(member.UserId, new() { [StatusPrefix + "last_match_status"] = 0 });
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
        var outcome = Outcome();
        var players = _match.Participants.Players.ToArray();
        var clans = IsOfClans ? await LoadClans() : null;
        var ratings = new Ratings(Server.Options, outcome, _match.Participants.Rounds, players, Stat, clans);
        if (Backend != null)
        {
            var record = MatchRecord.Of(_match, IsOfClans ? MatchKind.ClanBattle : MatchKind.Regular, ratings);
            if (await Server.WithinSeconds(BackendSeconds, StoreAll(ratings, record)) != true)
            {
                Fail(10, "The match result couldn't be saved.");
                return;
            }
        }
        // Sent as one message, so that a client with the new state has everything that it shows.
        Room.SetProperties(new() { [MatchKeys.FinalWinTeam] = outcome });
        foreach (var member in Room.Members)
            if (ratings.Of(member.UserId) is { } result)
                Room.SetProperties(member, new() { [MatchKeys.RankResult] = MatchJson.WriteGiven(result) });
        _match.Route(MatchStates.Statistics);
    }

    private Hashtable Outcome()
    {
        if (Room.Table[MatchKeys.FinalWinTeam] is Hashtable given)
            return given;
        var (tr, ct) = (_match.Int(MatchKeys.TrScore), _match.Int(MatchKeys.CtScore));
        return new()
        {
            [MatchKeys.IsDraw] = tr == ct,
            [MatchKeys.IsGiveUp] = false,
            [MatchKeys.Team] = (byte)(
                tr > ct ? Side.Tr
                : ct > tr ? Side.Ct
                : Side.None
            ),
        };
    }

    private async Task<ClanStats[]> LoadClans()
    {
        if (Backend == null || Found == null)
            return [];
        var sides = Found.Sides.Where(side => side.ClanId != null);
        return await Server.WithinSeconds(
                BackendSeconds,
                Task.WhenAll(sides.Select(side => Backend.GetClanStats(side.ClanId!, side.UserIds)))
            ) ?? [];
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
