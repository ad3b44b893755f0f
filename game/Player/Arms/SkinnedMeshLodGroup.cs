namespace Korvanth.Vashmere.Player;

/// <summary>
/// The meshes of a player's model, with several levels of detail. The quality setting chooses the level, not the distance.
/// </summary>
public abstract class SkinnedMeshLodGroup : Component
{
    public const int Coarsest = 3;

    [Field]
    private int _maxLodLevel = Coarsest;

    protected int CoarsestLevel => _maxLodLevel;

    /// <summary>The current level of detail, or -1 if none is set.</summary>
    public int LodLevel { get; private set; } = -1;
    public bool IsVisible { get; private set; }

    /// <summary>The model's normal material.</summary>
    public Material? Material { get; private set; }

    protected void Activate()
    {
        IsVisible = true;
        ApplyQualityLevel();
    }

    /// <summary>Updates the level after the quality setting has changed.</summary>
    public void ApplyQualityLevel() => SetLevel(Quality.MaxLod);

    public void SetLevel(int level)
    {
        level = Math.Clamp(level, 0, _maxLodLevel);
        if (level == LodLevel)
            return;
        LodLevel = level;
        LoadLevel(level);
    }

    public virtual void SetMaterial(Material material) => Material = material;

    public virtual void SetVisible(bool visible) => IsVisible = visible;

    public virtual void ApplyTemporaryMaterial(Material material) { }

    public virtual void RestoreMaterial() { }

    protected abstract void LoadLevel(int level);

    protected void Dress(SkinnedRenderer renderer, Mesh? mesh, Material? material)
    {
        renderer.Mesh = mesh;
        Paint(renderer, material);
        renderer.Enabled = IsVisible;
    }

    protected static void Paint(SkinnedRenderer renderer, Material? material)
    {
        if (material != null)
            renderer.Material = material;
    }
}
