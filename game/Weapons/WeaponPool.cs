/*
 * Keeps one inactive template and a set of reusable instances for each weapon of the match. The
 * constructor stores the weapon list and parent, then starts the pool; CreateTemplates loads the
 * assets and fills the sound tables, and CreateInstance clones a template into a hidden weapon
 * with its controller. Parameter lookups read the same templates, so they need no instance.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A pool of the match's weapons. Unused ones are below the pool's parent object, active but hidden.</summary>
public sealed class WeaponPool : KeyedObjectPool<WeaponId, WeaponController, WeaponPool.WeaponTemplate, WeaponLodGroup>
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponPool));

    private readonly Dictionary<WeaponId, WeaponTemplate> _templates = [];
    /// <summary>
    /// CreateInstance adds each group and Return leaves it here, so a quality change also reaches
    /// weapons that players are holding.
    /// </summary>
    private readonly List<WeaponLodGroup> _lodGroups = [];
    private readonly Transform _parent;

    /// <param name="count">The number of instances to create of each weapon.</param>
    public WeaponPool(WeaponParameters[] weapons, int count, Transform parent)
    {
        ArgumentNullException.ThrowIfNull(weapons);
        ArgumentNullException.ThrowIfNull(parent);
        (Weapons, _parent) = (weapons, parent);
        // Must come last: the overrides that fill the pool read Weapons and _parent.
        Init(count);
    }

    /// <param name="Model">The inactive template from which all instances are copied.</param>
    public sealed record WeaponTemplate(WeaponSetup Setup, SceneObject Model);

    public WeaponParameters[] Weapons { get; }

    /// <summary>The weapons with their own sounds for hits on players.</summary>
    public Dictionary<WeaponId, WeaponSoundParameters> HitSoundTable { get; } = [];

    /// <summary>The weapons with their own sounds for hits on surfaces.</summary>
    public Dictionary<WeaponId, WeaponSoundParameters> ImpactSoundTable { get; } = [];

    /// <summary>
    /// Throws KeyNotFoundException for a weapon outside the match, where FindParameters gives null.
    /// </summary>
    public WeaponParameters GetParameters(WeaponId weaponId) => _templates[weaponId].Setup.Parameters;

    public WeaponParameters? FindParameters(WeaponId weaponId) => _templates.GetValueOrDefault(weaponId)?.Setup.Parameters;

    public WeaponSoundParameters GetSoundParameters(WeaponId weaponId) => _templates[weaponId].Setup.SoundParameters;

    public override void Return(WeaponController weapon)
    {
        _log.Verbose($"ReturnToPool {weapon.WeaponId}");
        weapon.Release();
        weapon.SetVisible(false);
        weapon.Transform.SetParent(_parent, keepWorld: false);
        // Last, so the weapon is already released, hidden and back below the parent when it
        // becomes available again.
        base.Return(weapon);
    }

    /// <summary>Updates the models after their quality setting has changed.</summary>
    public void ReloadLods()
    {
        // Templates are updated too, since later instances are cloned from them.
        foreach (var template in _templates.Values)
            template.Model.GetRequireComponent<WeaponLodGroup>().ReloadLod();
        foreach (var group in _lodGroups)
            group.ReloadLod();
    }

    protected override Dictionary<WeaponId, WeaponTemplate> CreateTemplates()
    {
        foreach (var weapon in Weapons)
        {
            var id = weapon.Id;
            // Works on a clone, so that Init and SetActive below don't change the loaded asset.
            var model = EngineObject.Clone(WeaponResources.LoadModel(id), _parent);
            model.GetRequireComponent<WeaponLodGroup>().Init(id);
            model.SetActive(false);
            var sounds = WeaponResources.LoadSoundParameters(id);
            if (sounds.HitSoundsEnabled)
                HitSoundTable[id] = sounds;
            // A weapon with an empty ImpactSound gets no entry, so a lookup in the table has to
            // expect a miss.
            if (sounds.ImpactSound.Length > 0)
                ImpactSoundTable[id] = sounds;
            _templates[id] = new(new WeaponSetup(weapon, WeaponResources.LoadAnimationParameters(id), sounds), model);
        }
        return _templates;
    }

    protected override void PrepareTemplate(WeaponId weaponId, WeaponTemplate template) { }

    /// <summary>
    /// Nothing to do here: Return calls Release, and WeaponManager assigns owner and skin after
    /// taking a weapon.
    /// </summary>
    protected override void ResetInstance(WeaponController weapon, WeaponLodGroup group, WeaponTemplate template) { }

    protected override PoolEntry CreateInstance(WeaponId weaponId, WeaponTemplate template)
    {
        var model = EngineObject.Clone(template.Model, _parent);
        // The clone inherits the template's inactive state; from here on, weapons are hidden by
        // SetVisible instead.
        model.SetActive(true);
        var group = model.GetRequireComponent<WeaponLodGroup>();
        group.Init(weaponId);
        _lodGroups.Add(group);
        var weapon = (WeaponController)model.AddComponent(WeaponStateFactory.GetControllerType(template.Setup.Parameters));
        try
        {
            weapon.Setup(template.Setup);
        }
        catch (Exception failure)
        {
            // Adds the weapon's id to the error and keeps the cause as inner exception.
            throw new InvalidOperationException($"Can't create {weaponId}", failure);
        }
        weapon.SetVisible(false);
        return new PoolEntry(weapon, group);
    }
}
