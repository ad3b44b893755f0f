namespace Korvanth.Zenk.Server.Players;

/// <summary>
/// Knows the party and room of each player. The room server reports rooms, because players can stay there after losing their connection to
/// the backend.
/// </summary>
internal sealed class Presence(Backend backend) : Service(backend)
{
    private readonly Dictionary<string, Stay> _rooms = [];

    /// <summary>Null if the player is in no match.</summary>
    public PlayInGame? Describe(string playerId)
    {
        var lobby = Backend.Lobbies.Find(playerId);
        var room = GetRoom(playerId);
        if (lobby == null && room == null)
            return null;
        return new PlayInGame
        {
            GameVersion = GetVersion(playerId) ?? room?.AppVersion ?? GetVersion(lobby!.Owner) ?? "",
            LobbyId = lobby?.Id ?? "",
            LobbyName = lobby?.Name ?? "",
            PhotonGame = room,
        };
    }

    /// <summary>Bots have no version of their own. They use that of their party.</summary>
    private string? GetVersion(string playerId) => Backend.Sessions.Find(playerId)?.Ticket.GameVersion;

    public PhotonGame? GetRoom(string playerId) => _rooms.GetValueOrDefault(playerId)?.Room;

    /// <summary>How long the player has been in the current room, in seconds. Not affected if the computer's date is corrected.</summary>
    public long GetSecondsInRoom(string playerId) =>
        _rooms.TryGetValue(playerId, out var stay) ? (long)Clock.GetElapsedTime(stay.Since).TotalSeconds : 0;

    public void SetRoom(string playerId, PhotonGame? room)
    {
        if (GetSecondsInRoom(playerId) is > 0 and var seconds)
            Db.Execute($"UPDATE player SET seconds = seconds + {seconds} WHERE id = {playerId}");
        _rooms.Remove(playerId);
        if (room != null)
            _rooms[playerId] = new Stay(room, Clock.GetTimestamp());
        Backend.Lobbies.OnRoomChanged(playerId, room);
        Backend.Players.TellStatus(playerId);
    }

    /// <summary>Called when the room server has disconnected. All rooms are gone.</summary>
    public void Clear()
    {
        foreach (var playerId in _rooms.Keys.ToArray())
            SetRoom(playerId, null);
    }

    private TimeProvider Clock => Backend.Options.Clock;

    /// <param name="Since">A timestamp of the clock.</param>
    private sealed record Stay(PhotonGame Room, long Since);
}
