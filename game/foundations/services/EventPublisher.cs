/*
 * Gives static access to the shared message bus: each method rejects null before it touches the
 * bus instance, then forwards the call with its type argument unchanged.
 */
namespace Korvanth.Vashmere.Core;

/// <summary>Base of events that concern several parts of the game.</summary>
public abstract class BaseEvent;

/// <summary>Publishes events to all subscribers.</summary>
public static class EventPublisher
{
    /// <summary>
    /// T is inferred from the argument's declared type, so an event held in a BaseEvent variable is
    /// published as BaseEvent.
    /// </summary>
    public static void Publish<T>(T @event)
        where T : BaseEvent
    {
        ArgumentNullException.ThrowIfNull(@event, nameof(@event));
        MonoMessageBus.Instance.Publish(@event);
    }

    public static void Subscribe<T>(Action<T> handler)
        where T : BaseEvent
    {
        ArgumentNullException.ThrowIfNull(handler);
        MonoMessageBus.Instance.Subscribe(handler);
    }

    public static void Unsubscribe<T>(Action<T> handler)
        where T : BaseEvent
    {
        ArgumentNullException.ThrowIfNull(handler);
        MonoMessageBus.Instance.Unsubscribe(handler);
    }
}
