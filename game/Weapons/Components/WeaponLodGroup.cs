namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The meshes of a weapon's model: one set for the first-person view and another for other players, each with several levels of detail.
/// Parts are drawn separately while they move, otherwise as one mesh.
/// </summary>
public sealed class WeaponLodGroup : Component
{
    /// <summary>The layer of first-person meshes, and the layer of those that others see.</summary>
    public const int OwnLayer = 0;
    public const int OthersLayer = 1;
    private const int LayerCount = 2;

    private static readonly Log _log = Log.GetLogger(nameof(WeaponLodGroup));

    /// <summary>The renderer of the model itself, then one for each part.</summary>
    [Field]
    private MeshRenderer[] _meshRenderers = [];

    private readonly MeshLodLayerInfo[] _weaponLayers = new MeshLodLayerInfo[LayerCount];

    public WeaponId WeaponId { get; private set; }

    public int ActiveLayer { get; private set; }

    /// <summary>Whether all parts are drawn as one mesh.</summary>
    public bool IsCombined { get; private set; }

    private bool IsInitialized => _weaponLayers[0] != null;

    /// <summary>Sets up a new model. Its only child, which has the finest level of detail, becomes the model itself.</summary>
    public void Init(WeaponId weaponId)
    {
        _log.Verbose($"Initialize {weaponId} LOD");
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
            _log.Error($"MeshFilter component not found in LOD0. {template.Name}", this);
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

    /// <summary>Finds a level of detail. If it does not exist, the next finer one is used.</summary>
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
            _log.Error($"Can't change layer to {meshLayer}, exists only {LayerCount}", this);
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

    /// <summary>Updates the meshes after the model quality setting has changed.</summary>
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
