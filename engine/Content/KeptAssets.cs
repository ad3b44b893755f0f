namespace Korvanth.Engine;

/// <summary>
/// A cache of assets by key. After a release it only has weak references: assets in use are still found, and the others are removed by the
/// next garbage collection. It is thread-safe, because pictures are drawn on worker threads.
/// </summary>
internal sealed class KeptAssets<TKey>
    where TKey : notnull
{
    private readonly Lock _access = new();
    private readonly Dictionary<TKey, EngineObject> _held = [];
    private readonly Dictionary<TKey, WeakReference<EngineObject>> _released = [];

    /// <summary>Returns null if the asset must be loaded.</summary>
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
