namespace Korvanth.Base;

/// <summary>
/// Everything that belongs to one running client: the values of every <see cref="PerApp{T}"/>, and its clock. It is current on the client's
/// main thread and in all tasks and threads that start there. Several clients can therefore run in one process.
/// </summary>
public sealed class AppScope(TimeProvider? clock = null)
{
    // Reading a thread's static field is much faster than reading an AsyncLocal.
    [ThreadStatic, PerProcess]
    private static AppScope? _onThread;

    [PerProcess]
    private static readonly AsyncLocal<AppScope?> _flow = new(change => _onThread = change.CurrentValue);

    [PerProcess]
    private static readonly AppScope _process = new();

    /// <summary>Without a current client, values belong to the process.</summary>
    public static AppScope Current => _onThread ?? _process;

    public TimeProvider Clock { get; } = clock ?? TimeProvider.System;

    private readonly Lock _growing = new();
    private object?[] _slots = new object?[64];

    /// <summary>Makes this scope current until the result is disposed.</summary>
    public IDisposable Enter()
    {
        var before = _flow.Value;
        _flow.Value = this;
        return new Exit(before);
    }

    internal object Slot(int index, Func<object> create)
    {
        var slots = Volatile.Read(ref _slots);
        return index < slots.Length && Volatile.Read(ref slots[index]) is { } slot ? slot : Fill(index, create);
    }

    private object Fill(int index, Func<object> create)
    {
        lock (_growing)
        {
            if (index >= _slots.Length)
            {
                var larger = new object?[Math.Max(index + 1, _slots.Length * 2)];
                _slots.CopyTo(larger, 0);
                Volatile.Write(ref _slots, larger);
            }
            if (_slots[index] is { } there)
                return there;
            var made = create();
            Volatile.Write(ref _slots[index], made);
            return made;
        }
    }

    private sealed class Exit(AppScope? before) : IDisposable
    {
        public void Dispose() => _flow.Value = before;
    }
}
