/*
 * Builds one inactive template model for each weapon and clones the instances from it, keyed by
 * the weapon id as a byte. The overrides supply the templates and instances to the base pool,
 * which hands them out. Return switches an instance off and parks it under the common parent.
 * Components added later go to templates and existing instances alike, so that old and new copies
 * match.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>A pool of dropped weapons, so that nothing has to be created when a player dies.</summary>
public sealed class DroppedWeaponPool : KeyedObjectPool<byte, WeaponDropController, DroppedWeaponTemplate, DroppedWeaponInfo>
{
    private readonly Dictionary<WeaponId, WeaponParameters> _weaponParameters;
    private readonly WeaponDropParameters _dropParameters;
    private readonly Transform _parent;
    private readonly List<DroppedWeaponTemplate> _templates = [];
    /// <summary>
    /// Holds an entry for each instance created, in use or not. Entries are not removed, because
    /// instances are reused.
    /// </summary>
    private readonly List<DroppedWeaponInfo> _infos = [];

    /// <param name="count">The number of instances to create of each weapon.</param>
    /// <param name="parent">The parent of unused instances.</param>
    public DroppedWeaponPool(WeaponParameters[] weapons, int count, WeaponDropParameters dropParameters, Transform parent)
    {
        ArgumentNullException.ThrowIfNull(weapons);
        ArgumentNullException.ThrowIfNull(dropParameters);
        ArgumentNullException.ThrowIfNull(parent);
        // Two entries with the same id make this throw.
        _weaponParameters = weapons.ToDictionary(weapon => weapon.Id);
        (_dropParameters, _parent) = (dropParameters, parent);
        // Must come last: the overrides that create templates and instances read the fields set
        // above.
        Init(count);
    }

    /// <summary>
    /// Throws for a weapon that was not passed to the constructor.
    /// </summary>
    public WeaponParameters GetParameters(WeaponId weaponId) => _weaponParameters[weaponId];

    public WeaponDropController Take(WeaponId weaponId) => Take((byte)weaponId);

    /// <summary>
    /// The instance is shut down, hidden and moved back before the base pool gets it, so that it
    /// can't be handed out again half reset.
    /// </summary>
    public override void Return(WeaponDropController instance)
    {
        instance.Deactivate();
        instance.SceneObject.SetActive(false);
        instance.Transform.SetParent(_parent, keepWorld: false);
        base.Return(instance);
    }

    /// <summary>Adds a component to all dropped weapons, including those that are created later.</summary>
    public void AddComponentToAll(Type component)
    {
        // Later clones inherit the component from the template, and their Init registers it.
        // Existing instances have already run Init, so the loop below registers it by hand.
        foreach (var template in _templates)
            template.Model.AddComponent(component);
        foreach (var instance in GetAllInstances())
            if (instance.SceneObject.AddComponent(component) is IWeaponDropExtension extension)
                instance.AddExtension(extension);
    }

    /// <summary>Updates the models after their quality setting has changed.</summary>
    public void ReloadLods()
    {
        // Templates are reloaded too, or later clones would start from the old models.
        foreach (var template in _templates)
            template.Model.GetRequireComponent<WeaponLodGroup>().ReloadLod();
        foreach (var info in _infos)
            info.LodGroup.ReloadLod();
    }

    protected override Dictionary<byte, DroppedWeaponTemplate> CreateTemplates()
    {
        foreach (var weapon in _weaponParameters.Values)
        {
            // Cloned, so that deactivating the model and adding components changes this copy and
            // not the loaded resource.
            var model = EngineObject.Clone(WeaponResources.LoadModel(weapon.Id), _parent);
            model.GetRequireComponent<WeaponLodGroup>().Init(weapon.Id);
            model.SetActive(false);
            _templates.Add(new DroppedWeaponTemplate(weapon.Id, model, weapon));
        }
        return _templates.ToDictionary(template => (byte)template.WeaponId);
    }

    protected override void PrepareTemplate(byte key, DroppedWeaponTemplate template) { }

    /// <summary>
    /// Empty because Return ends the previous use, and Activate and SetUp overwrite the id, skin,
    /// pose and speeds.
    /// </summary>
    protected override void ResetInstance(WeaponDropController instance, DroppedWeaponInfo info, DroppedWeaponTemplate template) { }

    protected override PoolEntry CreateInstance(byte key, DroppedWeaponTemplate template)
    {
        var copy = EngineObject.Clone(template.Model, _parent);
        copy.Name = "Dropped_" + copy.Name;
        var lodGroup = copy.GetRequireComponent<WeaponLodGroup>();
        // Comes before the controller's Init, which sets the layer and mesh on this same group.
        lodGroup.Init(template.WeaponId);
        var info = new DroppedWeaponInfo(template.WeaponId, lodGroup);
        _infos.Add(info);
        var drop = copy.AddComponent<WeaponDropController>();
        drop.Init(template.Parameters, _dropParameters);
        return new PoolEntry(drop, info);
    }
}

/// <param name="Model">The inactive template from which all instances are copied.</param>
public sealed record DroppedWeaponTemplate(WeaponId WeaponId, SceneObject Model, WeaponParameters Parameters);

public sealed record DroppedWeaponInfo(WeaponId WeaponId, WeaponLodGroup LodGroup);
