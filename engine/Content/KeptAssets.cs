namespace Korvanth.Engine;

/// <summary>
/// Assets by their keys. After a release it holds on to none of them: those in use are still found, the others go with the next garbage
/// collection. So a release costs nothing, and loading may ask for many. It is safe for any thread, since workers paint pictures.
/// </summary>
internal sealed class KeptAssets<TKey>
    where TKey : notnull
{
    private readonly Lock _access = new();
    private readonly Dictionary<TKey, EngineObject> _held = [];
    private readonly Dictionary<TKey, WeakReference<EngineObject>> _released = [];

    /// <summary>Null if it has to be loaded.</summary>
    public EngineObject? Find(TKey key)
    {
        lock (_access)
        {
            if (_held.TryGetValue(key, out var asset))
                return asset.IsGone ? null : asset;
            if (!_released.Remove(key, out var released) || !released.TryGetTarget(out asset) || asset.IsGone)
                return null;
            return _held[key] = asset;
        }
    }

    public void Keep(TKey key, EngineObject asset)
    {
        lock (_access)
            _held[key] = asset;
    }

    public void Remove(TKey key)
    {
        lock (_access)
        {
            _held.Remove(key);
            _released.Remove(key);
        }
    }

    public void Forget(EngineObject asset)
    {
        lock (_access)
        {
            foreach (var key in _held.Where(held => ReferenceEquals(held.Value, asset)).Select(held => held.Key).ToArray())
                _held.Remove(key);
            foreach (var (key, released) in _released.ToArray())
                if (released.TryGetTarget(out var there) && ReferenceEquals(there, asset))
                    _released.Remove(key);
        }
    }

    public void Release()
    {
        lock (_access)
        {
            foreach (var (key, released) in _released.ToArray())
                if (!released.TryGetTarget(out _))
                    _released.Remove(key);
            foreach (var (key, asset) in _held)
                _released[key] = new(asset);
            _held.Clear();
        }
    }
}
