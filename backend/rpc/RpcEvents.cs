/*
 * Separates the arrival of events from their delivery: Add only queues them, and Process later
 * passes each to the registered wrappers that know it, on the thread that calls Process.
 */
using System.Collections.Concurrent;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;

namespace Korvanth.RpcSupport;

/// <summary>The queue of events of one connection. Listeners receive them in the order of their arrival.</summary>
internal sealed class RpcEvents
{
    private readonly ConcurrentQueue<EventResponse> _buffer = new();
    private readonly ConcurrentDictionary<object, EventListenerWrapper> _eventListeners = new(ReferenceEqualityComparer.Instance);

    public void AddListener(object listener, EventListenerWrapper wrapper)
    {
        // Listeners are compared by reference. Adding the same object twice keeps the first
        // wrapper.
        if (!_eventListeners.TryAdd(listener, wrapper))
            Logger.Error($"RpcEvents.AddListener failed {listener}");
    }

    public void RemoveListener(object listener) => _eventListeners.TryRemove(listener, out _);

    public void Add(EventResponse response) => _buffer.Enqueue(response);

    public void Process()
    {
        while (_buffer.TryDequeue(out var response))
        {
            if (Logger.LogDebug)
                Logger.Debug("Process event " + response.ListenerName + "." + response.EventName);
            // Values is a snapshot, so a listener removed during this event may still receive it.
            foreach (var wrapper in _eventListeners.Values)
                Deliver(response, wrapper);
        }
    }

    private static void Deliver(EventResponse response, EventListenerWrapper wrapper)
    {
        // Caught for each wrapper, so a failing listener doesn't keep the event from the others.
        try
        {
            if (wrapper.HasEvent(response))
                wrapper.ExecuteEvent(response);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }
}
