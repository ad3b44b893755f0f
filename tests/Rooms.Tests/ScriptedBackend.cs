/*
 * Stands in for the match backend in tests: it answers from dictionaries and switches that a test
 * sets, and records what is stored so that the test can inspect it. Most methods pass their result
 * through Answer, which either completes at once or, while IsSilent is set, returns a task that
 * stays open. Storing methods change their data before they answer, so a value can be recorded
 * although the caller never hears of it.
 */
using Korvanth.Rooms.Match;

namespace Rooms.Tests;

/// <summary>A backend whose answers a test defines. The tickets are user ids.</summary>
internal sealed class ScriptedBackend : IMatchBackend
{
    public FoundMatch? Found { get; set; }
    public Dictionary<string, Dictionary<string, int>> Stats { get; } = [];
    public Dictionary<string, ClanStats> Clans { get; } = [];
    public Dictionary<string, PlayerRoom?> Rooms { get; } = [];
    public List<MatchReport> Reports { get; } = [];

    /// <summary>If true, nothing is answered.</summary>
    public bool IsSilent { get; set; }

    /// <summary>
    /// Makes StoreStats fail with an IOException before it stores anything; other methods ignore
    /// it.
    /// </summary>
    public bool IsDiskFull { get; set; }

    /// <summary>
    /// Two tickets are special: "unknown" gives no user and "banned" gives a banned one.
    /// </summary>
    public Task<RoomUser?> Authenticate(string ticket) =>
        Answer(ticket == "unknown" ? null : new RoomUser(ticket, IsBanned: ticket == "banned"));

    public string? DeletedClan { get; set; }

    public Task<FoundMatch?> GetFoundMatch(string id) => Answer(Found?.Id == id ? Found : null);

    /// <summary>
    /// Completes even while IsSilent is set. A null room is stored as null, so the key shows that
    /// the user was reported.
    /// </summary>
    public Task SetRoom(string userId, PlayerRoom? room)
    {
        Rooms[userId] = room;
        return Task.CompletedTask;
    }

    /// <summary>
    /// The names are not used: a user gets all stored values, or an empty set if nothing is known.
    /// </summary>
    public Task<PlayerStats[]> GetStats(string[] userIds, string[] names) =>
        Answer(userIds.Select(id => new PlayerStats(id, new(Stats.GetValueOrDefault(id, [])))).ToArray());

    public Task StoreStats(PlayerStats[] values)
    {
        if (IsDiskFull)
            return Task.FromException(new IOException("The disk is full"));
        // Merges value by value: names that are not mentioned keep their old value, and an unknown
        // user gets a new table.
        foreach (var (userId, stats) in values)
        foreach (var (name, value) in stats)
            (Stats.TryGetValue(userId, out var known) ? known : Stats[userId] = [])[name] = value;
        return Answer(true);
    }

    public Task<ClanStats?> GetClanStats(string clanId, string[] memberIds) =>
        Answer(
            clanId == DeletedClan
                ? null
                : new ClanStats(
                    clanId,
                    3,
                    Clans.GetValueOrDefault(clanId)?.Values ?? [],
                    [.. memberIds.Select(id => new PlayerStats(id, []))]
                )
        );

    public Task SaveClanStats(ClanStats values)
    {
        Clans[values.ClanId] = values;
        return Answer(true);
    }

    public Task<string> FinishMatch(MatchReport report)
    {
        Reports.Add(report);
        return Answer(report.Id);
    }

    /// <summary>
    /// Nothing keeps the completion source, so a silent answer can never arrive and the caller
    /// needs its own time limit.
    /// </summary>
    private Task<T> Answer<T>(T value) => IsSilent ? new TaskCompletionSource<T>().Task : Task.FromResult(value);
}
