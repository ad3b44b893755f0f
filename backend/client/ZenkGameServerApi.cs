/*
 * Connects a match server to the backend with an API key. Constructing the client registers it as
 * the app's `Instance`, which throws a ZenkException until then.
 */
using Korvanth.Base;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk;

/// <summary>The backend client of a server that hosts matches. It signs in with a key instead of a player's ticket.</summary>
public sealed class ZenkGameServerApi : ZenkApi
{
    private static readonly PerApp<ZenkGameServerApi?> _instance = new();

    public static ZenkGameServerApi Instance =>
        _instance.Value ?? throw new ZenkException($"{nameof(ZenkGameServerApi)} is not initialized");

    private readonly string _gameServerApiKey;
    private readonly string _gameVersion;
    private readonly GameServerRemoteService _remoteService;

    public ZenkGameServerApi(string gameId, string gameServerApiKey, string gameVersion)
        : base(gameId)
    {
        (_gameServerApiKey, _gameVersion) = (gameServerApiKey, gameVersion);
        _remoteService = new GameServerRemoteService(ClientService);
        // Set last, once the remote service exists. A second construction replaces the first
        // instance without an error, whereas `ZenkPlayerApi.Init` throws.
        _instance.Value = this;
    }

    /// <summary>
    /// Nothing to obtain here, since the key goes out in the handshake itself.
    /// </summary>
    protected override void Auth() { }

    protected override void Handshake() =>
        _remoteService.ServerHandshake(
            new ServerHandshake
            {
                ApiKey = _gameServerApiKey,
                GameId = GameId,
                Version = _gameVersion,
            },
            default
        );
}
