using Korvanth.RpcSupport;

namespace Korvanth.Zenk.Matchmaking.Api;

// The matchmaking service has its own calls and its own connection. Two of its names also exist at the backend with another meaning.

public sealed partial class HandshakeRemoteService(ClientService client) : RpcService(client), IHandshakeRemoteService;

public sealed partial class MatchmakingRemoteService(ClientService client) : RpcService(client), IMatchmakingRemoteService;
