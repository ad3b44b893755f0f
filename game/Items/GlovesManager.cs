/*
 * Loads the mesh and material of gloves and keeps them in _loaded for the next use. SetGloves
 * records the wanted gloves and arms, then applies a loaded pair at once or queues a request. A
 * single routine works through the queue and, after each successful load, applies whatever is
 * wanted by then. A change of model or shader detail empties the cache and requests the current
 * gloves again.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Puts gloves on the first-person arms. They are loaded in the background; until then the arms keep their default gloves.
/// </summary>
public sealed class GlovesManager : Singleton<GlovesManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(GlovesManager));

    /// <summary>
    /// The key has no level of detail, so entries must be cleared when the detail settings change.
    /// </summary>
    private readonly Dictionary<InventoryId, LoadedGloves> _loaded = [];
    /// <summary>
    /// The entry being loaded stays at the front until its load ends, so Request finds it as a
    /// duplicate too.
    /// </summary>
    private readonly Queue<(GlovesDefinition Gloves, ArmsLodGroup Arms)> _queue = [];
    private Routine? _loader;
    private ArmsLodGroup? _currentArms;
    private InventoryId _currentGloves;

    private sealed record LoadedGloves(Mesh Mesh, Material Material);

    /// <summary>Also sends the local player's gloves to the other players in the room.</summary>
    protected override void Initialize()
    {
        PhotonNetwork.player.SetGlovesIds(InventoryManager.Instance.GetEquippedGloves());
        VideoSettingsManager.Instance.ModelDetailChanged += ReloadCurrent;
        VideoSettingsManager.Instance.ShaderDetailChanged += ReloadCurrent;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= ReloadCurrent;
        VideoSettingsManager.Instance.ShaderDetailChanged -= ReloadCurrent;
    }

    public void SetGloves(InventoryId gloves, ArmsLodGroup arms)
    {
        ArgumentNullException.ThrowIfNull(arms);
        // Unknown ids are refused before any state changes, so the arms keep what they show.
        if (!InventoryManager.Instance.IsGloves((int)gloves))
        {
            _log.Error($"Gloves {gloves} not found", this);
            return;
        }
        (_currentArms, _currentGloves) = (arms, gloves);
        // The current gloves and arms must be stored before this, because Request reads them from
        // the fields.
        if (_loaded.TryGetValue(gloves, out var there))
            arms.SetGloves(there.Mesh, there.Material);
        else
            Request();
    }

    /// <summary>Restores the default gloves. Does nothing if other arms are shown now.</summary>
    public void ResetGloves(ArmsLodGroup arms)
    {
        if (arms != _currentArms)
            return;
        arms.RestoreDefaultGloves();
        (_currentArms, _currentGloves) = (null, InventoryId.None);
    }

    private void ReloadCurrent()
    {
        // Only the cache is emptied, so the arms keep their old gloves until the new ones are
        // loaded.
        _loaded.Clear();
        if (_currentGloves != InventoryId.None)
            Request();
    }

    private void Request()
    {
        var gloves = InventoryManager.Instance.GetGlovesDefinition((int)_currentGloves);
        if (_queue.Any(waiting => waiting.Gloves == gloves))
            return;
        // The arms are set here: SetGloves has just stored them, and ReloadCurrent calls only if
        // there are current gloves, which are stored together with the arms.
        _queue.Enqueue((gloves, _currentArms!));
        // True for no routine and for a finished one, so two loaders never share the queue.
        if (_loader is not { IsRunning: true })
            _loader = StartRoutine(LoadQueuedGloves());
    }

    private IEnumerator LoadQueuedGloves()
    {
        while (_queue.TryPeek(out var next))
        {
            var (gloves, arms) = next;
            var look = ItemResources.LoadMaterialForQualityAsync(gloves);
            yield return look;
            var model = ItemResources.LoadLodAsync<SkinnedRenderer>(gloves, arms.LodLevel);
            yield return model;
            var (material, shape) = (ResourceLoader.ResultOf(look), ResourceLoader.ResultOf(model));
            // Dequeued before the check below, because a failed entry left at the front would be
            // loaded again without end.
            _queue.Dequeue();
            if (material == null || shape == null)
            {
                _log.Error($"Gloves {gloves.Name} cannot be shown", this);
                continue;
            }
            _loaded[gloves.Id] = new(shape.Mesh!, material);
            yield return null;
            // The camera may have changed to a player with other gloves meanwhile.
            if (_currentArms != null && _loaded.TryGetValue(_currentGloves, out var wanted))
                _currentArms.SetGloves(wanted.Mesh, wanted.Material);
        }
    }
}
