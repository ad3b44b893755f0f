namespace Korvanth.Rooms;

/// <summary>
/// Properties that several clients can change. A client's own change takes effect at once. Until the server has confirmed it, earlier
/// updates of the same key are ignored, so that all copies end up equal.
/// </summary>
internal sealed class SharedTable(Hashtable custom)
{
    private readonly Dictionary<object, int> _unconfirmed = [];
    private readonly HashSet<object> _shared = [];
    private readonly HashSet<object> _strays = [];

    /// <summary>The entries under text keys, for game code.</summary>
    public Hashtable Custom { get; } = custom;

    /// <summary>The entries under byte keys, for the service itself.</summary>
    public Hashtable Marks { get; } = [];

    /// <summary>
    /// The properties that the player takes into the next room. Values that were changed without sending them are left out.
    /// </summary>
    public Hashtable ToBring()
    {
        var table = new Hashtable(Custom.Count + 1);
        foreach (var (key, value) in Custom)
            if (!_strays.Contains(key))
                table[key] = value;
        return table;
    }

    /// <summary>Applies the server's answer to the initial properties.</summary>
    public void Enter(Hashtable brought, Hashtable result)
    {
        foreach (var (key, _) in brought)
            if (!result.ContainsKey(key))
                Put(key, null);
        Put(result);
    }

    /// <summary>Forgets unconfirmed changes, because the room can no longer confirm them.</summary>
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

    /// <summary>Returns the values that have really changed.</summary>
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

    /// <summary>Reverts refused changes, unless a later one is still unconfirmed.</summary>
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
