namespace Korvanth.RpcSupport;

/// <summary>
/// Wakes a single waiting thread. A signal before the wait is not lost, but several count as one. It does not spin like a semaphore,
/// because spinning would cost more processor time than a call.
/// </summary>
internal sealed class Signal
{
    private readonly object _gate = new();
    private bool _isSet;

    public void Set()
    {
        lock (_gate)
        {
            _isSet = true;
            Monitor.Pulse(_gate);
        }
    }

    public void Wait(int milliseconds)
    {
        lock (_gate)
        {
            if (!_isSet)
                Monitor.Wait(_gate, milliseconds);
            _isSet = false;
        }
    }
}
