using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Settings that the backend gives to every client.</summary>
[RpcService("GameSettingsRemoteService")]
public interface IGameSettingsRemoteService
{
    [Rpc("getGameSettingsEncrypted", Encryption = true)]
    GetGameSettingsResponse GetGameSettingsEncrypted(CancellationToken ct);

    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getGameSettings")]
    GameSetting[] GetGameSettings(CancellationToken ct) => throw new NotImplementedException();

    [Rpc("updateGameSettings")]
    void UpdateGameSettings(GameSetting settings, CancellationToken ct) => throw new NotImplementedException();

    [Rpc("deleteGameSettings")]
    void DeleteGameSettings(string settingsId, CancellationToken ct) => throw new NotImplementedException();
}
