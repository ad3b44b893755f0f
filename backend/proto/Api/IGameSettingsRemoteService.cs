using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Settings for all clients.</summary>
[RpcService("GameSettingsRemoteService")]
public interface IGameSettingsRemoteService
{
    [Rpc("getGameSettingsEncrypted", Encryption = true)]
    GetGameSettingsResponse GetGameSettingsEncrypted(CancellationToken ct);

    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getGameSettings")]
    GameSetting[] GetGameSettings(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("updateGameSettings")]
    void UpdateGameSettings(GameSetting settings, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("deleteGameSettings")]
    void DeleteGameSettings(string settingsId, CancellationToken ct) => throw new NotImplementedException();
}
