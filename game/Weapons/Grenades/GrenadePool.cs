/*
 * Creates one inactive template for each kind of grenade and supplies the pool with copies of it.
 * Init stores the settings and then starts the base pool, whose overrides here build the templates
 * and instances. A template combines the shared carrier with the kind's own model, while its
 * controller is added only to the copies. Return cleans a grenade before the base pool gets it
 * back, and AddComponentType extends both templates and existing instances.
 */
namespace Korvanth.Vashmere.Weapons;

/// <summary>A pool of thrown grenades.</summary>
public sealed class GrenadePool : KeyedObjectPool<WeaponId, DroppedGrenadeController, GrenadeTemplate, PooledGrenadeInfo>
{
    /// <summary>
    /// Kept besides the dictionary that the base class receives, so that AddComponentType can still
    /// change the templates later.
    /// </summary>
    private readonly List<GrenadeTemplate> _templates = [];
    private GrenadeManagerSettings _settings = null!;
    private Dictionary<WeaponId, GrenadeParameters> _grenadeParameters = null!;
    private Transform _parent = null!;

    /// <summary>
    /// Each Id may occur only once in the array, because ToDictionary throws on a duplicate key.
    /// </summary>
    public void Init(GrenadeManagerSettings settings, GrenadeParameters[] grenadeParameters, Transform parent)
    {
        ArgumentNullException.ThrowIfNull(settings);
        ArgumentNullException.ThrowIfNull(grenadeParameters);
        (_settings, _grenadeParameters, _parent) = (settings, grenadeParameters.ToDictionary(grenade => grenade.Id), parent);
        // Must come after the fields are set, because CreateTemplates and CreateInstance read
        // them.
        Init(settings.PoolSize);
    }

    protected override Dictionary<WeaponId, GrenadeTemplate> CreateTemplates()
    {
        foreach (var (id, parameters) in _grenadeParameters)
            _templates.Add(CreateTemplate(id, parameters));
        return _templates.ToDictionary(template => template.WeaponId);
    }

    private GrenadeTemplate CreateTemplate(WeaponId id, GrenadeParameters parameters)
    {
        var carrier = EngineObject.Clone(_settings.CarrierTemplate, _parent);
        carrier.Name = parameters.Name;
        carrier.SetActive(false);
        var model = EngineObject.Clone(WeaponResources.LoadModel(id), carrier.Transform);
        model.GetRequireComponent<WeaponLodGroup>().Init(id);
        model.GetOrAdd<WeaponMap>();
        model.AddComponent<Animator>().Graph = _settings.AnimatorController;
        // A missing or wrongly typed sound asset stops the setup here, before any grenade of this
        // kind can be thrown.
        if (WeaponResources.LoadSoundParameters(id) is not GrenadeSoundParameters sounds)
            throw new InvalidOperationException($"SoundParameters for {id} not found");
        return new GrenadeTemplate(parameters, sounds, WeaponResources.LoadEffectParameters(id), carrier, id);
    }

    protected override PoolEntry CreateInstance(WeaponId key, GrenadeTemplate template)
    {
        var copy = EngineObject.Clone(template.Template, _parent);
        copy.Name = "Grenade_" + copy.Name;
        // The copy of an inactive template is inactive too, so the search has to include inactive
        // objects.
        var lodGroup = copy.GetComponentInChildren<WeaponLodGroup>(inactive: true)!;
        lodGroup.Init(template.WeaponId);
        var grenade = copy.AddComponent<DroppedGrenadeController>();
        grenade.Init(template.Parameters, template.SoundParameters, template.EffectParameters, lodGroup);
        return new PoolEntry(grenade, new PooledGrenadeInfo(lodGroup, template.WeaponId));
    }

    protected override void PrepareTemplate(WeaponId key, GrenadeTemplate template) { }

    protected override void ResetInstance(DroppedGrenadeController instance, PooledGrenadeInfo info, GrenadeTemplate template) { }

    /// <summary>
    /// Reset, hiding and reparenting come before the base call, so the grenade is already clean
    /// when the pool can reuse it.
    /// </summary>
    public override void Return(DroppedGrenadeController instance)
    {
        instance.Reset();
        instance.SceneObject.SetActive(false);
        instance.Transform.SetParent(_parent, keepWorld: false);
        base.Return(instance);
    }

    /// <summary>Adds a component to all grenades, including those that are created later.</summary>
    public void AddComponentType(Type component)
    {
        // Later copies get the component by being cloned from the template.
        foreach (var template in _templates)
            template.Template.AddComponent(component);
        // Existing copies are independent of the template, so each needs its own component, which
        // is also registered with its controller if it implements the interface.
        foreach (var grenade in GetAllInstances())
            if (grenade.SceneObject.AddComponent(component) is IDroppedGrenadeComponent added)
                grenade.AddComponent(added);
    }
}

/// <param name="Template">The inactive template from which all instances are copied.</param>
public sealed record GrenadeTemplate(
    GrenadeParameters Parameters,
    GrenadeSoundParameters SoundParameters,
    GrenadeEffectParameters EffectParameters,
    SceneObject Template,
    WeaponId WeaponId
);

public sealed record PooledGrenadeInfo(WeaponLodGroup LodGroup, WeaponId WeaponId);
