namespace Korvanth.Vashmere.Common;

/// <summary>
/// A pool of objects that must not be created during a match. Each key has a template and a queue of instances. The pool grows if necessary
/// and never destroys anything.
/// </summary>
/// <typeparam name="TInfo">What the pool remembers of an instance in order to reset it.</typeparam>
public abstract class KeyedObjectPool<TKey, TInstance, TTemplate, TInfo>
    where TKey : notnull
    where TInstance : notnull
{
    private readonly Dictionary<TKey, Queue<TInstance>> _freeInstances = [];
    private readonly Dictionary<TInstance, TKey> _takenInstances = [];
    private readonly Dictionary<TInstance, TInfo> _instanceInfos = [];
    private Dictionary<TKey, TTemplate> _templates = [];
    private bool _initialized;

    protected readonly record struct PoolEntry(TInstance Instance, TInfo Info);

    /// <summary>Creates the templates and <paramref name="count"/> instances of each.</summary>
    public void Init(int count)
    {
        if (_initialized)
            throw new InvalidOperationException("Pool already initialized");
        _templates = CreateTemplates();
        PrepareAllTemplates();
        Fill(count);
        _initialized = true;
    }

    public bool IsEmpty(TKey key) => GetQueue(key).Count == 0;

    public bool IsTaken(TInstance instance) => _takenInstances.ContainsKey(instance);

    /// <summary>Returns all instances, those in use first.</summary>
    public TInstance[] GetAllInstances() => [.. _takenInstances.Keys, .. _freeInstances.Values.SelectMany(queue => queue)];

    /// <summary>Updates all instances after the graphics quality has changed.</summary>
    public void RefreshAll()
    {
        PrepareAllTemplates();
        foreach (var (instance, key) in _takenInstances)
            ResetInstance(key, instance);
        foreach (var (key, queue) in _freeInstances)
        foreach (var instance in queue)
            ResetInstance(key, instance);
    }

    protected abstract Dictionary<TKey, TTemplate> CreateTemplates();

    protected virtual void OnInstanceCreated(TInstance instance, TInfo info) { }

    protected abstract PoolEntry CreateInstance(TKey key, TTemplate template);

    protected abstract void PrepareTemplate(TKey key, TTemplate template);

    protected abstract void ResetInstance(TInstance instance, TInfo info, TTemplate template);

    protected virtual void PrepareAllTemplates()
    {
        foreach (var (key, template) in _templates)
            PrepareTemplate(key, template);
    }

    public virtual TInstance Take(TKey key)
    {
        var queue = GetQueue(key);
        if (queue.Count == 0)
            AddInstance(key);
        var instance = queue.Dequeue();
        _takenInstances[instance] = key;
        return instance;
    }

    /// <summary>Takes an instance back. Throws if it was not in use.</summary>
    public virtual void Return(TInstance instance)
    {
        var key = _takenInstances[instance];
        _takenInstances.Remove(instance);
        GetQueue(key).Enqueue(instance);
    }

    protected void Fill(int count)
    {
        foreach (var key in _templates.Keys)
        {
            _freeInstances[key] = [];
            for (var i = 0; i < count; i++)
                AddInstance(key);
        }
    }

    protected void AddInstance(TKey key)
    {
        var queue = GetQueue(key);
        var template = _templates[key];
        var (instance, info) = CreateInstance(key, template);
        queue.Enqueue(instance);
        _instanceInfos[instance] = info;
        ResetInstance(instance, info, template);
        OnInstanceCreated(instance, info);
    }

    protected Queue<TInstance> GetQueue(TKey key) =>
        _freeInstances.TryGetValue(key, out var queue)
            ? queue
            : throw new KeyNotFoundException($"Key {key} not found in pool {GetType().Name}");

    protected void ResetInstance(TKey key, TInstance instance) => ResetInstance(instance, _instanceInfos[instance], _templates[key]);
}
