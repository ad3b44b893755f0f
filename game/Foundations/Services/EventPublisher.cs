namespace Korvanth.Vashmere.Core;

/// <summary>The base class of events that are published to the whole game.</summary>
public abstract class BaseEvent;

/// <summary>Publishes events to every subscriber in the game.</summary>
public static class EventPublisher
{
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
