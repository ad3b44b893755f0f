using Korvanth.Zenk.Matchmaking.Protobuf;
using Group = Korvanth.Zenk.Matchmaking.Protobuf.Group;
using MatchedPlayer = Korvanth.Zenk.Matchmaking.Protobuf.Player;

namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>The search of one player. It ends with its connection.</summary>
internal sealed class Seeker(Connection connection, string name, string clanId, int rating)
{
    public Connection Connection => connection;
    public string ClanId => clanId;
    public int Rating => rating;
    public bool IsOnline { get; set; } = true;
    public bool IsConfirmed { get; set; }

    public MatchedPlayer Describe() =>
        new()
        {
            Id = connection.PlayerId,
            Name = name,
            ClanId = clanId,
            Online = IsOnline,
            Confirmed = IsConfirmed,
        };
}

/// <summary>Players who search together. All of them play in the same match.</summary>
internal sealed class Party(string id, string profile, int size, IEnumerable<string> levels)
{
    public string Id => id;
    public string Profile => profile;
    public int Size => size;
    public List<Seeker> Seekers { get; } = [];

    /// <summary>The levels that all members have selected.</summary>
    public HashSet<string> Levels { get; } = [.. levels];
    public bool IsComplete => Seekers.Count == size;

    /// <summary>0 until the party is complete.</summary>
    public long QueuedAt { get; set; }
    public double Rating => Seekers.Average(seeker => seeker.Rating);
    public ProposedMatch? Match { get; set; }

    /// <summary>Ends the wait for missing members.</summary>
    public Alarm? Patience { get; set; }

    public Group Describe() => new() { Players = { Seekers.Select(seeker => seeker.Describe()) } };
}

/// <summary>Two teams that have not accepted the match yet.</summary>
internal sealed record ProposedMatch(Party[] First, Party[] Second, string Level)
{
    public IEnumerable<Party> Parties => First.Concat(Second);
    public IEnumerable<Seeker> Seekers => Parties.SelectMany(party => party.Seekers);
    public Alarm? Deadline { get; set; }

    public MatchGroup Describe() =>
        new()
        {
            FilterCondition = Level,
            Teams =
            {
                new TeamGroup { Groups = { First.Select(party => party.Describe()) } },
                new TeamGroup { Groups = { Second.Select(party => party.Describe()) } },
            },
        };
}
