namespace Korvanth.Vashmere.Core;

/// <param name="onCatchException">Told of every failure in a handler; the others are called all the same.</param>
public sealed class MessageBus(Action<Exception>? onCatchException) : IMessageBus
{
    private readonly Dictionary<Type, IHandlerInfo> _handlers = [];

    public void Publish<T>(T message)
    {
        if (_handlers.TryGetValue(typeof(T), out var info))
            ((HandlerInfo<T>)info).Invoke(message);
    }

    public void Subscribe<T>(Action<T> handler)
    {
        if (!_handlers.TryGetValue(typeof(T), out var info))
            _handlers[typeof(T)] = info = new HandlerInfo<T>(onCatchException);
        ((HandlerInfo<T>)info).Add(handler);
    }

    public void Unsubscribe<T>(Action<T> handler)
    {
        if (!_handlers.TryGetValue(typeof(T), out var info))
            return;
        var known = (HandlerInfo<T>)info;
        known.Remove(handler);
        if (!known.HasActions)
            _handlers.Remove(typeof(T));
    }

    private interface IHandlerInfo
    {
        void Invoke(object? value);
    }

    private sealed class HandlerInfo<T>(Action<Exception>? onCatchException) : IHandlerInfo
    {
        private readonly List<Action<T>> _actions = [];

        public bool HasActions => _actions.Count > 0;

        public void Add(Action<T> action) => _actions.Add(action);

        public void Remove(Action<T> action) => _actions.Remove(action);

        public void Invoke(object? value) => Invoke((T)value!);

        /// <summary>Fails when a handler changes the subscriptions of its own type.</summary>
        public void Invoke(T value)
        {
            // Handlers live as long as their objects; one without an object has nobody to unsubscribe it.
            _actions.RemoveAll(static action => action?.Target == null);
            foreach (var action in _actions)
                try
                {
                    action(value);
                }
                catch (Exception failure)
                {
                    onCatchException?.Invoke(failure);
                }
        }
    }
}
