using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>Stores the pictures of items and weapons. Missing pictures are loaded in the background, one after the other.</summary>
public sealed class InventoryPreviewManager : Singleton<InventoryPreviewManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(InventoryPreviewManager));

    private readonly Dictionary<int, Texture?> _previews = [];
    private readonly Dictionary<WeaponId, Texture?> _weaponPreviews = [];
    private readonly HashSet<int> _pendingIds = [];
    private readonly Queue<InventoryItemDefinition> _loadQueue = [];
    private bool _isPrepared;

    /// <summary>Raised when all requested pictures have been loaded, with the ids of their items.</summary>
    public event Action<HashSet<int>>? PreviewsLoaded;

    /// <summary>True to load the large pictures.</summary>
    public bool UseHdPreviews { get; set; }

    protected override void Initialize() => SceneObject.KeepAcrossScenes();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PreviewsLoaded = null;
        foreach (var texture in _previews.Values.Concat(_weaponPreviews.Values))
            if (texture != null)
                Assets.Unload(texture);
    }

    /// <summary>
    /// From now on, a missing picture is loaded at once when it is first shown, so that lists need no placeholders. Loading all pictures
    /// in advance would take hundreds of megabytes.
    /// </summary>
    public void PreparePreviews()
    {
        _isPrepared = true;
        _previews.Clear();
    }

    public void LoadWeaponPreviews(IEnumerable<WeaponId> weapons)
    {
        foreach (var weapon in weapons)
            _weaponPreviews[weapon] = WeaponResources.TryLoadPreview(weapon);
    }

    public bool HasPreview(int id) => _previews.ContainsKey(id) || _isPrepared && InventoryManager.Instance.HasDefinition(id);

    /// <summary>Returns null if the item has no picture, or if it has not been loaded yet.</summary>
    public Texture? GetPreview(int id)
    {
        if (!_previews.TryGetValue(id, out var preview) && HasPreview(id))
            _previews[id] = preview = ItemResources.TryLoadPreview(InventoryManager.Instance.GetDefinition(id), UseHdPreviews);
        return preview;
    }

    public Texture? GetWeaponPreview(WeaponId weapon) => _weaponPreviews.GetValueOrDefault(weapon);

    public void RequestAll(IEnumerable<int> ids)
    {
        foreach (var id in ids)
            Request(id);
    }

    public void Request(int id)
    {
        if (_pendingIds.Contains(id))
            return;
        if (!InventoryManager.Instance.HasDefinition(id))
        {
            _log.Error($"Definition with id {id} not found", this);
            return;
        }
        _pendingIds.Add(id);
        _loadQueue.Enqueue(InventoryManager.Instance.GetDefinition(id));
        if (_pendingIds.Count == 1)
            StartRoutine(LoadQueued());
    }

    private IEnumerator LoadQueued()
    {
        // Wait for all requests of the same frame.
        yield return null;
        var loaded = new HashSet<int>();
        while (_loadQueue.TryDequeue(out var item))
        {
            var loading = ItemResources.LoadPreviewAsync(item, UseHdPreviews);
            yield return loading;
            _previews[item.NumId] = ResultOf(loading, item);
            _pendingIds.Remove(item.NumId);
            loaded.Add(item.NumId);
        }
        PreviewsLoaded?.Invoke(loaded);
    }

    /// <summary>Returns null if the picture could not be loaded, so that the others are still loaded.</summary>
    private static Texture? ResultOf(AssetRequest<Texture> loading, InventoryItemDefinition item)
    {
        try
        {
            return loading.Result;
        }
        catch (Exception failure)
        {
            _log.Error(failure, item.Name);
            return null;
        }
    }
}
