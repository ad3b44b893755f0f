/*
 * Wraps one MessageBus in a component, so that EventPublisher and other callers share the same
 * handlers. Instance creates the object on first read, and the three bus methods pass straight
 * through to the inner bus.
 */
namespace Korvanth.Vashmere.Core;

/// <summary>The client's message bus. It survives scene changes.</summary>
public sealed class MonoMessageBus : Component, IMessageBus
{
    private static readonly Log _log = Log.GetLogger(nameof(MonoMessageBus));
    private static readonly PerApp<MonoMessageBus?> _instance = new();

    private readonly MessageBus _messageBus = new(static failure => _log.Error(failure));

    public static MonoMessageBus Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(nameof(MonoMessageBus)).AddComponent<MonoMessageBus>();
            return _instance.Value!;
        }
    }

    protected override void OnCreated()
    {
        // Registers a bus that was not created through Instance. One that is already registered is
        // not replaced.
        if (_instance.Value == null)
            _instance.Value = this;
        SceneObject.KeepAcrossScenes();
    }

    public void Publish<T>(T message) => _messageBus.Publish(message);

    public void Subscribe<T>(Action<T> handler) => _messageBus.Subscribe(handler);

    public void Unsubscribe<T>(Action<T> handler) => _messageBus.Unsubscribe(handler);
}
