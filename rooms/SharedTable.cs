namespace Korvanth.Rooms;

/// <summary>
/// Properties that several clients write. An own write counts at once; until the server has confirmed it, updates that were
/// ordered before it are passed over, so that all copies end equal.
/// </summary>
internal sealed class SharedTable(Hashtable custom)
{
    private readonly Dictionary<object, int> _unconfirmed = [];
    private readonly HashSet<object> _shared = [];
    private readonly HashSet<object> _strays = [];

    /// <summary>What game code sees: entries under text keys.</summary>
    public Hashtable Custom { get; } = custom;

    /// <summary>What the service itself keeps, under byte keys.</summary>
    public Hashtable Marks { get; } = [];

    /// <summary>
    /// The properties that the player takes into the next room. Values that game code wrote directly, without sending them, stay behind.
    /// </summary>
    public Hashtable ToBring()
    {
        var table = new Hashtable(Custom.Count + 1);
        foreach (var (key, value) in Custom)
            if (!_strays.Contains(key))
                table[key] = value;
        return table;
    }

    /// <summary>What the server made of the table that was brought.</summary>
    public void Enter(Hashtable brought, Hashtable result)
    {
        foreach (var (key, _) in brought)
            if (!result.ContainsKey(key))
                Put(key, null);
        Put(result);
    }

    /// <summary>The room that would have confirmed open writes is gone.</summary>
    public void Leave()
    {
        _unconfirmed.Clear();
        _strays.UnionWith(Custom.Keys.Where(key => !_shared.Contains(key)));
        _shared.Clear();
    }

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

    /// <summary>Reverts refused writes, unless a later one is still under way.</summary>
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
        _shared.Add(key);
        _strays.Remove(key);
        var table = key is byte ? Marks : Custom;
        if (value == null)
            table.Remove(key);
        else
            table[key] = value;
    }
}
