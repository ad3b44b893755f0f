using Korvanth.Rooms.Match;
using Korvanth.Rooms.Wire;

namespace Korvanth.Rooms.Server;

/// <summary>A player of a room. Inactive players keep their id and their objects.</summary>
internal sealed class Member(int number, string userId, bool isPractice)
{
    public int Number { get; } = number;
    public string UserId { get; } = userId;
    public bool IsPractice { get; } = isPractice;

    /// <summary>Name and user id under byte keys, all other properties under text keys.</summary>
    public Hashtable Table { get; } = [];

    /// <summary>The last position of the player's character, also after its end. Null before the first one.</summary>
    public Vector3? Place { get; set; }

    /// <summary>Null while the player is inactive.</summary>
    public Connection? Connection { get; set; }
    public bool IsActive => Connection != null;

    /// <summary>
    /// The connection is alive, and nothing from before an interruption is still on its way. A client that is busy also sends signs of life.
    /// </summary>
    public bool IsHeard => Connection?.Link.SilentMs < Protocol.MasterSilenceMs && Visit.ItemsTaken >= Visit.ItemsSent;

    public double AwaySince { get; set; }

    /// <summary>The present visit, or the last one of an inactive player.</summary>
    public Visit Visit { get; set; } = new(0);

    /// <summary>The users for whom this player keeps places in the room. They are free again when the player leaves.</summary>
    public HashSet<string> Friends { get; } = [];

    public string Name => Table[PhotonPlayer.NameKey] as string ?? "";

    /// <summary>0 if the player has none.</summary>
    public byte Team => Table[MatchKeys.Team] as byte? ?? 0;

    /// <summary>The player can see the level.</summary>
    public bool HasLoaded => Table[MatchKeys.HasLoaded] is true;

    /// <summary>What other clients need to know about a player who has left.</summary>
    public Hashtable Record()
    {
        var record = new Hashtable();
        foreach (object key in (object[])[PhotonPlayer.NameKey, PhotonPlayer.UserIdKey, MatchKeys.Team])
            if (Table[key] is { } value)
                record[key] = value;
        return record;
    }

    public override string ToString() => $"{Number} '{Name}'";
}
