namespace Korvanth.Vashmere.Common;

/// <summary>
/// An event whose listeners are all called, even if one of them fails. A listener that is added during the call is also called.
/// </summary>
public sealed class GameEvent<T>
{
    private static readonly Log _log = Log.GetLogger(nameof(GameEvent<>));

    private readonly List<Action<T>> _listeners = [];

    public void AddListener(Action<T> listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        _listeners.Add(listener);
    }

    public void RemoveListener(Action<T> listener) => _listeners.Remove(listener);

    public void Raise(T argument)
    {
        for (var i = 0; i < _listeners.Count; i++)
            try
            {
                _listeners[i](argument);
            }
            catch (Exception failure)
            {
                _log.Error(failure);
            }
    }
}
