using Korvanth.RpcSupport;

namespace Korvanth.Zenk;

/// <summary>An event of the backend. It can be raised on any thread; listeners run later on the main thread.</summary>
public sealed class ZenkEvent
{
    private readonly EventListeners<Action> _listeners = new();

    public void AddListener(Action listener) => _listeners.Add(listener);

    public void RemoveListener(Action listener) => _listeners.Remove(listener);

    public void Invoke() => _listeners.Post(listener => listener());
}

/// <inheritdoc cref="ZenkEvent"/>
public sealed class ZenkEvent<T>
{
    private readonly EventListeners<Action<T>> _listeners = new();

    public void AddListener(Action<T> listener) => _listeners.Add(listener);

    public void RemoveListener(Action<T> listener) => _listeners.Remove(listener);

    /// <summary>Adds or removes a listener. For screens that only listen while they are open.</summary>
    public void Listen(Action<T> listener, bool isListening)
    {
        if (isListening)
            AddListener(listener);
        else
            RemoveListener(listener);
    }

    public void Invoke(T argument) => _listeners.Post(listener => listener(argument));
}

internal sealed class EventListeners<TAction>
    where TAction : Delegate
{
    // Services subscribe on worker threads, screens on the main thread.
    private readonly Lock _lock = new();
    private readonly List<TAction> _listeners = [];

    public void Add(TAction listener)
    {
        lock (_lock)
            if (!_listeners.Contains(listener))
            {
                _listeners.Add(listener);
                return;
            }
        Logger.Error($"EventListener ({Describe(listener)}) already added");
    }

    public void Remove(TAction listener)
    {
        lock (_lock)
            _listeners.Remove(listener);
    }

    public void Post(Action<TAction> call) => ZenkPlayerApi.Instance.ExecuteInMainThread(() => CallAll(call));

    private void CallAll(Action<TAction> call)
    {
        TAction[] present;
        lock (_lock)
            present = [.. _listeners];
        foreach (var listener in present)
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                Logger.Error($"EventListener ({Describe(listener)}) failed. {e}");
            }
        }
    }

    private static string Describe(TAction listener) => $"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}";
}
