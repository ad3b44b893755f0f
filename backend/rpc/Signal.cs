namespace Korvanth.RpcSupport;

/// <summary>
/// Wakes the one thread that waits for something. What was signalled while it did not wait is not lost, but counts once. It sleeps at
/// once: a semaphore would first spin, and a call would cost more processor time than it lasts.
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
