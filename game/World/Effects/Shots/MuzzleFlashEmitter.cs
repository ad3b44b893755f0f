/*
 * Plays a pooled particle effect for each shot, with separate pools for the first-person and
 * third-person flash of a type. Initialize maps both keys of a type to the same parameters and
 * checks them before the pools are set up. SetPoolSize in the base class then calls back for the
 * keys, templates and naming of instances. Emit plays a flash, and in first person it also flashes
 * one light that all weapons share.
 */
namespace Korvanth.Vashmere.Effects;

/// <summary>Shows muzzle flashes. The flash of the first-person weapon is drawn together with the arms.</summary>
public sealed class MuzzleFlashEmitter : SimpleEffectsEmitter<MuzzleFlashEmitter, MuzzleFlashKey>
{
    private readonly Dictionary<MuzzleFlashKey, MuzzleFlashParam> _paramsByKey = [];
    private MuzzleFlashParams _params = null!;
    private MuzzleFlashLight? _light;

    public void Initialize() => Initialize(ResourceLoader.Load<MuzzleFlashParams>("Effects/MuzzleFlashParams"));

    /// <summary>The asset must contain all types. Otherwise no gun has a flash.</summary>
    public void Initialize(MuzzleFlashParams parameters)
    {
        _params = parameters;
        // If two entries have the same type, the last one wins.
        foreach (var param in parameters.Params)
            _paramsByKey[new(param.Type, false)] = _paramsByKey[new(param.Type, true)] = param;
        if (Validate())
            Initialize(parameters.EffectDetails);
    }

    /// <summary>
    /// Looking up one key per type is enough, because both share one param. It does not stop at the
    /// first problem, so the log lists them all.
    /// </summary>
    private bool Validate()
    {
        var isComplete = true;
        foreach (var type in Enum.GetValues<MuzzleFlashType>())
            if (type == MuzzleFlashType.None)
                continue;
            else if (!_paramsByKey.TryGetValue(new(type, true), out var param))
                isComplete = Refuse($"MuzzleFlashParam not found for type {type}");
            else if (param.Particles == null)
                isComplete = Refuse($"MuzzleFlashParam.Particles for type {type} is null");
        return isComplete;
    }

    private static bool Refuse(string reason)
    {
        Log.Error(reason);
        return false;
    }

    protected override MuzzleFlashKey[] GetKeys() => [.. _paramsByKey.Keys];

    protected override ParticleEffect GetTemplate(MuzzleFlashKey key) => _paramsByKey[key].Particles!;

    protected override void OnInstanceCreated(MuzzleFlashKey key, ParticleEffect instance)
    {
        instance.Name = key.Type.ToString();
        if (!key.IsFps)
            return;
        instance.Name += "Fps";
        // Child parts need the layer too, even inactive ones, so that the whole flash is drawn
        // with the arms.
        foreach (var part in instance.GetComponentsInChildren<ParticleEffect>(inactive: true))
            part.SceneObject.Layer = Layers.Fps;
    }

    /// <param name="isFps">The weapon is seen with its carrier's eyes.</param>
    public void Emit(MuzzleFlashType type, Transform muzzle, bool isFps)
    {
        // First-person flashes count as visible, so a full pool gives up third-person ones first.
        Emit(new(type, isFps), muzzle.Position, muzzle.Forward, isFps);
        if (isFps)
            LightArms(muzzle);
    }

    private void LightArms(Transform muzzle)
    {
        // It goes with the weapon on which it was last.
        if (_light == null)
        {
            _light = new SceneObject(nameof(MuzzleFlashLight)).AddComponent<MuzzleFlashLight>();
            _light.Initialize(_params.LightParams);
        }
        _light.AttachTo(muzzle);
        _light.Flash();
    }
}
