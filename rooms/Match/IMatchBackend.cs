namespace Korvanth.Rooms.Match;

/// <summary>What the match rules need from the backend. Answers may arrive on any thread.</summary>
public interface IMatchBackend
{
    /// <summary>The owner of this ticket. Null for an invalid one.</summary>
    Task<RoomUser?> Authenticate(string ticket);

    /// <summary>The two teams of a ranked match. Null if there is no such match.</summary>
    Task<FoundMatch?> GetFoundMatch(string id);

    /// <summary>Stores the room in which a user plays. Null if they have left.</summary>
    Task SetRoom(string userId, PlayerRoom? room);

    Task<PlayerStats[]> GetStats(string[] userIds, string[] names);
    Task StoreStats(PlayerStats[] values);

    /// <summary>Null if the clan has been deleted.</summary>
    Task<ClanStats?> GetClanStats(string clanId, string[] memberIds);
    Task SaveClanStats(ClanStats values);

    /// <summary>Stores a match and returns its id. Reporting the same match again is harmless.</summary>
    Task<string> FinishMatch(MatchReport report);
}

/// <param name="IsBanned">The user may not play at all.</param>
public sealed record RoomUser(string Id, bool IsBanned = false);

public sealed record PlayerRoom(string Region, string Name, string GameVersion);

/// <param name="Sides">Always two. The first one begins as guards.</param>
public sealed record FoundMatch(string Id, FoundSide[] Sides)
{
    /// <summary>
    /// Every id begins with this. The name of the match's room ends with the id, so it tells everybody that only the selected players can
    /// join.
    /// </summary>
    public const string IdPrefix = "Public";
}

/// <param name="ClanId">Only set in matches between clans.</param>
public sealed record FoundSide(string? ClanId, string[] UserIds);

/// <summary>Statistics of one player by name.</summary>
public sealed record PlayerStats(string UserId, Dictionary<string, int> Values);

/// <param name="Version">Must be sent back with the new values, so that nobody overwrites newer ones.</param>
public sealed record ClanStats(string ClanId, int Version, Dictionary<string, int> Values, PlayerStats[] Members);

public enum MatchKind
{
    Regular,
    ClanBattle,
}

/// <summary>The record of one match. Property values are int, bool or text.</summary>
public sealed record MatchReport(
    string Id,
    MatchKind Kind,
    DateTimeOffset StartedAt,
    DateTimeOffset FinishedAt,
    Dictionary<string, object> Properties,
    ReportedPlayer[] Players,
    ReportedClan[] Clans
);

public sealed record ReportedPlayer(string UserId, string Name, Dictionary<string, object> Properties);

public sealed record ReportedClan(string ClanId, string Name, string Tag, Dictionary<string, object> Properties);
