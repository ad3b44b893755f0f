/*
 * Keeps a run supplied with dummies until enough of them are gone. InitPool must come before the
 * first Run, which starts the Spawn routine. Kills, expired lifetimes and Stop all end in
 * DummyController.Despawn, whose callback OnDummyDestroyed is the one place that updates the list,
 * the count and the pool.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>Spawns the dummies of a run and counts them. They face in the direction of this object.</summary>
public sealed class DummySpawnManager : Component
{
    private readonly List<DummyController> _dummies = [];
    private DummyPool _pool = null!;
    private SpawnMoveZone _zone = null!;
    private Difficulty _difficulty = null!;
    private Routine? _spawning;
    private bool _isArmorEnabled;

    public event Action<DummyKillEvent>? DummyKilled;

    public int KillCount { get; private set; }
    public int SpawnedCount { get; private set; }

    /// <summary>The number of dummies that were killed or have disappeared.</summary>
    public int DestroyedCount { get; private set; }

    /// <summary>
    /// Call it once: a second call would subscribe the handlers again and replace the pool while
    /// its dummies may be in use.
    /// </summary>
    public void InitPool(DummyController dummy, DummyCharacters characters, BipedMap body, int countOfEachSkin)
    {
        _pool = new DummyPool(dummy, characters, body, countOfEachSkin);
        VideoSettingsManager.Instance.ModelDetailChanged += ReloadLods;
        VideoSettingsManager.Instance.ShaderDetailChanged += RefreshAll;
    }

    protected override void OnDestroyed()
    {
        // When the game shuts down, the settings manager can be gone before this object.
        if (!VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= ReloadLods;
        VideoSettingsManager.Instance.ShaderDetailChanged -= RefreshAll;
    }

    private void ReloadLods() => _pool.ReloadLods();

    private void RefreshAll() => _pool.RefreshAll();

    public void Run(Difficulty difficulty, SpawnMoveZone zone, bool armorEnabled)
    {
        // Stop must come before the reset, because each dummy it removes still raises
        // DestroyedCount.
        Stop();
        (KillCount, SpawnedCount, DestroyedCount) = (0, 0, 0);
        (_difficulty, _zone, _isArmorEnabled) = (difficulty, zone, armorEnabled);
        _spawning = StartRoutine(Spawn());
    }

    /// <summary>Removes all dummies.</summary>
    public void Stop()
    {
        StopRoutine(_spawning);
        _spawning = null;
        // The loop ends because Despawn calls OnDummyDestroyed, which takes the dummy out of the
        // list.
        while (_dummies.Count > 0)
            _dummies[0].Despawn();
    }

    private IEnumerator Spawn()
    {
        while (DestroyedCount < _difficulty.targetsCount)
        {
            // With 3 dummies allowed at a time, 1 present, 10 in total and 9 spawned, the result
            // is the smaller of 2 and 1, so one more is added.
            if (GetMissing() > 0)
            {
                yield return new WaitSeconds(_difficulty.spawnDelay);
                // Counted again, because dummies can be killed during the delay. One delay serves
                // all that are missing.
                for (var missing = GetMissing(); missing > 0; missing--)
                    SpawnDummy();
            }
            // Goes backwards because Despawn removes the current entry from the list.
            for (var i = _dummies.Count - 1; i >= 0; i--)
                if (_dummies[i].IsLifetimeOver)
                    _dummies[i].Despawn();
            yield return null;
        }
    }

    /// <summary>Returns how many dummies to add. At the end of a run there are fewer left.</summary>
    private int GetMissing() => Math.Min(_difficulty.aliveObjectsCount - _dummies.Count, _difficulty.targetsCount - SpawnedCount);

    private void SpawnDummy()
    {
        var dummy = _pool.Take(_pool.GetRandomFreeKey());
        // Set on every take, before Spawn, so that the dummy always reports to this manager.
        dummy.OnDestroyAction = OnDummyDestroyed;
        dummy.OnKillAction = OnDummyKilled;
        _dummies.Add(dummy);
        dummy.Transform.Rotation = Transform.Rotation;
        dummy.Spawn(_difficulty, _zone.GetRandomPath(_difficulty.SpawnPathCurve), _isArmorEnabled);
        SpawnedCount++;
    }

    private void OnDummyDestroyed(DummyController dummy)
    {
        DestroyedCount++;
        _dummies.Remove(dummy);
        _pool.Return(dummy);
    }

    private void OnDummyKilled(DummyController dummy, DummyKillEvent kill)
    {
        KillCount++;
        // Despawning first means that listeners of DummyKilled see both counts updated and the
        // dummy already gone.
        dummy.Despawn();
        DummyKilled?.Invoke(kill);
    }
}
