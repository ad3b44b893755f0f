using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Matchmaking.Api;

// The matchmaking service has calls of its own on a connection of its own. Two of its names exist at the backend too and mean other things there.

public sealed partial class HandshakeRemoteService(ClientService client) : RpcService(client), IHandshakeRemoteService;

public sealed partial class MatchmakingRemoteService(ClientService client) : RpcService(client), IMatchmakingRemoteService;
