/*
 * Shows one character mesh, chosen by character name, skin and level of detail. Init stores the
 * names before activating, because LoadLevel needs them. A temporary material is painted on the
 * renderer only, and RestoreMaterial paints the regular one again.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>The character that other players see.</summary>
public sealed class CharacterLodGroup : SkinnedMeshLodGroup
{
    [Field]
    private SkinnedRenderer _meshRenderer = null!;

    private string _characterName = "";

    public SkinnedRenderer Renderer => _meshRenderer;
    public string SkinName { get; private set; } = "";

    public void Init(string characterName, string skinName)
    {
        (_characterName, SkinName) = (characterName, skinName);
        Activate();
    }

    protected override void LoadLevel(int level)
    {
        Dress(_meshRenderer, PlayerAssets.LoadCharacterMesh(_characterName, SkinName, level), Material);
        // Loaded at the coarsest level whichever level is shown, so the renderer has both meshes.
        _meshRenderer.CoarseMesh = PlayerAssets.LoadCharacterMesh(_characterName, SkinName, CoarsestLevel);
    }

    public override void SetMaterial(Material material)
    {
        base.SetMaterial(material);
        Paint(_meshRenderer, material);
    }

    /// <summary>
    /// Does not go through SetMaterial, so RestoreMaterial can still find the regular material.
    /// </summary>
    public override void ApplyTemporaryMaterial(Material material) => Paint(_meshRenderer, material);

    public override void RestoreMaterial() => Paint(_meshRenderer, Material);

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        _meshRenderer.Enabled = visible;
    }
}
