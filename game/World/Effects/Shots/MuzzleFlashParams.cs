/*
 * Holds the settings from which MuzzleFlashEmitter builds its pools and its light. One
 * MuzzleFlashParam serves both the first-person and the third-person flash of its type. The light
 * settings are read when a MuzzleFlashLight is initialized, so later changes do not reach an
 * existing light.
 */
namespace Korvanth.Vashmere.Effects;

public sealed class MuzzleFlashParams : DataAsset
{
    [Field]
    private EffectDetails _effectDetails = new();

    [Field]
    private MuzzleFlashParam[] _params = [];

    [Field]
    private MuzzleFlashLightParams _lightParams = new();

    public EffectDetails EffectDetails => _effectDetails;
    public MuzzleFlashParam[] Params => _params;
    public MuzzleFlashLightParams LightParams => _lightParams;
}

public sealed class MuzzleFlashParam
{
    [Field]
    private MuzzleFlashType _type;

    /// <summary>
    /// If this is null for a type other than None, validation fails and the flashes of the other
    /// types are not set up either.
    /// </summary>
    [Field]
    private ParticleEffect? _particles;

    public MuzzleFlashType Type => _type;
    public ParticleEffect? Particles => _particles;
}

/// <summary>The light of a shot on the first-person arms and weapon.</summary>
public sealed class MuzzleFlashLightParams
{
    [Field]
    private Color _lightColor = Color.White;

    [Field]
    private float _lightIntensity = 1;

    [Field]
    private float _lightRange = 1;

    [Field]
    private Vector3 _offset;

    public Color LightColor => _lightColor;
    public float LightIntensity => _lightIntensity;

    /// <summary>In metres.</summary>
    public float LightRange => _lightRange;

    /// <summary>The light's position relative to the muzzle.</summary>
    public Vector3 Offset => _offset;
}
