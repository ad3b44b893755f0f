namespace Korvanth.Vashmere.Core;

/// <param name="onCatchException">Called for each exception that a handler throws. The other handlers still run.</param>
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

        /// <summary>Calls all handlers of the type. Throws if one of them adds or removes handlers of the same type.</summary>
        public void Invoke(T value)
        {
            // Static methods have no object. They are removed without being called.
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
