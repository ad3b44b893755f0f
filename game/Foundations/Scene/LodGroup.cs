namespace Korvanth.Vashmere.Common;

/// <summary>One level of detail and the distance up to which it is used.</summary>
public sealed class Lod
{
    [Field]
    private float _width;

    /// <summary>The distance up to which it is used, as a fraction of <see cref="LodGroup.InvisibleDistance"/>.</summary>
    public float Width
    {
        get => _width;
        set => _width = value;
    }
}

/// <summary>The levels of detail of one model, from the finest to the coarsest.</summary>
public sealed class LodLayer
{
    [Field]
    private Lod[] _lods = [];

    public Lod[] Lods => _lods;
}

/// <summary>Chooses a model's level of detail by its distance. Derived classes show the chosen level.</summary>
public abstract class LodGroup : Component, IAfterLoad
{
    /// <summary>The distance, in metres, that a <see cref="Lod.Width"/> of 1 stands for.</summary>
    public const float InvisibleDistance = 50;
    public const string LodNaming = "LOD";

    private static readonly Log _log = Log.GetLogger(nameof(LodGroup));

    [Field]
    private LodLayer[]? _layers;

    private int _currentLayer;
    private int _currentLevel;

    public bool IsConfigured => _layers is { Length: > 0 };

    public LodLayer[] Layers
    {
        get
        {
            EnsureConfigured();
            return _layers!;
        }
    }

    public int LayerCount => Layers.Length;
    public int CurrentLayer => _currentLayer;
    public int CurrentLevel => _currentLevel;
    public Lod[] CurrentLods => _layers![_currentLayer].Lods;
    public int LevelCount => CurrentLods.Length;

    public void EnsureConfigured()
    {
        if (!IsConfigured)
            throw new InvalidOperationException($"LodGroup {Name} not configured");
    }

    /// <summary>Shows a level. Numbers beyond the last level show the last one.</summary>
    public void SetLevel(int level)
    {
        level = Math.Min(level, LevelCount - 1);
        ApplyLevel(level);
        SetCurrentLevel(level);
    }

    /// <summary>Shows the first level that covers the distance. Does nothing if none does.</summary>
    public void SelectByDistance(float distance)
    {
        for (var level = Math.Min(Quality.MaxLod, LevelCount - 1); level < LevelCount; level++)
            if (distance < CurrentLods[level].Width * InvisibleDistance)
            {
                SetLevel(level);
                return;
            }
    }

    public void SetLayer(int layer)
    {
        if (layer >= LayerCount)
        {
            _log.Warning($"Can't change layer to {layer}, exists only {LayerCount}");
            return;
        }
        _currentLayer = layer;
        SetLevel(_currentLevel);
    }

    /// <summary>Applies a lower graphics quality to the level that is shown.</summary>
    public void ApplyQualityLimit()
    {
        if (_currentLevel < Quality.MaxLod)
            SetLevel(Quality.MaxLod);
    }

    protected abstract void ApplyLevel(int level);

    protected virtual void SetCurrentLevel(int level) => _currentLevel = level;

    /// <summary>Corrects the distances so that a coarser level never ends before a finer one.</summary>
    void IAfterLoad.AfterLoad()
    {
        foreach (var layer in _layers ?? [])
            for (var i = 1; i < layer.Lods.Length; i++)
                layer.Lods[i].Width = Math.Max(layer.Lods[i].Width, layer.Lods[i - 1].Width);
    }
}

/// <summary>The meshes of a weapon for one level of detail.</summary>
public sealed class WeaponLod
{
    public Mesh? Mesh;

    /// <summary>One mesh for each part, in the order of the parts.</summary>
    public Mesh[]? ChildMeshes;

    /// <summary>All parts in one mesh.</summary>
    public Mesh? CombinedMesh;
}

public sealed class MeshLodLayerInfo
{
    public WeaponLod? Lod;
}
