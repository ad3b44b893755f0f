/*
 * Connects incoming events to the methods of one listener object. The constructor scans the public
 * methods by reflection and builds a table from listener and event name to method and decoders;
 * afterwards the table is only read. ExecuteEvent looks up the entry, checks the number of values,
 * decodes them all and then calls the method. A wrongly declared listener makes the constructor
 * throw, while a problem with a single event is logged and that event is dropped.
 */
using System.Reflection;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;

namespace Korvanth.RpcSupport;

/// <summary>Finds the method of a listener for each event, and calls it with the decoded values.</summary>
internal sealed class EventListenerWrapper
{
    private readonly Dictionary<EventEndPoint, EventMethod> _eventMethods = [];
    private readonly object _eventListener;

    public EventListenerWrapper(object eventListener)
    {
        _eventListener = eventListener;
        var type = eventListener.GetType();
        if (AttributeUtils.GetAttribute<EventListener>(type) is not { } listener)
        {
            Logger.Error(eventListener + " is not [EventListener]");
            throw new InvalidOperationException("Incorrect eventListener");
        }
        foreach (var method in type.GetMethods())
            Register(listener.Name, method);
    }

    /// <summary>
    /// Tests the names only, so ExecuteEvent can still drop the event because of its values.
    /// </summary>
    public bool HasEvent(EventResponse response) => _eventMethods.ContainsKey(new(response.ListenerName, response.EventName));

    public void ExecuteEvent(EventResponse response)
    {
        var endPoint = new EventEndPoint(response.ListenerName, response.EventName);
        if (!_eventMethods.TryGetValue(endPoint, out var handler))
        {
            Logger.Debug("Event " + endPoint + " not found");
            return;
        }
        var decoders = handler.FromBytesMethods;
        // Decode reads values and decoders by the same index, so the counts must agree first.
        if (response.Params.Count != decoders.Length)
        {
            Logger.Error(
                $"Can't process event {endPoint}, incorrect arguments size. Expect {decoders.Length}, received {response.Params.Count}"
            );
            return;
        }
        // A method without parameters gets an empty array, not null, so it is still called.
        if (Decode(response, decoders) is { } arguments)
            Invoke(handler.Method, arguments);
    }

    private void Register(string listenerName, MethodInfo method)
    {
        if (AttributeUtils.GetAttribute<Event>(method) is not { } mark)
        {
            if (Logger.LogDebug)
                Logger.Debug("Method " + method + " skip");
            return;
        }
        var endPoint = new EventEndPoint(listenerName, mark.Name);
        // The key uses the event name from the attribute, not the method name, so overloads need
        // different event names.
        if (!_eventMethods.TryAdd(endPoint, new EventMethod(method, ProtoReflectionUtils.GetParamFromBytesMethods(method))))
            throw new InvalidOperationException("Duplicate event " + endPoint);
        if (Logger.LogDebug)
            Logger.Debug("Event " + mark.Name + " registered");
    }

    /// <summary>
    /// Returns null if a value fails to decode, so the method never runs with only some of its
    /// arguments.
    /// </summary>
    private static object?[]? Decode(EventResponse response, FromByteMethod[] decoders)
    {
        try
        {
            var arguments = new object?[decoders.Length];
            for (var i = 0; i < arguments.Length; i++)
                arguments[i] = decoders[i].FromBytes(response.Params[i]);
            return arguments;
        }
        catch (Exception e)
        {
            Logger.Error("Can't parse event parameter types, " + e);
            return null;
        }
    }

    private void Invoke(MethodInfo method, object?[] arguments)
    {
        try
        {
            // DoNotWrapExceptions lets the catch log the method's own exception instead of a
            // TargetInvocationException. A null argument for a value type arrives as its default,
            // for example 0 for int.
            method.Invoke(_eventListener, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        catch (Exception e)
        {
            Logger.Error("Event invocation failed, " + e);
        }
    }

    /// <summary>
    /// Record equality compares both names, which the dictionary lookup depends on.
    /// </summary>
    private readonly record struct EventEndPoint(string ListenerName, string EventName)
    {
        public override string ToString() => "_listenerName: " + ListenerName + ", _eventName: " + EventName;
    }

    private sealed record EventMethod(MethodInfo Method, FromByteMethod[] FromBytesMethods);
}
