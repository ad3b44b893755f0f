using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Weapons;

/// <summary>What is the same for all thrown grenades.</summary>
public sealed class GrenadeManagerSettings : DataAsset
{
    [Field]
    private int _poolSize = 5;

    [Field]
    private AnimatorGraph _animatorController = null!;

    [Field]
    private SceneObject _carrierTemplate = null!;

    /// <summary>How scorch marks come and fade.</summary>
    [Field]
    private DecalsParameters _decalsParameters = new();

    /// <summary>How many of each kind are made before anybody throws one.</summary>
    public int PoolSize => _poolSize;

    /// <summary>How they tumble and come to rest.</summary>
    public AnimatorGraph AnimatorController => _animatorController;

    /// <summary>Body and trail, around which each kind puts its own model.</summary>
    public SceneObject CarrierTemplate => _carrierTemplate;
    public DecalsParameters DecalsParameters => _decalsParameters;
}
