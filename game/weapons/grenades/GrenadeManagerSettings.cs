using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The settings that all thrown grenades share.</summary>
public sealed class GrenadeManagerSettings : DataAsset
{
    [Field]
    private int _poolSize = 5;

    [Field]
    private AnimatorGraph _animatorController = null!;

    [Field]
    private SceneObject _carrierTemplate = null!;

    /// <summary>The fading of scorch marks.</summary>
    [Field]
    private DecalsParameters _decalsParameters = new();

    /// <summary>How many grenades of each kind are created in advance.</summary>
    public int PoolSize => _poolSize;

    /// <summary>Animates a rolling grenade.</summary>
    public AnimatorGraph AnimatorController => _animatorController;

    /// <summary>The body and the trail. Each kind of grenade adds its own model.</summary>
    public SceneObject CarrierTemplate => _carrierTemplate;
    public DecalsParameters DecalsParameters => _decalsParameters;
}
