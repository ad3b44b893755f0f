namespace Korvanth.Vashmere.Effects;

/// <summary>
/// Plays several kinds of particles from a pool. If all of a kind are in use, the oldest one that does not matter to the local player is
/// reused.
/// </summary>
public abstract class SimpleEffectsEmitter<T, TKey> : AbstractEffectsEmitter<T>
    where T : SimpleEffectsEmitter<T, TKey>
    where TKey : notnull
{
    protected static readonly Log Log = Log.GetLogger(typeof(T));

    private readonly Dictionary<TKey, Queue<PooledEffect>> _freePools = [];
    private readonly Queue<ActiveEffect> _visibleActive = [];
    private readonly Queue<ActiveEffect> _hiddenActive = [];

    private readonly record struct ActiveEffect(TKey Key, PooledEffect Instance);

    protected bool IsInitialized { get; private set; }

    /// <summary>The number of instances per key. It also limits how many play at the same time.</summary>
    protected int PoolSize { get; private set; }

    protected abstract TKey[] GetKeys();

    protected abstract ParticleEffect GetTemplate(TKey key);

    /// <summary>Called once for each new instance.</summary>
    protected virtual void OnInstanceCreated(TKey key, ParticleEffect instance) { }

    protected override void SetPoolSize(int count)
    {
        PoolSize = count;
        foreach (var key in GetKeys())
            _freePools[key] = CreatePool(key, count);
        IsInitialized = true;
    }

    private Queue<PooledEffect> CreatePool(TKey key, int count)
    {
        var (pool, template) = (new Queue<PooledEffect>(), GetTemplate(key));
        for (var i = 0; i < count; i++)
        {
            var instance = Clone(template, Transform);
            instance.Stop();
            OnInstanceCreated(key, instance);
            pool.Enqueue(new PooledEffect(instance));
        }
        return pool;
    }

    protected override void DestroyAll()
    {
        foreach (var pool in _freePools.Values)
        foreach (var instance in pool)
            Destroy(instance.Root.SceneObject);
        foreach (var effect in _visibleActive)
            Destroy(effect.Instance.Root.SceneObject);
        foreach (var effect in _hiddenActive)
            Destroy(effect.Instance.Root.SceneObject);
        _freePools.Clear();
        _visibleActive.Clear();
        _hiddenActive.Clear();
    }

    /// <param name="direction">The direction of the effect. Zero keeps the previous one.</param>
    /// <param name="visible">Whether the effect matters to the local player because it is near or they caused it.</param>
    protected virtual void Emit(TKey key, Vector3 position, Vector3 direction, bool visible)
    {
        if (!IsInitialized)
        {
            Log.Warning($"{typeof(T).Name} not initialized");
            return;
        }
        if (PoolSize == 0)
            return;
        if (_visibleActive.Count + _hiddenActive.Count >= PoolSize)
            Release((_hiddenActive.Count > 0 ? _hiddenActive : _visibleActive).Dequeue());
        if (_freePools[key].TryDequeue(out var instance))
            Play(key, instance, position, direction, visible);
        else
            Log.Error("Pool size exceeded, it is impossible!!!");
    }

    private void Play(TKey key, PooledEffect instance, Vector3 position, Vector3 direction, bool visible)
    {
        var place = instance.Root.Transform;
        place.Position = position;
        if (direction != Vector3.Zero)
            place.Rotation = Maths.LookRotation(direction);
        instance.Root.Play();
        (visible ? _visibleActive : _hiddenActive).Enqueue(new(key, instance));
    }

    private void Release(ActiveEffect effect)
    {
        if (effect.Instance.IsPlaying)
            effect.Instance.Root.Stop();
        _freePools[effect.Key].Enqueue(effect.Instance);
    }

    protected void ReleaseAll()
    {
        while (_visibleActive.TryDequeue(out var effect))
            Release(effect);
        while (_hiddenActive.TryDequeue(out var effect))
            Release(effect);
    }

    protected override void OnFrame()
    {
        ReleaseFinished(_hiddenActive);
        ReleaseFinished(_visibleActive);
    }

    private void ReleaseFinished(Queue<ActiveEffect> active)
    {
        while (active.TryPeek(out var oldest) && !oldest.Instance.IsPlaying)
            Release(active.Dequeue());
    }

    /// <summary>The particle systems that make up one effect, such as smoke and sparks.</summary>
    private sealed class PooledEffect(ParticleEffect root)
    {
        private readonly ParticleEffect[] _parts = root.GetComponentsInChildren<ParticleEffect>(inactive: true);

        public ParticleEffect Root => root;

        public bool IsPlaying
        {
            get
            {
                foreach (var part in _parts)
                    if (part.IsPlaying)
                        return true;
                return false;
            }
        }
    }
}
