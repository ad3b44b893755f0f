/*
 * Carries a ranked search from the first call to a stored match. Start gathers seekers into a
 * Party, Complete checks and queues it, Beat lets Pairing build matches each second, Propose asks
 * for acceptance, and Finish stores the result once everybody has confirmed. A party counts as
 * searching while _searches has an entry for it, and _queue holds only complete parties without a
 * proposed match. Searches end in Forget, reached through Finish or Fail, while Return puts a
 * party back in the queue when its match falls through. MatchmakingHandshake binds a connection to
 * the player whose ticket it presents.
 */
using System.Security.Cryptography;
using Korvanth.Zenk.Matchmaking.Api;
using Korvanth.Zenk.Matchmaking.Protobuf;
using Korvanth.Zenk.Server.Players;
using IHandshakeRemoteService = Korvanth.Zenk.Matchmaking.Api.IHandshakeRemoteService;
using IMatchmakingRemoteService = Korvanth.Zenk.Matchmaking.Api.IMatchmakingRemoteService;

namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>
/// The search for ranked matches. A party waits in the queue, gets an opponent, and plays when everybody has accepted. A player who leaves
/// also removes their own party from the match, but nobody else.
/// </summary>
internal sealed class MatchmakingService(Backend backend) : Service(backend), IMatchmakingRemoteService
{
    private const int LargestParty = 5;
    /// <summary>
    /// Three hours in milliseconds, after which GetFound no longer returns a match.
    /// </summary>
    private const long FoundMatchLifetime = 3L * 60 * 60 * 1000;
    private const int MostLevels = 50;
    private const int LongestLevel = 50;

    /// <summary>For all parties together, at each beat.</summary>
    private const int MostSteps = 20000;

    /// <summary>
    /// Runs from the first member's Start. If somebody is still missing then, the whole party
    /// fails.
    /// </summary>
    private static readonly TimeSpan _gatheringTime = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan _beat = TimeSpan.FromSeconds(1);
    /// <summary>
    /// Also the shortest time between two calls for practice players in one profile.
    /// </summary>
    private static readonly TimeSpan _lonelyTime = TimeSpan.FromSeconds(10);

    // The clients count down from 20 seconds. This leaves time for the last answer to arrive.
    private static readonly TimeSpan _confirmationTime = TimeSpan.FromSeconds(22);

    /// <summary>
    /// One entry for each seeker, so members of a party share the same Party object as value.
    /// </summary>
    private readonly Dictionary<Connection, Party> _searches = [];
    private readonly List<Party> _queue = [];
    /// <summary>
    /// The uptime when practice players were last considered, by profile.
    /// </summary>
    private readonly Dictionary<string, long> _practiceAsked = [];
    private readonly Lapses _lapses = new();
    /// <summary>
    /// True while a beat is scheduled, so that Enqueue doesn't start a second chain of beats.
    /// </summary>
    private bool _isBeating;

    public void Start(MatchmakingRequest request, CancellationToken ct)
    {
        if (_searches.ContainsKey(Backend.Caller))
            throw Failures.StartedAlready;
        if (
            !SettingsService.Regions.Any(region =>
                request.Profile == MatchmakingProfiles.Ranked(region) || request.Profile == MatchmakingProfiles.ClanRanked(region)
            )
        )
            throw Failures.UnknownProfile;
        // This value is in seconds but Now is in milliseconds, hence the division. The pause below
        // is the other way round and is converted only for the client.
        var bannedUntil = Backend.Stats.Get(Me, StatKeys.BannedUntil);
        if (bannedUntil > Now / 1000)
            throw Failures.Banned(bannedUntil);
        if (_lapses.GetPauseEnd(Me) is var pauseEnd && pauseEnd > Now)
            throw Failures.Banned((int)(pauseEnd / 1000));
        // Empty names are dropped before counting, so a missing filter and one with only empty
        // names are both refused.
        var levels = request.Filter?.Conditions.Where(level => level.Length > 0).ToArray() ?? [];
        if (levels.Length is 0 or > MostLevels || levels.Any(level => level.Length > LongestLevel))
            throw Failures.NoLevel;
        var clan = Backend.Clans.GetClanId(Me);
        if (clan == null && MatchmakingProfiles.IsOfClans(request.Profile))
            throw Failures.NoClan;

        // The connection of an earlier search may have been lost without the backend noticing.
        var earlier = _searches.Where(search => search.Key.PlayerId == Me).ToArray();
        // Without a group id the requested size is ignored, and the player gets a new party of
        // one.
        var isAlone = request.GroupId.Length == 0;
        var size = isAlone ? 1 : request.GroupSize;
        // Parties of the player's earlier connections are excluded because they are about to fail
        // below. Joining one would end the new search at once.
        var party = isAlone
            ? null
            : _searches
                .Values.Except(earlier.Select(search => search.Value))
                .FirstOrDefault(known => known.Id == request.GroupId && known.Profile == request.Profile);
        // The id must be that of the player's own party.
        if (
            size is < 1 or > LargestParty
            || !isAlone && Backend.Lobbies.Find(Me)?.Id != request.GroupId
            || party is { IsComplete: true }
            || party != null && party.Size != size
        )
            throw Failures.WrongGroupSize;
        // Comes after the refusals above, so a refused request leaves the earlier search running.
        foreach (var (connection, _) in earlier)
        {
            // Ends the search for the whole earlier party, and counts as a lapse if a match was
            // waiting for acceptance.
            Leave(connection);
            Backend.Pushes.CloseAfterwards(connection);
        }

        if (party == null)
        {
            party = new Party(request.GroupId, request.Profile, size, levels);
            party.Patience = Backend.After(_gatheringTime, () => Fail(party, MatchmakingFailCause.GroupWaitTimeout));
        }
        // Only levels chosen by everyone remain: {a, b} and then {b, c} leave {b}. An empty set is
        // not refused until the party is complete.
        party.Levels.IntersectWith(levels);
        party.Seekers.Add(new Seeker(Backend.Caller, Backend.Players.Get(Me).Name, clan ?? "", GetRating(request.Profile, clan)));
        // Has to come before Complete, because Fail ignores a party that has no entry here.
        _searches.Add(Backend.Caller, party);
        Tell(party).OnMatchmakingProgress(new OnMatchmakingProgressEvent { TaskId = MatchmakingStages.Gathering });
        if (party.IsComplete)
            Complete(party);
    }

    public void Confirm(CancellationToken ct)
    {
        var party = _searches.GetValueOrDefault(Backend.Caller) ?? throw Failures.NotStarted;
        // An answer can arrive after the match was dissolved and the party went back to the queue.
        // It is then ignored.
        if (party.Match is not { } match)
            return;
        var seeker = party.Seekers.First(seeker => seeker.Connection == Backend.Caller);
        seeker.IsConfirmed = true;
        Tell(match.Parties)
            .OnPlayersConfirmed(new OnPlayersConfirmedEvent { MatchGroup = match.Describe(), NewConfirmedPlayers = { seeker.Describe() } });
        // The last player to accept finishes the match within their own call.
        if (match.Seekers.All(other => other.IsConfirmed))
            Finish(match);
    }

    public void Cancel(CancellationToken ct)
    {
        if (!_searches.ContainsKey(Backend.Caller))
            throw Failures.NotStarted;
        Leave(Backend.Caller);
    }

    /// <summary>The search was cancelled or the connection lost. Notifies the other members of the party.</summary>
    public void Leave(Connection connection)
    {
        // A second call for the same connection does nothing, for example when it closes after
        // Cancel.
        if (!_searches.TryGetValue(connection, out var party))
            return;
        // Set before Fail, so that Tell skips this connection and the others see in the group who
        // has left.
        party.Seekers.First(seeker => seeker.Connection == connection).IsOnline = false;
        // Has to be checked before Fail, which clears the match.
        if (party.Match != null)
            NoteLapse(connection);
        Fail(party, MatchmakingFailCause.GroupMemberDisconnected);
    }

    /// <summary>Returns null for an unknown or old match.</summary>
    public MatchGroup? GetFound(string id) =>
        Db.First(
            $"SELECT players FROM found_match WHERE id = {id} AND time > {Now - FoundMatchLifetime}",
            row => row.Message<MatchGroup>(0)
        );

    /// <summary>
    /// A match is rated once. Without this, its players could open its room again. Returns false for a match that was not found by a search.
    /// </summary>
    /// <param name="room">The name of the match's room, which ends with the id.</param>
    public bool Close(string room) =>
        Db.Execute($"UPDATE found_match SET time = 0 WHERE id = {room[(room.LastIndexOf('_') + 1)..]} AND time > 0") > 0;

    /// <summary>
    /// In clan profiles the clan's rating stands for each member. The clan can't be null there,
    /// because Start has already refused players without one.
    /// </summary>
    private int GetRating(string profile, string? clan) =>
        MatchmakingProfiles.IsOfClans(profile)
            ? Backend.ClanStats.Describe(clan!).Clan.Stats.First(stat => stat.StatId == StatKeys.ClanCurrentMmr).IntValue
            : Backend.Stats.Get(Me, StatKeys.CurrentMmr);

    private void Complete(Party party)
    {
        party.Patience?.Cancel();
        if (MatchmakingProfiles.IsOfClans(party.Profile) && party.Seekers.Select(seeker => seeker.ClanId).Distinct().Count() > 1)
            Fail(party, MatchmakingFailCause.GroupMemberIsNotOneClan);
        else if (party.Levels.Count == 0)
            Fail(party, MatchmakingFailCause.Unknown);
        else
        {
            // Set here and not in Enqueue, so a party that returns keeps its place and its widened
            // range of allowed ratings.
            party.QueuedAt = Backend.World.Uptime;
            Enqueue(party);
        }
    }

    private void Enqueue(Party party)
    {
        // Earlier acceptances belonged to the old match and must not count for the next one.
        foreach (var seeker in party.Seekers)
            seeker.IsConfirmed = false;
        party.Match = null;
        _queue.Add(party);
        Tell(party).OnMatchmakingProgress(new OnMatchmakingProgressEvent { TaskId = MatchmakingStages.Queue });
        if (!_isBeating)
            Backend.After(TimeSpan.Zero, Beat);
        _isBeating = true;
    }

    private void Beat()
    {
        // The beats stop when the queue is empty. The next Enqueue starts them again.
        _isBeating = _queue.Count > 0;
        if (!_isBeating)
            return;
        // Scheduled first, so that searches go on after a failure.
        Backend.After(_beat, Beat);
        // Each party gets an equal share of tries: with 100 parties waiting, 200 each.
        var steps = MostSteps / _queue.Count;
        foreach (var profile in _queue.Select(party => party.Profile).Distinct().ToArray())
        {
            var pairing = new Pairing(profile, Backend.Options.RankedTeamSize, Backend.World.Uptime, steps);
            // Find removes matched parties from the list it gets, and Propose changes _queue
            // meanwhile, so it works on a copy.
            foreach (var match in pairing.Find([.. GetQueue(profile)], Backend.Options.Dice))
                Propose(match);
            CallPracticePlayers(profile, pairing);
        }
    }

    /// <summary>
    /// Evaluated anew at each use, so parties that were just matched are no longer included.
    /// </summary>
    private IEnumerable<Party> GetQueue(string profile) => _queue.Where(party => party.Profile == profile).OrderBy(party => party.QueuedAt);

    private void Propose(ProposedMatch match)
    {
        foreach (var party in match.Parties)
        {
            // Keeps the next beat from pairing the party again while its members decide.
            _queue.Remove(party);
            party.Match = match;
        }
        match.Deadline = Backend.After(_confirmationTime, () => Dissolve(match));
        Tell(match.Parties)
            .OnMatchmakingProgress(
                new OnMatchmakingProgressEvent { TaskId = MatchmakingStages.Confirmation, MatchGroup = match.Describe() }
            );
    }

    private void Finish(ProposedMatch match)
    {
        match.Deadline!.Cancel();
        var group = match.Describe();
        string id;
        // I, O, 0 and 1 are left out of the random part. If the id is taken, the insert changes no
        // row and the loop draws another.
        do id = Korvanth.Rooms.Match.FoundMatch.IdPrefix + RandomNumberGenerator.GetString("ABCDEFGHJKLMNPQRSTUVWXYZ23456789", 8);
        while (Db.Execute($"INSERT OR IGNORE INTO found_match VALUES ({id}, {Now}, {group})") == 0);
        Tell(match.Parties).OnMatchmakingDone(new OnMatchmakingDoneEvent { Id = id, MatchGroup = group });
        foreach (var party in match.Parties)
            Forget(party);
    }

    // Players who have not accepted in time are removed. The others continue to search and keep their place in the queue.
    private void Dissolve(ProposedMatch match)
    {
        match.Deadline?.Cancel();
        // Parties whose search has already ended are skipped.
        foreach (var party in match.Parties.Where(party => _searches.ContainsValue(party)).ToArray())
            if (party.Seekers.All(seeker => seeker.IsConfirmed))
                Return(party);
            else
            {
                // Only those who didn't answer get a lapse, but the search ends for their whole
                // party.
                foreach (var late in party.Seekers.Where(seeker => !seeker.IsConfirmed))
                    NoteLapse(late.Connection);
                Fail(party, MatchmakingFailCause.GroupMemberNotConfirmed);
            }
    }

    /// <summary>Bots on a slow computer can be late. Nobody would play with the others if they had to pause.</summary>
    private void NoteLapse(Connection connection)
    {
        // Without a practice host the comparison is with null, so everybody's lapse is noted.
        if (Backend.Options.PracticePlayers?.IsPractice(connection.PlayerId) != true)
            _lapses.Add(connection.PlayerId, Now);
    }

    private void Return(Party party)
    {
        Tell(party).OnMatchmakingProgress(new OnMatchmakingProgressEvent { TaskId = MatchmakingStages.NotConfirmed });
        Enqueue(party);
    }

    private void Fail(Party party, MatchmakingFailCause cause)
    {
        // The party may already have ended by another way, and must not be told twice.
        if (!_searches.ContainsValue(party))
            return;
        var match = party.Match;
        party.Match = null;
        Tell(party).OnMatchmakingFail(new OnMatchmakingFailEvent { Cause = cause, Group = party.Describe() });
        Forget(party);
        // After a missed confirmation, Dissolve handles the other parties itself. Only a departure
        // has to send them back from here.
        if (cause != MatchmakingFailCause.GroupMemberDisconnected || match == null)
            return;
        // The match can no longer take place, so its deadline is cancelled.
        match.Deadline?.Cancel();
        foreach (var other in match.Parties.Where(other => other != party && other.Match == match).ToArray())
            Return(other);
    }

    private void Forget(Party party)
    {
        party.Patience?.Cancel();
        _queue.Remove(party);
        foreach (var seeker in party.Seekers)
            _searches.Remove(seeker.Connection);
    }

    private void CallPracticePlayers(string profile, Pairing pairing)
    {
        // The oldest party with at least one real player decides. Practice players waiting among
        // themselves don't call for more.
        if (
            Backend.Options.PracticePlayers is not { } host
            || MatchmakingProfiles.IsOfClans(profile)
            || GetQueue(profile).FirstOrDefault(party => party.Seekers.Exists(seeker => !host.IsPractice(seeker.Connection.PlayerId)))
                is not { } oldest
        )
            return;
        // Counts from the later of the two times, so a new party waits its full ten seconds and
        // calls don't repeat at each beat.
        var lonelySince = Math.Max(oldest.QueuedAt, _practiceAsked.GetValueOrDefault(profile));
        var now = Backend.World.Uptime;
        if (now - lonelySince < _lonelyTime.TotalMilliseconds)
            return;
        _practiceAsked[profile] = now;
        // For teams of five with a pair and a single player waiting, 2 * 5 - 3 = 7 are missing.
        // Practice players already in the queue count as present.
        var missing = 2 * pairing.GetTeamSize(oldest) - GetQueue(profile).Sum(party => party.Size);
        if (missing <= 0)
            return;
        string[] levels = [.. oldest.Levels];
        // In a transaction of its own, because a failure would also undo the matches that were just found.
        Backend.After(TimeSpan.Zero, () => host.PlayersWanted(profile, levels, missing));
    }

    private IMatchmakingRemoteListener Tell(Party party) => Tell([party]);

    /// <summary>
    /// Members who have left are not sent anything.
    /// </summary>
    private IMatchmakingRemoteListener Tell(IEnumerable<Party> parties) =>
        Backend.Pushes.To<IMatchmakingRemoteListener>(
            parties.SelectMany(party => party.Seekers).Where(seeker => seeker.IsOnline).Select(seeker => seeker.Connection)
        );
}

/// <summary>Assigns a connection to matchmaking. The ticket is that of the player's main connection.</summary>
internal sealed class MatchmakingHandshake(Backend backend) : Service(backend), IHandshakeRemoteService
{
    public void Handshake(HandshakeMessage handshake, CancellationToken ct)
    {
        // An unknown ticket is refused before the connection is bound to a player.
        var ticket = Backend.Accounts.FindForMatch(handshake.Ticket) ?? throw Failures.UnknownTicket;
        Backend.Bans.Refuse(ticket.PlayerId);
        Backend.Caller.Bind(Peer.Matchmaking, ticket.PlayerId);
        Backend.Caller.Open(typeof(IMatchmakingRemoteListener));
    }
}
