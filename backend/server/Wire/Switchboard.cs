/*
 * Turns the body of a received frame into a method call and answers it. Add fills the table of
 * calls, which has no lock, so all services must be registered before connections are served.
 * Receive parses the request, finds its call and decodes the values, then posts Answer to the
 * world. Answer checks who is asking, runs the call through backend.Turn and sends either the
 * result or a described refusal. Each parsed request needs exactly one answer, because the
 * connection holds back its next call until that answer is sent.
 */
using System.Reflection;
using System.Security.Cryptography;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;
using IMatchmakingRemoteListener = Korvanth.Zenk.Matchmaking.Api.IMatchmakingRemoteListener;

namespace Korvanth.Zenk.Server.Wire;

/// <summary>
/// Passes calls from connections to their methods. Values are decoded on the connection's task. The call itself is one transaction of the
/// world.
/// </summary>
internal sealed class Switchboard(Backend backend, Encryption cipher)
{
    // The first request for each kind of data. After its answer the client can handle the events about it.
    private static readonly Dictionary<string, Type> _listeners = new()
    {
        [nameof(IPlayerRemoteService.GetCurrentPlayer)] = typeof(IInternalRemoteEventListener),
        [nameof(IPlayerStatsRemoteService.GetStats)] = typeof(IPlayerStatsRemoteEventListener),
        [nameof(IFriendsRemoteService.GetPlayerFriendsIds)] = typeof(IFriendsRemoteEventListener),
        [nameof(IMatchmakingRemoteService.GetInvitesToLobby)] = typeof(IMatchmakingRemoteEventListener),
        [nameof(IChatRemoteService.GetUnreadChatUsersCount)] = typeof(IMessagesRemoteEventListener),
        [nameof(IInventoryRemoteService.GetPlayerInventory)] = typeof(IAdsRemoteEventListener),
        [nameof(IMarketplaceRemoteService.GetPlayerProcessingRequests)] = typeof(IMarketplaceRemoteEventListener),
        [nameof(IClanRemoteService.GetClan)] = typeof(IClansRemoteEventListener),
        [nameof(IClanMessagesRemoteService.GetUnreadChatMessagesCount)] = typeof(IClanMessagesRemoteEventListener),
        [nameof(IGameEventRemoteService.GetPlayerCurrentGameEvents)] = typeof(IGameEventRemoteEventListener),
        [nameof(IClanStatsRemoteService.GetCurrentClanStats)] = typeof(IClanStatsRemoteEventListener),
        [nameof(IZenkRemoteService.Subscribe)] = typeof(IGlobalChatRemoteEventListener),
        [nameof(IMatchesRemoteService.GetCurrentPlayerLastMatch)] = typeof(IMatchesRemoteEventListener),
    };

    private readonly Dictionary<(string Service, string Method), RemoteCall> _calls = [];
    /// <summary>
    /// Raised by one for each refusal. The random start makes it unlikely that ids from two runs of
    /// the server coincide in the logs.
    /// </summary>
    private long _failures = Random.Shared.NextInt64(1L << 40);

    /// <summary>Whether any client ever receives the events of this listener. Matchmaking opens its own.</summary>
    public static bool Opens(Type listener) => _listeners.ContainsValue(listener) || listener == typeof(IMatchmakingRemoteListener);

    /// <summary>Registers all calls of the service's interfaces that the service implements itself. Others remain unknown.</summary>
    public void Add(object service, Peer peer)
    {
        foreach (var shared in service.GetType().GetInterfaces())
        {
            if (shared.GetCustomAttribute<RpcServiceAttribute>() is not { } name)
                continue;
            var map = service.GetType().GetInterfaceMap(shared);
            // A target declared by an interface is a default body that the service did not
            // replace, so it is skipped. Listeners are looked up by the name of the C# method
            // alone, without the service: a method of the same name elsewhere would open the same
            // listener. Registering a service and call name twice throws.
            for (var i = 0; i < map.InterfaceMethods.Length; i++)
                if (
                    map.InterfaceMethods[i].GetCustomAttribute<RpcAttribute>() is { } mark
                    && !map.TargetMethods[i].DeclaringType!.IsInterface
                )
                    _calls.Add(
                        (name.Name, mark.Name),
                        new RemoteCall(
                            service,
                            map.InterfaceMethods[i],
                            mark,
                            peer,
                            _listeners.GetValueOrDefault(map.InterfaceMethods[i].Name)
                        )
                    );
        }
    }

    /// <summary>Runs on the connection's own task.</summary>
    public void Receive(Connection connection, byte[] body)
    {
        RpcRequest request;
        try
        {
            request = RpcRequest.Parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException)
        {
            // Without a parsed request there is no id to answer, so the connection ends.
            connection.Close();
            return;
        }

        var call = _calls.GetValueOrDefault((request.ServiceName, request.MethodName));
        object?[]? arguments = null;
        // A failure is kept and not answered here, so that Answer can check the sign-in and the
        // call first. Bad values for a player's call from a client that has not signed in thus
        // give 401, not 400.
        RpcException? unreadable = null;
        try
        {
            if (call is { IsEnciphered: true })
                Decipher(request);
            arguments = call?.Read(request.Params);
        }
        catch (CryptographicException)
        {
            unreadable = Refused.NotDecipherable;
        }
        catch (Exception e) when (e is ArgumentException or InvalidProtocolBufferException or InvalidCastException)
        {
            unreadable = Refused.WrongArguments;
        }
        backend.World.Post(() => Answer(connection, request, call, arguments, unreadable));
    }

    private void Answer(Connection connection, RpcRequest request, RemoteCall? call, object?[]? arguments, RpcException? unreadable)
    {
        var answer = new RpcResponse { Id = request.Id };
        backend.Caller = connection;
        try
        {
            // For an unregistered call the right side compares null with Unknown, which also
            // counts as different, so the sign-in is demanded there too.
            if (connection.Peer == Peer.Unknown && call?.Peer != Peer.Unknown)
                throw Refused.NotSignedIn;
            // Calls registered for Unknown, such as those needed to sign in, stay open to every
            // kind of client.
            if (call == null || call.Peer != Peer.Unknown && call.Peer != connection.Peer)
                throw Refused.UnknownCall;
            if (unreadable != null)
                throw unreadable;
            backend.Turn(
                () => answer.Return = call.Invoke(arguments!),
                () =>
                {
                    if (call.IsEnciphered)
                        lock (cipher)
                            answer.Return = cipher.Encrypt(answer.Return);
                    // A room server has no player id and is therefore not slowed down by the
                    // events it causes.
                    if (connection.PlayerId.Length > 0 && backend.Pushes.ReachOthersThan(connection))
                        backend.SlowDown();
                    connection.Answer(Frames.Of(answer));
                    // Opened only after a successful call and once its answer is queued, so the
                    // client gets the answer before the events that build on it.
                    if (call.Listener != null)
                        connection.Open(call.Listener);
                }
            );
            // The second action has already answered. Another answer would release the
            // connection's call turn twice and let two calls run side by side.
            return;
        }
        catch (RpcException refusal)
        {
            answer.Exception = Describe(refusal);
        }
        catch (Exception failure)
        {
            answer.Exception = Describe(Refused.Unexpected);
            backend.Log(LogLevel.Error, $"{request.ServiceName}.{request.MethodName} failed ({answer.Exception.Id})", failure);
        }
        // The call may have set its result before a later step failed, and a refusal must not
        // carry one.
        answer.Return = null;
        connection.Answer(Frames.Of(answer));
    }

    private void Decipher(RpcRequest request)
    {
        // The cipher is shared by the tasks of all connections and by the world, which encrypts
        // answers with it.
        lock (cipher)
            for (var i = 0; i < request.Params.Count; i++)
                request.Params[i] = cipher.Decrypt(request.Params[i]);
    }

    private RpcSupport.Protobuf.Exception Describe(RpcException refusal) =>
        new()
        {
            Id = ++_failures,
            Code = refusal.Code,
            Params = { refusal.Parameters?.ToDictionary() ?? [] },
        };
}
