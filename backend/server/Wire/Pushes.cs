/*
 * Collects events while a transaction runs and hands them to the connections when Send is called.
 * To returns a proxy for a listener interface. A call on that proxy goes through PushProxy.Invoke
 * to Add, which encodes it and queues the frame for each receiver. Send and Forget both leave the
 * queues empty, so nothing carries over into the next transaction. Nothing here is locked, so
 * calls must not overlap.
 */
using System.Reflection;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.Zenk.Server.Wire;

/// <summary>Events for clients. They are sent after the transaction was stored and its caller has received the answer.</summary>
internal sealed class Pushes
{
    private readonly List<(Connection Receiver, byte[] Frame)> _waiting = [];
    private readonly List<Connection> _closing = [];
    private readonly Dictionary<Type, PushProxy> _proxies = [];
    private readonly Dictionary<MethodInfo, Declaration> _events = [];

    /// <summary>Returns a listener that sends one event to these clients.</summary>
    public T To<T>(IEnumerable<Connection> receivers)
    {
        if (!_proxies.TryGetValue(typeof(T), out var proxy))
        {
            // Without a call that opens the listener, Hears would stay false and the events would
            // vanish silently.
            if (!Switchboard.Opens(typeof(T)))
                throw new InvalidOperationException($"No client would receive this: Switchboard has no call for {typeof(T).Name}");
            proxy = (PushProxy)(object)DispatchProxy.Create<T, PushProxy>()!;
            proxy.Called = Add;
            _proxies.Add(typeof(T), proxy);
        }
        // There is one proxy for each listener type, so a later To for the same type also
        // redirects a listener obtained earlier. Call it at once and do not keep it.
        proxy.Receivers = [.. receivers.Where(receiver => receiver.Hears(typeof(T)))];
        return (T)(object)proxy;
    }

    /// <summary>Closes the connection after its pending events were sent.</summary>
    public void CloseAfterwards(Connection receiver) => _closing.Add(receiver);

    /// <summary>Anybody but this client will receive an event.</summary>
    public bool ReachOthersThan(Connection sender) => _waiting.Exists(push => push.Receiver != sender);

    public void Send()
    {
        foreach (var (receiver, frame) in _waiting)
            receiver.Send(frame);
        // Comes after the events, because a connection accepts no more frames once
        // CloseAfterSending has completed its channel.
        foreach (var receiver in _closing)
            receiver.CloseAfterSending();
        Forget();
    }

    public void Forget()
    {
        _waiting.Clear();
        _closing.Clear();
    }

    private void Add(Connection[] receivers, MethodInfo method, object?[] values)
    {
        if (receivers.Length == 0)
            return;
        if (!_events.TryGetValue(method, out var declared))
            _events.Add(method, declared = new Declaration(method));
        // Encoded once. All receivers share this array, so nobody may change it.
        var frame = Frames.Of(declared.Write(values));
        foreach (var receiver in receivers)
            _waiting.Add((receiver, frame));
    }

    private sealed class Declaration(MethodInfo method)
    {
        private readonly string _listener = method.DeclaringType!.GetCustomAttribute<EventListener>()!.Name;
        private readonly string _event = method.GetCustomAttribute<Event>()!.Name;
        private readonly ToByteMethod[] _values = ProtoReflectionUtils.GetParamToBytesMethods(method);

        public EventResponse Write(object?[] values) =>
            new()
            {
                ListenerName = _listener,
                EventName = _event,
                Params = { _values.Select((encoder, i) => encoder.ToBytes(values[i])) },
            };
    }
}

/// <summary>Sends the calls of an event listener to clients.</summary>
internal class PushProxy : DispatchProxy
{
    public Action<Connection[], MethodInfo, object?[]> Called { get; set; } = null!;
    public Connection[] Receivers { get; set; } = [];

    protected override object? Invoke(MethodInfo? method, object?[]? values)
    {
        Called(Receivers, method!, values ?? []);
        return null;
    }
}
