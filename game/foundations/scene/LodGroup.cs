namespace Korvanth.Vashmere.Common;

/// <summary>One level of detail, with how far it is good enough.</summary>
public sealed class Lod
{
    [Field]
    private float _width;

    /// <summary>Its reach, as a share of <see cref="LodGroup.InvisibleDistance"/>.</summary>
    public float Width
    {
        get => _width;
        set => _width = value;
    }
}

/// <summary>One set of models, from the finest to the coarsest.</summary>
public sealed class LodLayer
{
    [Field]
    private Lod[] _lods = [];

    public Lod[] Lods => _lods;
}

/// <summary>Chooses a model's level of detail by its distance. How a level is shown is up to the kind of model.</summary>
public abstract class LodGroup : Component, IAfterLoad
{
    /// <summary>Metres at which a reach of 1 ends.</summary>
    public const float InvisibleDistance = 50;
    public const string LodNaming = "LOD";

    private static readonly Log _log = Log.GetLogger(typeof(LodGroup));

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

    /// <summary>Beyond the last level it is the last.</summary>
    public void SetLevel(int level)
    {
        level = Math.Min(level, LevelCount - 1);
        ApplyLevel(level);
        SetCurrentLevel(level);
    }

    /// <summary>Takes the first level that reaches so far, and leaves things as they are when none does.</summary>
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
            _log.WarningFormat("Can't change layer to {0}, exists only {1}", layer, LayerCount);
            return;
        }
        _currentLayer = layer;
        SetLevel(_currentLevel);
    }

    /// <summary>After the quality was lowered.</summary>
    public void ApplyQualityLimit()
    {
        if (_currentLevel < Quality.MaxLod)
            SetLevel(Quality.MaxLod);
    }

    protected abstract void ApplyLevel(int level);

    protected virtual void SetCurrentLevel(int level) => _currentLevel = level;

    /// <summary>A coarser level never ends before the finer one.</summary>
    void IAfterLoad.AfterLoad()
    {
        foreach (var layer in _layers ?? [])
            for (var i = 1; i < layer.Lods.Length; i++)
                layer.Lods[i].Width = Math.Max(layer.Lods[i].Width, layer.Lods[i - 1].Width);
    }
}

/// <summary>The meshes of a weapon at one level of detail.</summary>
public sealed class WeaponLod
{
    public Mesh? Mesh;

    /// <summary>One for each part, in the parts' order.</summary>
    public Mesh[]? ChildMeshes;

    /// <summary>All parts in one.</summary>
    public Mesh? CombinedMesh;
}

public sealed class MeshLodLayerInfo
{
    public WeaponLod? Lod;
}
