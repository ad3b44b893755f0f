namespace Korvanth.Base;

/// <summary>
/// A static value of which every running client has its own. All mutable statics are kept in one of these; an analyzer sees to it.
/// </summary>
/// <param name="first">Makes the value when a client first asks for it; without it, the type's default.</param>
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

    private Holder Own => (Holder)AppScope.Current.Slot(_index, _create);

    // The value may ask for others of its kind while it is made, so the lock is this holder's alone.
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
