namespace Korvanth.Vashmere.Core;

/// <summary>Something has happened in the game that others may want to know.</summary>
public abstract class BaseEvent;

/// <summary>Tells the whole game of events, and lets everybody listen.</summary>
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
