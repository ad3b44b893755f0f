using System.Runtime.CompilerServices;

namespace Korvanth.Base;

/// <summary>
/// A static value that every running client has for itself. An analyzer makes sure that all changeable statics use this class.
/// </summary>
/// <param name="first">Creates the initial value on first use. Null for the type's default.</param>
public sealed class PerApp<T>(Func<T>? first = null)
{
    private readonly int _index = PerAppSlots.Next();
    private readonly Func<object> _create = () => new Holder();
    private readonly Func<T>? _first = first;

    public T Value
    {
        get
        {
            var holder = Own;
            if (!holder.IsSet)
                SetFirst(holder);
            return holder.Value;
        }
        set
        {
            var holder = Own;
            holder.Value = value;
            holder.IsSet = true;
        }
    }

    // The cast needs no check, because only _create fills this slot.
    private Holder Own => Unsafe.As<Holder>(AppScope.Current.Slot(_index, _create));

    // The function may read other values, so each holder has its own lock.
    private void SetFirst(Holder holder)
    {
        lock (holder)
        {
            if (holder.IsSet)
                return;
            if (_first != null)
                holder.Value = _first();
            holder.IsSet = true;
        }
    }

    private sealed class Holder
    {
        public T Value = default!;
        public volatile bool IsSet;
    }
}

internal static class PerAppSlots
{
    [PerProcess]
    private static int _count;

    public static int Next() => Interlocked.Increment(ref _count) - 1;
}
