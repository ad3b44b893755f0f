namespace Korvanth.Zenk.Server.Lobbies;

/// <summary>A party before its match. It exists while it has members and is not stored.</summary>
internal sealed class Lobby(string id, string name, LobbyType type, int maxMembers, int maxSpectators)
{
    public string Id => id;
    public string Name => name;
    public LobbyType Type { get; set; } = type;
    public int MaxMembers { get; set; } = maxMembers;
    public int MaxSpectators { get; set; } = maxSpectators;
    public bool IsJoinable { get; set; } = true;

    /// <summary>How often the party has been closed to search for a match.</summary>
    public int Searches { get; set; }
    public PhotonGame? Room { get; set; }
    public Dictionary<string, string> Data { get; } = [];

    /// <summary>Always one of the members.</summary>
    public string Owner { get; set; } = "";

    /// <summary>In the order in which they joined.</summary>
    public List<string> Members { get; } = [];
    public List<string> Spectators { get; } = [];
    public List<Invitation> Invitations { get; } = [];

    /// <summary>Players who only return with an invitation.</summary>
    public HashSet<string> Kicked { get; } = [];

    public IEnumerable<string> Everybody => Members.Concat(Spectators);

    public bool Holds(string playerId) => Members.Contains(playerId) || Spectators.Contains(playerId);

    public bool HasPlace(LobbyPlayerType type) =>
        type == LobbyPlayerType.Member ? Members.Count < MaxMembers : Spectators.Count < MaxSpectators;

    public void Remove(string playerId)
    {
        Members.Remove(playerId);
        Spectators.Remove(playerId);
    }
}

internal sealed record Invitation(string Sender, string Invited, LobbyPlayerType Type, long Date);
