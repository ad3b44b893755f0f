namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The meshes of a weapon's model: one set for the first-person view and another for other players, each with several levels of detail.
/// Parts are drawn separately while they move, otherwise as one mesh.
/// </summary>
public sealed class WeaponLodGroup : Component
{
    /// <summary>The meshes for the first-person view, and those for other players.</summary>
    public const int OwnLayer = 0;
    public const int OthersLayer = 1;
    private const int LayerCount = 2;

    private static readonly Log _log = Log.GetLogger(typeof(WeaponLodGroup));

    /// <summary>The model's own renderer, then one for each part.</summary>
    [Field]
    private MeshRenderer[] _meshRenderers = [];

    private readonly MeshLodLayerInfo[] _weaponLayers = new MeshLodLayerInfo[LayerCount];

    public WeaponId WeaponId { get; private set; }

    public int ActiveLayer { get; private set; }

    /// <summary>All parts are drawn as one mesh.</summary>
    public bool IsCombined { get; private set; }

    private bool IsInitialized => _weaponLayers[0] != null;

    /// <summary>A new model has one child with its finest level. It becomes the model itself.</summary>
    public void Init(WeaponId weaponId)
    {
        _log.DebugFormat("Initialize {0} LOD", weaponId);
        WeaponId = weaponId;
        if (_meshRenderers.Length == 0)
        {
            if (Transform.ChildCount != 1)
                throw new InvalidOperationException("Invalid structure");
            TakeOver(Transform.GetChild(0));
        }
        if (!IsInitialized)
            LoadLayers();
        ApplyMesh();
    }

    private void TakeOver(Transform template)
    {
        if (template.GetComponent<MeshRenderer>() == null)
        {
            EngineLog.Error($"MeshFilter component not found in LOD0. {template.Name}", this);
            return;
        }
        Transform.SetLocal(template.LocalPosition, template.LocalRotation);
        var renderers = new List<MeshRenderer> { AddComponent<MeshRenderer>() };
        while (template.ChildCount > 0)
        {
            var part = template.GetChild(0);
            part.SetParent(Transform, keepWorld: false);
            if (part.GetComponent<MeshRenderer>() is { } renderer)
                renderers.Add(renderer);
        }
        _meshRenderers = [.. renderers];
        DestroyNow(template.SceneObject);
    }

    private void LoadLayers()
    {
        for (var layer = 0; layer < LayerCount; layer++)
            _weaponLayers[layer] = new() { Lod = FindLod(layer, Quality.MaxLod) };
    }

    /// <summary>The requested level, or the next finer one.</summary>
    private WeaponLod FindLod(int layer, int level)
    {
        for (; level >= 0; level--)
            if (WeaponResources.LoadLod(WeaponId, layer, level) is { } lod)
                return lod;
        throw new InvalidOperationException($"No one load found {WeaponId} layer {layer}");
    }

    private void ApplyMesh()
    {
        var lod = _weaponLayers[ActiveLayer].Lod!;
        _meshRenderers[0].Mesh = IsCombined ? lod.CombinedMesh : lod.Mesh;
        if (IsCombined)
            return;
        for (var i = 0; i < Math.Min(_meshRenderers.Length - 1, lod.ChildMeshes!.Length); i++)
            _meshRenderers[i + 1].Mesh = lod.ChildMeshes[i];
    }

    public void SetLayer(int meshLayer)
    {
        EnsureInitialized();
        if (meshLayer >= LayerCount)
        {
            EngineLog.Error($"Can't change layer to {meshLayer}, exists only {LayerCount}", this);
            return;
        }
        ActiveLayer = meshLayer;
        ApplyMesh();
    }

    public void SetVisible(bool visible)
    {
        EnsureInitialized();
        _meshRenderers[0].Enabled = visible;
        ShowParts(visible && !IsCombined);
    }

    public void UseCombinedMesh() => Combine(true);

    public void UseSeparateMeshes() => Combine(false);

    private void Combine(bool combined)
    {
        EnsureInitialized();
        if (combined == IsCombined)
            return;
        if (_meshRenderers[0].Enabled)
            ShowParts(!combined);
        IsCombined = combined;
        ApplyMesh();
    }

    private void ShowParts(bool shown)
    {
        for (var i = 1; i < _meshRenderers.Length; i++)
            _meshRenderers[i].Enabled = shown;
    }

    public void SetMaterial(Material material)
    {
        EnsureInitialized();
        foreach (var renderer in _meshRenderers)
            renderer.Material = material;
    }

    /// <summary>Call it after the model quality has changed.</summary>
    public void ReloadLod()
    {
        EnsureInitialized();
        LoadLayers();
        ApplyMesh();
    }

    public IReadOnlyList<MeshRenderer> GetRenderers()
    {
        EnsureInitialized();
        return _meshRenderers;
    }

    private void EnsureInitialized()
    {
        if (!IsInitialized)
            throw new InvalidOperationException($"MeshLodGroup {Name} is not intialized");
    }
}
