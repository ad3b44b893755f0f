namespace Korvanth.Rooms;

/// <summary>
/// Properties that several clients write. An own write counts at once; until the server has confirmed it, updates that were
/// ordered before it are passed over, so that all copies end equal.
/// </summary>
internal sealed class SharedTable(Hashtable custom)
{
    private readonly Dictionary<object, int> _unconfirmed = [];

    /// <summary>What game code sees: entries under text keys.</summary>
    public Hashtable Custom { get; } = custom;

    /// <summary>What the service itself keeps, under byte keys.</summary>
    public Hashtable Marks { get; } = [];

    /// <summary>Forgets open writes: the room that would have confirmed them is gone.</summary>
    public void Detach() => _unconfirmed.Clear();

    public void Put(Hashtable changes)
    {
        foreach (var (key, value) in changes)
            Put(key, value);
    }

    public void PutOwn(Hashtable changes)
    {
        Put(changes);
        foreach (var (key, _) in changes)
            _unconfirmed[key] = _unconfirmed.GetValueOrDefault(key) + 1;
    }

    public void Confirm(Hashtable changes)
    {
        foreach (var (key, _) in changes)
            Settle(key);
    }

    /// <summary>Answers what really changed here.</summary>
    public Hashtable PutRemote(Hashtable changes)
    {
        var applied = new Hashtable(changes.Count);
        foreach (var (key, value) in changes)
            if (!_unconfirmed.ContainsKey(key))
            {
                Put(key, value);
                applied[key] = value;
            }
        return applied;
    }

    /// <summary>Undoes refused writes, unless a later one is still under way.</summary>
    public Hashtable SetBack(Hashtable values)
    {
        Confirm(values);
        return PutRemote(values);
    }

    private void Settle(object key)
    {
        if (!_unconfirmed.TryGetValue(key, out var open))
            return;
        if (open > 1)
            _unconfirmed[key] = open - 1;
        else
            _unconfirmed.Remove(key);
    }

    private void Put(object key, object? value)
    {
        var table = key is byte ? Marks : Custom;
        if (value == null)
            table.Remove(key);
        else
            table[key] = value;
    }
}
