namespace Korvanth.Zenk.Player;

public enum OnlineStatus
{
    StateOffline = 0,
    StateOnline = 1,
    StateBusy = 2,
    StateAway = 3,
    StateSnooze = 4,
    StateLookingToTrade = 5,
    StateLookingToPlay = 6,
}

public sealed class PlayerStatus
{
    /// <summary>Null if the player is in no party and no match.</summary>
    public PlayInGame? PlayInGame { get; set; }
    public OnlineStatus OnlineStatus { get; set; }
}

/// <summary>The party and the room of a player.</summary>
public sealed class PlayInGame(string gameCode, string gameVersion, string? lobbyId, string? lobbyName, ZenkPhotonGame? zenkPhotonGame)
{
    public string GameCode { get; } = gameCode ?? throw new ArgumentNullException(nameof(gameCode));
    public string GameVersion { get; } = gameVersion ?? throw new ArgumentNullException(nameof(gameVersion));
    public string? LobbyId { get; } = lobbyId;
    public string? LobbyName { get; } = lobbyName;
    public ZenkPhotonGame? PhotonGame { get; } = zenkPhotonGame;
}

/// <summary>A room, with everything that is needed to join it.</summary>
public sealed class ZenkPhotonGame(string region, string roomId, string appVersion)
{
    public string Region { get; set; } = region;
    public string RoomId { get; set; } = roomId;
    public string AppVersion { get; set; } = appVersion;
    public Dictionary<string, string> CustomProperties { get; set; } = [];
}
