/*
 * Shows charms on a single rig, made of a controller and a simulator, that Init creates and hangs
 * on the camera. Load collects the parts that differ between charms: the mesh, the ring material
 * and an optional effect. Show puts these parts on the rig, and Hide hides the rig and takes the
 * effect off again. Effects are cloned once per charm and wait inactive under this object while
 * they are not in use.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

public sealed class InspectCharm : InspectItem
{
    private CharmController _charm = null!;

    /// <summary>
    /// The CharmController must already be on the same object. InspectCharmController ensures this
    /// by adding this component to the controller's object.
    /// </summary>
    public override void Init()
    {
        base.Init();
        _charm = this.GetRequireComponent<CharmController>();
    }

    /// <summary>Sets the material of the charm's body. The ring has its own.</summary>
    public override void SetMaterial(Material? material) => _charm.SetBodyMaterial(material);
}

/// <summary>Shows charms that are not attached to a weapon. They swing when the player turns them.</summary>
public sealed class InspectCharmController : BaseInspectItemController<CharmDefinition>
{
    private static readonly Log _log = Log.GetLogger(nameof(InspectCharmController));

    /// <summary>Moves the mount above the middle of the screen, because the charm hangs below it.</summary>
    [Field]
    private Vector2 _centerOffset;

    [Field]
    private float _offset;

    /// <summary>An invisible wall that limits how far the charm swings.</summary>
    [Field]
    private Vector3 _colliderCenter;

    [Field]
    private Vector3 _colliderSize;

    private readonly Dictionary<int, Mesh> _meshes = [];
    private readonly Dictionary<int, Transform> _effects = [];
    /// <summary>
    /// Shared by charms with the same kind of ring. CharmManager.LoadRingMaterial receives this
    /// dictionary to store its result in.
    /// </summary>
    private readonly Dictionary<CharmRingMaterial, Material?> _ringMaterials = [];
    private CharmController _controller = null!;
    private CharmSimulator _simulator = null!;
    private InspectCharm _item = null!;
    /// <summary>
    /// The effect that now hangs on the charm, or null if the charm has none or nothing is shown.
    /// </summary>
    private Transform? _currentEffect;

    public override void Init(Camera camera, InspectDisplayMode mode)
    {
        (_controller, _simulator) = CharmManager.CreateRig();
        _item = _controller.AddComponent<InspectCharm>();
        _item.Init();
        // The offsets are passed as functions, so a changed field value counts the next time they
        // are called.
        _item.ScreenOffsetProvider = () => _centerOffset;
        _item.OffsetProvider = () => _offset;
        _item.InitialYAngle = 180;
        // With keepWorld off, the rig keeps its local position and thus sits relative to the
        // camera.
        _controller.Transform.SetParent(camera.Transform, keepWorld: false);
        _simulator.Transform.SetParent(camera.Transform, keepWorld: false);
        var wall = _simulator.AddComponent<BoxCollider>();
        (wall.Center, wall.Size) = (_colliderCenter, _colliderSize);
    }

    protected override bool IsLoaded(CharmDefinition charm) => _meshes.ContainsKey(charm.NumId);

    protected override IEnumerator Load(CharmDefinition charm)
    {
        var model = CharmManager.LoadModelAsync(charm);
        yield return model;
        if (model.Result == null)
        {
            _log.Error($"Charm ({charm.Id}) does not have _Model", this);
            yield break;
        }
        if (!_ringMaterials.ContainsKey(charm.RingMaterial))
            yield return CharmManager.LoadRingMaterial(charm, usePbrShaders: true, _ringMaterials);
        // Stored only after the ring material, because IsLoaded goes by this dictionary and Show
        // reads the ring material with an indexer, which throws if the key is missing.
        _meshes[charm.NumId] = model.Result.Mesh!;
        var effect = CharmManager.LoadEffectAsync(charm);
        yield return effect;
        // A charm without an effect is normal and not logged. The second test avoids another clone
        // if a parallel load has already stored one.
        if (effect.Result == null || _effects.ContainsKey(charm.NumId))
            yield break;
        var instance = Clone(effect.Result, Transform);
        SceneObjectUtility.SetLayerRecursively(instance, Layers.InventoryInspect);
        instance.SetActive(false);
        _effects[charm.NumId] = instance.Transform;
    }

    protected override InspectItem? Show(CharmDefinition charm, ZenkInventoryItemProperties? properties)
    {
        if (!_meshes.TryGetValue(charm.NumId, out var mesh))
            return null;
        _controller.SetMesh(mesh);
        _simulator.SetMesh(mesh, charm.MeshCollider);
        _simulator.ResetToTarget();
        _controller.Show();
        // If the charm has no effect, TryGetValue sets the field to null, so Hide has nothing to
        // put back.
        if (_effects.TryGetValue(charm.NumId, out _currentEffect))
        {
            _currentEffect.SetParent(_controller.Map.Body, keepWorld: false);
            _currentEffect.SceneObject.SetActive(true);
        }
        _controller.SetRingMaterial(_ringMaterials[charm.RingMaterial]);
        return _item;
    }

    protected override void Hide(CharmDefinition charm, ZenkInventoryItemProperties? properties)
    {
        _controller.Hide();
        _simulator.Hide();
        if (_currentEffect != null)
        {
            // The effect returns to this object, since the body it hung on is shared and would
            // carry it into the next charm.
            _currentEffect.SceneObject.SetActive(false);
            _currentEffect.SetParent(Transform, keepWorld: false);
        }
        _currentEffect = null;
    }
}
