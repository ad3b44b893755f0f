/*
 * Keeps the meshes of the arms and gloves at the same level of detail and gives both renderers the
 * same material and visibility. LoadLevel finds the meshes by the name from Init and remembers the
 * default gloves, which RestoreDefaultGloves can put back after SetGloves.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>The first-person arms and their gloves.</summary>
public sealed class ArmsLodGroup : SkinnedMeshLodGroup
{
    [Field]
    private SkinnedRenderer _armsMeshRenderer = null!;

    [Field]
    private SkinnedRenderer _glovesMeshRenderer = null!;

    private string _armsName = "";
    private Mesh? _defaultGlovesMesh;

    public void Init(string armsName)
    {
        // Has to be set before activation, because LoadLevel looks up both meshes by this name.
        _armsName = armsName;
        Activate();
    }

    protected override void LoadLevel(int level)
    {
        Dress(_armsMeshRenderer, PlayerAssets.LoadArmsMesh(_armsName, level), Material);
        // Remembered so that the default gloves can return without another load.
        _defaultGlovesMesh = PlayerAssets.LoadGlovesMesh(_armsName, level);
        RestoreDefaultGloves();
    }

    public override void SetMaterial(Material material)
    {
        base.SetMaterial(material);
        Paint(_armsMeshRenderer, material);
        Paint(_glovesMeshRenderer, material);
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        _armsMeshRenderer.Enabled = _glovesMeshRenderer.Enabled = visible;
    }

    /// <summary>Sets the gloves. They are reset when the level of detail changes.</summary>
    public void SetGloves(Mesh mesh, Material material) => Dress(_glovesMeshRenderer, mesh, material);

    public void RestoreDefaultGloves() => Dress(_glovesMeshRenderer, _defaultGlovesMesh, Material);
}
