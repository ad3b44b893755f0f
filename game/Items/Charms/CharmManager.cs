/*
 * Keeps one visible charm and its simulator, and moves this pair to whichever weapon is to carry a
 * charm. AttachCharm records the wish in _current, then shows the charm directly if it is cached
 * or queues it for a single loading routine. When a load ends, the charm is shown only if _current
 * still equals that request, so a later attach or detach overrules it. While shown, the controller
 * is a child of the weapon, and DetachCharm takes it back or builds a new pair if it died there. A
 * change of the video settings empties the caches and attaches the current charm again.
 */
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Attaches a charm to one weapon at a time: the first-person or the inspected one. Charms are loaded in the background and kept.
/// </summary>
public sealed class CharmManager : Singleton<CharmManager>
{
    private const string Folder = "Inventory/Charm/";

    private static readonly Log _log = Log.GetLogger(nameof(CharmManager));

    private readonly Dictionary<WeaponId, CharmJoint> _joints = [];
    /// <summary>
    /// These colliders are components of the current simulator, so the list has to be emptied
    /// whenever a new rig is built.
    /// </summary>
    private readonly List<BoxCollider> _colliderPool = [];
    private readonly Dictionary<int, LoadedCharm> _loaded = [];
    /// <summary>
    /// A null value means that loading was tried and found nothing. The key then prevents another
    /// try until Reload clears the table.
    /// </summary>
    private readonly Dictionary<CharmRingMaterial, Material?> _ringMaterials = [];
    private readonly Queue<Target> _queue = [];
    private Routine? _loader;
    private CharmController _controller = null!;
    private CharmSimulator _simulator = null!;
    private Transform? _currentEffect;

    /// <summary>The charm that is shown, or will be once it has been loaded.</summary>
    private Target? _current;
    /// <summary>
    /// True only from ShowCurrent until the next detach. While a charm is still loading, _current
    /// is set but this is false.
    /// </summary>
    private bool _isAttached;
    private bool _usePbrShaders;
    /// <summary>
    /// Remembered so that a rebuilt rig and effects loaded later get the same layer as the charm
    /// already has.
    /// </summary>
    private int _layer = Layers.Fps;

    /// <summary>
    /// Being a record, it is compared by value. If the same charm is requested twice for the same
    /// weapon map, either queue entry matches _current.
    /// </summary>
    private sealed record Target(int CharmId, WeaponId WeaponId, WeaponMap WeaponMap);

    private sealed record LoadedCharm(Material Material, Mesh Mesh, Transform? Effect);

    /// <param name="Boxes">Colliders in the shape of the weapon, relative to the mount. The charm bounces off them.</param>
    private sealed record CharmJoint(Vector3 Position, Quaternion Rotation, bool OnGunlock, (Vector3 Center, Vector3 Size)[] Boxes);

    protected override void Initialize()
    {
        BuildRig();
        VideoSettingsManager.Instance.ModelDetailChanged += Reload;
        VideoSettingsManager.Instance.ShaderDetailChanged += Reload;
    }

    private void BuildRig()
    {
        (_controller, _simulator) = CreateRig();
        _controller.Transform.SetParent(Transform, keepWorld: false);
        _simulator.Transform.SetParent(Transform, keepWorld: false);
        _colliderPool.Clear();
        SetLayer(_layer);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // At shutdown the settings manager may be gone first, and then there is nothing to
        // unsubscribe from.
        if (!VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= Reload;
        VideoSettingsManager.Instance.ShaderDetailChanged -= Reload;
    }

    /// <summary>Creates a visible charm and its simulator. Both are inactive at first.</summary>
    public static (CharmController Controller, CharmSimulator Simulator) CreateRig()
    {
        var template = ResourceLoader.Load<CharmMap>(Folder + "CharmMap").SceneObject;
        var controller = Clone(template).AddComponent<CharmController>();
        var simulator = Clone(template).AddComponent<CharmSimulator>();
        SceneObjectUtility.SetLayerRecursively(simulator.SceneObject, Layers.CharmSimulation);
        // The simulator takes the controller's root as the target it follows, and the controller
        // reads the simulator's map, so both components must exist before either is initialized.
        simulator.Initialize(controller.Root);
        controller.Initialize(simulator);
        return (controller, simulator);
    }

    /// <summary>Attaches a charm. It becomes visible once it has been loaded.</summary>
    public void AttachCharm(int charmId, WeaponId weaponId, WeaponMap weaponMap)
    {
        // Runs before the checks, so a request that fails them still leaves the weapon without the
        // previous charm.
        DetachCharm();
        if (JointOf(weaponId) == null)
        {
            _log.Error($"CharmJoint not found for weapon {weaponId}", this);
            return;
        }
        if (!InventoryManager.Instance.IsCharm(charmId))
        {
            _log.Error($"Invalid Charm InventoryId {charmId}", this);
            return;
        }
        _current = new(charmId, weaponId, weaponMap);
        if (_loaded.ContainsKey(charmId))
            ShowCurrent();
        else
            Request(_current);
    }

    public void DetachCharm()
    {
        // Cleared even if nothing is attached yet, which cancels the display of a charm that is
        // still loading. The load itself goes on and fills the cache.
        _current = null;
        if (!_isAttached)
            return;
        _isAttached = false;
        _simulator.Hide();
        if (_controller == null)
        {
            // The charm was destroyed together with the weapon.
            Destroy(_simulator.SceneObject);
            // The shown effect was a child of the destroyed charm, so cached entries can refer to
            // dead objects. Clear them before BuildRig, whose SetLayer call walks through this
            // cache.
            _loaded.Clear();
            BuildRig();
            return;
        }
        _controller.Hide();
        // Back under the manager, the charm no longer dies with the weapon.
        _controller.Root.SetParent(Transform, keepWorld: false);
    }

    /// <summary>Detaches the charm if it is attached to this weapon.</summary>
    public void DetachCharm(WeaponMap weaponMap)
    {
        // Compares with the wanted charm and not the shown one, so it also cancels a charm that is
        // still loading for this weapon.
        if (_current?.WeaponMap == weaponMap)
            DetachCharm();
    }

    /// <summary>Sets the layer of the charm, so that the right camera draws it.</summary>
    public void SetLayer(int layer)
    {
        _layer = layer;
        SceneObjectUtility.SetLayerRecursively(_controller.SceneObject, layer);
        foreach (var charm in _loaded.Values)
            if (charm.Effect != null)
                SceneObjectUtility.SetLayerRecursively(charm.Effect.SceneObject, layer);
    }

    /// <summary>Always uses the best materials from now on, regardless of the settings.</summary>
    public void EnablePbrShaders()
    {
        if (_usePbrShaders)
            return;
        _usePbrShaders = true;
        Reload();
    }

    private void Reload()
    {
        // DetachCharm sets _current to null, so the target must be saved first to attach it again
        // below.
        var target = _current;
        DetachCharm();
        // The shown effect must leave the charm and _currentEffect must be reset before the
        // instances are destroyed.
        ParkEffect();
        foreach (var charm in _loaded.Values)
            if (charm.Effect != null)
                Destroy(charm.Effect.SceneObject);
        _loaded.Clear();
        _ringMaterials.Clear();
        if (target != null)
            AttachCharm(target.CharmId, target.WeaponId, target.WeaponMap);
    }

    /// <summary>
    /// Needs _current to be set, its weapon to have a joint and its charm to be in _loaded.
    /// AttachCharm and LoadQueued check this before they call it.
    /// </summary>
    private void ShowCurrent()
    {
        var (charmId, weaponId, weaponMap) = _current!;
        var (joint, charm) = (JointOf(weaponId)!, _loaded[charmId]);
        var definition = InventoryManager.Instance.GetCharmDefinition(charmId);
        TakeShapeOf(joint);
        // The joint's position is relative to the part it was defined for, so a gunlock joint
        // needs the gunlock as parent. The charm then moves along with that part.
        var parent = joint.OnGunlock ? weaponMap.GetPart(WeaponPart.Gunlock1)!.Transform : weaponMap.Transform;
        _controller.Root.SetParent(parent, keepWorld: false);
        _controller.Root.SetLocal(joint.Position, joint.Rotation);
        _controller.SetModel(charm.Mesh, charm.Material);
        _simulator.SetMesh(charm.Mesh, definition.MeshCollider);
        ParkEffect();
        if (charm.Effect != null)
        {
            _currentEffect = charm.Effect;
            _currentEffect.SetParent(_controller.Map.Body, keepWorld: false);
            _currentEffect.SceneObject.SetActive(true);
        }
        _controller.SetRingMaterial(_ringMaterials[definition.RingMaterial]);
        // The simulator jumps to the controller's root, so the root must already be in place on
        // the weapon. Show comes afterwards because it copies the pose that was just reset.
        _simulator.ResetToTarget();
        _controller.Show();
        _isAttached = true;
    }

    /// <summary>
    /// Moves the effect back under the manager, hidden, so that it can be used again when its charm
    /// is next shown.
    /// </summary>
    private void ParkEffect()
    {
        if (_currentEffect != null)
        {
            _currentEffect.SceneObject.SetActive(false);
            _currentEffect.SetParent(Transform, keepWorld: false);
        }
        _currentEffect = null;
    }

    /// <summary>Returns null if the weapon has no place for a charm.</summary>
    private CharmJoint? JointOf(WeaponId weaponId)
    {
        // Only joints that were found are remembered. A weapon without one is looked up again at
        // each call.
        if (_joints.TryGetValue(weaponId, out var known))
            return known;
        var fixedJoint = WeaponResources.TryLoadCharmJoint(weaponId);
        // A fixed joint takes precedence, and the gunlock joint is tried only if there is none.
        // OnGunlock below therefore follows from fixedJoint being null.
        var place = fixedJoint != null ? fixedJoint : WeaponResources.TryLoadGunlockCharmJoint(weaponId);
        if (place == null)
            return null;
        return _joints[weaponId] = new(
            place.Transform.LocalPosition,
            place.Transform.LocalRotation,
            OnGunlock: fixedJoint == null,
            [.. place.GetComponents<BoxCollider>().Select(box => (box.Center, box.Size))]
        );
    }

    /// <summary>
    /// Reuses colliders and switches off the surplus. With 3 in the pool, a joint with 2 boxes
    /// disables the third, and a later joint with 5 boxes adds two more.
    /// </summary>
    private void TakeShapeOf(CharmJoint joint)
    {
        while (_colliderPool.Count < joint.Boxes.Length)
            _colliderPool.Add(_simulator.AddComponent<BoxCollider>());
        for (var i = 0; i < _colliderPool.Count; i++)
        {
            _colliderPool[i].Enabled = i < joint.Boxes.Length;
            if (_colliderPool[i].Enabled)
                (_colliderPool[i].Center, _colliderPool[i].Size) = joint.Boxes[i];
        }
    }

    private void Request(Target target)
    {
        _queue.Enqueue(target);
        // One routine serves the whole queue, so a request made during a load just waits. A new
        // routine starts only when the last one has run out.
        if (_loader is not { IsRunning: true })
            _loader = StartRoutine(LoadQueued());
    }

    private IEnumerator LoadQueued()
    {
        while (_queue.TryDequeue(out var request))
        {
            // The same charm can be queued more than once, and an earlier entry may have loaded it
            // already.
            if (!_loaded.ContainsKey(request.CharmId))
                yield return Load(InventoryManager.Instance.GetCharmDefinition(request.CharmId));
            // The wish may have changed, the weapon may be gone or the load may have failed. If
            // charm 9 is requested while 7 loads, 7 is cached without being shown, and 9 is shown
            // after its own turn.
            if (_current == request && request.WeaponMap != null && _loaded.ContainsKey(request.CharmId))
                ShowCurrent();
        }
    }

    private IEnumerator Load(CharmDefinition definition)
    {
        if (!_ringMaterials.ContainsKey(definition.RingMaterial))
            yield return LoadRingMaterial(definition, _usePbrShaders, _ringMaterials);
        // Read once, because EnablePbrShaders can change the field while the routine waits.
        // Material and mesh then follow the same choice.
        var isPbr = _usePbrShaders;
        var look = isPbr ? ItemResources.LoadPbrMaterialAsync(definition) : ItemResources.LoadMaterialForQualityAsync(definition);
        yield return look;
        var model = LoadModelAsync(definition);
        yield return model;
        var effect = LoadEffectAsync(definition);
        yield return effect;
        var (material, shape, glow) = (ResourceLoader.ResultOf(look), ResourceLoader.ResultOf(model), ResourceLoader.ResultOf(effect));
        // Material and model are required, the effect is not. A failed charm is not cached, so the
        // next attach tries to load it again.
        if (material == null || shape == null)
        {
            _log.Error($"Material or MeshFilter not found ({definition.NumId})", this);
            yield break;
        }
        Transform? instance = null;
        if (glow != null)
        {
            instance = Clone(glow, Transform).Transform;
            SceneObjectUtility.SetLayerRecursively(instance.SceneObject, _layer);
            // Stays inactive until ShowCurrent hangs it on the charm, since the wish may have
            // changed during the load.
            instance.SceneObject.SetActive(false);
        }
        // In the hand a charm is small. Players see it from near only when they inspect it.
        var mesh = Quality.MaxLod > 0 && !isPbr ? shape.CoarseMesh : shape.Mesh;
        _loaded[definition.NumId] = new(material, mesh!, instance);
    }

    public static AssetRequest<MeshRenderer> LoadModelAsync(CharmDefinition definition) =>
        ResourceLoader.LoadAsync<MeshRenderer>(definition.BasePath + AssetNames.Model);

    /// <summary>Loads the charm's particle effect. Most charms have none.</summary>
    public static AssetRequest<SceneObject> LoadEffectAsync(CharmDefinition definition) =>
        ResourceLoader.LoadAsync<SceneObject>(definition.BasePath + "_Effect");

    /// <param name="materials">Receives the material, or null if there is none.</param>
    public static IEnumerator LoadRingMaterial(
        CharmDefinition definition,
        bool usePbrShaders,
        Dictionary<CharmRingMaterial, Material?> materials
    )
    {
        // The ending selects the variant of the material: a set fineness for PBR, otherwise the
        // one in use at this moment. This is why Reload must clear the cached ring materials.
        var ending = usePbrShaders ? ItemResources.Fineness(3) : ItemResources.CurrentFineness;
        var loading = ResourceLoader.LoadAsync<Material>($"{Folder}Ring{definition.RingMaterial}{ending}");
        yield return loading;
        materials[definition.RingMaterial] = ResourceLoader.ResultOf(loading);
    }
}
