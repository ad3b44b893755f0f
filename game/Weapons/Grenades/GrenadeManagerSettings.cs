using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Settings that all thrown grenades share.</summary>
public sealed class GrenadeManagerSettings : DataAsset
{
    [Field]
    private int _poolSize = 5;

    [Field]
    private AnimatorGraph _animatorController = null!;

    [Field]
    private SceneObject _carrierTemplate = null!;

    /// <summary>How scorch marks appear and fade.</summary>
    [Field]
    private DecalsParameters _decalsParameters = new();

    /// <summary>The number of grenades of each kind that are created in advance.</summary>
    public int PoolSize => _poolSize;

    /// <summary>Animates how a grenade tumbles and comes to rest.</summary>
    public AnimatorGraph AnimatorController => _animatorController;

    /// <summary>The template with the physics body and the trail. Each kind adds its own model.</summary>
    public SceneObject CarrierTemplate => _carrierTemplate;
    public DecalsParameters DecalsParameters => _decalsParameters;
}
