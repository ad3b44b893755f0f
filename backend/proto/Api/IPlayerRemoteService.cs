/*
 * Handles the profile and presence of the caller, who is not named in the arguments and so has to
 * be known from the connection. Methods that look up someone else take a player id and throw by
 * default.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The signed-in player.</summary>
[RpcService("PlayerRemoteService")]
public interface IPlayerRemoteService
{
    /// <summary>
    /// Beware of the crossed names: getPlayer on the wire is this method, while the C# method
    /// GetPlayer is getPlayerById.
    /// </summary>
    [Rpc("getPlayer")]
    Player GetCurrentPlayer(CancellationToken ct);

    [Rpc("setOnlineStatus")]
    void SetOnlineStatus(CancellationToken ct);

    [Rpc("setAwayStatus")]
    void SetAwayStatus(CancellationToken ct);

    [Rpc("setPlayerName")]
    void SetPlayerName(string newName, CancellationToken ct);

    /// <summary>
    /// Sends the whole picture as bytes and gets a string back, so the caller should keep the
    /// result rather than the bytes as the reference.
    /// </summary>
    [Rpc("setPlayerAvatar")]
    string SetPlayerAvatar(byte[] avatar, CancellationToken ct);

    [Rpc("setPlayerFirebaseToken")]
    void SetPlayerFirebaseToken(string token, CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getPlayerById")]
    Player GetPlayer(string playerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getOnlineStatus")]
    OnlineStatus GetOnlineStatus(string playerId, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("setAndGetPlayerName")]
    string SetAndGetPlayerName(string newName, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("getPlayerSettings")]
    PlayerSettings GetPlayerSettings(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("setPlayerSettings")]
    void SetPlayerSettings(PlayerSettings settings, CancellationToken ct) => throw new NotImplementedException();
}
