/*
 * Holds the online players in memory, one session for each player id, and turns ids or topics into
 * the connections that pushes go to.
 */
using Korvanth.Zenk.Server.Accounts;

namespace Korvanth.Zenk.Server;

/// <summary>A player who is online.</summary>
internal sealed class Session(string playerId, Connection connection, Ticket ticket)
{
    public string PlayerId => playerId;
    public Connection Connection => connection;
    public Ticket Ticket => ticket;
    public OnlineStatus Status { get; set; } = OnlineStatus.StateOnline;

    /// <summary>The subscribed topics. A new connection has none.</summary>
    public HashSet<string> Topics { get; } = [];
}

/// <summary>All players who are online. Not stored.</summary>
internal sealed class Sessions
{
    private readonly Dictionary<string, Session> _players = [];

    public IReadOnlyCollection<Session> All => _players.Values;

    public Session? Find(string playerId) => _players.GetValueOrDefault(playerId);

    /// <summary>
    /// A newer session of the same player replaces the older one without an error.
    /// </summary>
    public void Add(Session session) => _players[session.PlayerId] = session;

    public void Remove(Session session)
    {
        // Sessions are compared by reference. If B has replaced A, a late removal of A leaves B in
        // place.
        if (Find(session.PlayerId) == session)
            _players.Remove(session.PlayerId);
    }

    public IEnumerable<Connection> ConnectionsOf(IEnumerable<string> playerIds) =>
        playerIds.Select(Find).Where(session => session != null).Select(session => session!.Connection);

    /// <summary>
    /// The query runs only when enumerated, and adding a new player during that makes the
    /// dictionary throw.
    /// </summary>
    public IEnumerable<Connection> Subscribers(params string[] topics) =>
        _players.Values.Where(session => session.Topics.Overlaps(topics)).Select(session => session.Connection);
}
