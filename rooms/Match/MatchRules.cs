using Korvanth.Rooms.Server;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Match;

/// <summary>
/// The decisions of the server in a match. They only depend on the room's properties. The master client changes the state of the match; the
/// rules only request another one, so that everything that belongs to a state is published together.
/// </summary>
internal sealed class MatchRules
{
    private const double LonelySeconds = 180;

    /// <summary>Characters that were created just before the fight may arrive a little later.</summary>
    private const double LateLifeSeconds = 3;

    private readonly TeamRequests _teams;
    private readonly Voting _voting;
    private readonly RollbackJudge _judge;
    private readonly PracticePlaces? _practice;
    private readonly MasterWatch _master;
    private readonly Dictionary<string, string> _closedTo = [];

    /// <summary>The users who are in this room as far as the backend knows.</summary>
    private readonly HashSet<string> _here = [];
    private double? _lonelySince;
    private double _stateSince;
    private bool _isReported;

    public RoomServer Server { get; }
    public ServerRoom Room { get; }
    public RankedMatch? Ranked { get; }

    /// <summary>Everybody who plays or has played.</summary>
    public Participants Participants { get; } = new();

    /// <summary>The length of the match in seconds. The time in which the room was empty does not count.</summary>
    public double Length => Server.Now - Room.CreatedAt - Room.EmptySeconds;

    public MatchRules(RoomServer server, ServerRoom room)
    {
        (Server, Room) = (server, room);
        _teams = new TeamRequests(this);
        _voting = new Voting(this);
        _judge = new RollbackJudge(room);
        _master = new MasterWatch(this);
        if (IsRanked)
            Ranked = new RankedMatch(this);
        if (server.Options is { PracticeHost: { } host, PracticeTarget: > 0 })
            _practice = new PracticePlaces(this, host);
    }

    public byte State => Room.Table[MatchKeys.State] as byte? ?? 0;
    public string Mode => Room.Table[MatchKeys.GameMode] as string ?? "";
    public bool IsPublic => Int(MatchKeys.GameType) == 0;
    public bool IsRanked => IsPublic && ModeNames.IsRanked(Mode);
    public bool HasBegun => State > MatchStates.LastBeforeMatch;
    public bool IsRunning => MatchStates.IsInRound(State) && Ranked?.HasBegun != false;

    /// <summary>In modes with rounds, everybody gets one life before the fight begins.</summary>
    public bool CanBeginLife =>
        Int(MatchKeys.Round) == 0 || !IsRunning || State == MatchStates.RoundStarting || Server.Now - _stateSince < LateLifeSeconds;

    /// <summary>Only the players who were selected for the match may join.</summary>
    public bool IsInvitationOnly => Ranked?.IsDrawn == true;

    public int Int(string key) =>
        Room.Table[key] switch
        {
            int value => value,
            byte value => value,
            _ => 0,
        };

    /// <summary>A text that others will read outside of the room. Clients could write texts of any length.</summary>
    public static string TextOf(Hashtable table, string key) => table[key] is string { Length: <= Protocol.MaxName } text ? text : "";

    public static Side SideOf(Member member) => (Side)member.Team;

    public IEnumerable<Member> Of(Side side) => Room.Members.Where(member => SideOf(member) == side);

    /// <summary>Returns null if the user may join, otherwise the reason for the client's menu.</summary>
    public async Task<string?> Admit(Connection connection, Hashtable ownTable)
    {
        if (_closedTo.TryGetValue(connection.UserId!, out var why))
            return why;
        return Ranked == null ? null : await Ranked.Admit(connection.UserId!, ownTable);
    }

    /// <summary>Refuses this user from now on.</summary>
    public void CloseTo(string userId, int code, string message) => _closedTo[userId] = Refusal(code, message);

    public static string Refusal(int code, string message) => MatchJson.Write(new { Code = code, Message = message });

    /// <summary>Requests another state from the master client.</summary>
    public void Route(byte state) => Room.SetProperties(new() { [MatchKeys.WantedState] = state });

    public void OnEntering(Member member, bool isBack)
    {
        if (!isBack)
            Ranked?.OnEntering(member);
    }

    public void OnEntered(Member member)
    {
        Participants.Enter(member);
        _practice?.OnEntered(member);
        TellWhere(member, isHere: true);
    }

    public void OnAway(Member member) => TellWhere(member, isHere: false);

    /// <summary>The player has not returned in time and loses their place.</summary>
    public void OnExpired(Member member) => Ranked?.OnAbandoned(member);

    public void OnGone(Member member)
    {
        Participants.Leave(member);
        _voting.OnGone(member);
        TellWhere(member, isHere: false);
    }

    public void OnClosed()
    {
        foreach (var member in Room.Members)
            TellWhere(member, isHere: false);
    }

    public void OnRoomChanged(Hashtable changes)
    {
        if (changes[MatchKeys.WinTeam] is Hashtable round && State == MatchStates.RoundEnd)
            Ranked?.OnRoundEnd((Side)(round[MatchKeys.Team] as byte? ?? 0));
        if (changes.ContainsKey(MatchKeys.State))
            OnState();
        Ranked?.CorrectScores();
    }

    private void OnState()
    {
        _voting.OnState();
        _lonelySince = null;
        _stateSince = Server.Now;
        Ranked?.OnState();
        // The rewards that follow require a stored match.
        if (State == MatchStates.Statistics && IsPublic && !IsRanked && !_isReported)
        {
            _isReported = true;
            Server.Run(async () =>
            {
                if (Server.Options.Backend is { } backend)
                    await backend.FinishMatch(
                        MatchRecord.Of(this, MatchKind.Regular, Room.Table[MatchKeys.FinalWinTeam] as Hashtable, null)
                    );
            });
        }
    }

    public void OnEvent(Member from, byte code, object? content)
    {
        if (content is not Hashtable table)
            return;
        if (code == MatchEvents.TeamRequest && table[MatchEvents.WantedTeam] is byte team)
            _teams.Answer(from, (Side)team);
        else if (code == MatchEvents.Vote && table[MatchEvents.VoteKind] is byte kind)
            _voting.Start(from, kind, table[MatchEvents.VoteTarget] as string);
        else if (code == MatchEvents.Ballot && table[MatchEvents.BallotAnswer] is bool yes && table[MatchEvents.BallotVote] is int vote)
            _voting.Count(from, yes, vote);
    }

    public void OnCreated(int viewId, Vector3 place) => _judge.Begin(viewId, place);

    public void OnDestroyed(Member owner, int viewId)
    {
        _judge.Forget(viewId);
        _practice?.OnObjectDestroyed(owner);
    }

    /// <summary>Returns false to drop a stream item whose sender has moved impossibly fast.</summary>
    public bool Judge(Member sender, int viewId, ReadOnlySpan<byte> item) => _judge.Accepts(sender, viewId, item);

    public void ForceRollback(int viewId) => _judge.Force(viewId);

    public void Step()
    {
        _voting.Step();
        Ranked?.Step();
        _practice?.Step();
        _master.Step();
        EndLonelyMatch();
    }

    /// <summary>Removes a player for good. Their client is notified first and has two seconds to leave.</summary>
    public void Expel(Member member)
    {
        Room.SendEvent(member, MatchEvents.Removed, null);
        Server.Run(async () =>
        {
            await Server.Delay(2);
            if (!Room.Members.Contains(member))
                return;
            var link = member.Connection?.Link;
            Room.Remove(member);
            link?.Close(DisconnectCause.ServerLogic);
        });
    }

    /// <summary>Rounds cannot begin without opponents. After a while the match ends with its current score.</summary>
    private void EndLonelyMatch()
    {
        if (State != MatchStates.RoundStarting || !IsPublic || IsRanked || Room.Options.MaxPlayers == 1)
            return;
        var hasBoth =
            Room.Members.Exists(static m => m.IsActive && SideOf(m) == Side.Tr)
            && Room.Members.Exists(static m => m.IsActive && SideOf(m) == Side.Ct);
        if (hasBoth)
            _lonelySince = null;
        else if (Server.Now - (_lonelySince ??= Server.Now) >= LonelySeconds)
        {
            _lonelySince = null;
            Route(MatchStates.Statistics);
        }
    }

    private void TellWhere(Member member, bool isHere)
    {
        // When a kept place expires, its player may already be in another room.
        var isNews = isHere ? _here.Add(member.UserId) : _here.Remove(member.UserId);
        if (!isNews || Server.Options.Backend is not { } backend)
            return;
        var where = isHere ? new PlayerRoom(TextOf(Room.Table, MatchKeys.Region), Room.Name, Room.GameVersion) : null;
        Server.Run(() => backend.SetRoom(member.UserId, where));
    }
}
