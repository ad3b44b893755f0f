namespace Korvanth.Vashmere.Player;

/// <summary>One hit box, attached to a bone. It is only enabled while a shot is tested.</summary>
public sealed class PlayerHitbox : Component
{
    private HitboxConfig _config = null!;

    /// <summary>The body that the hit box belongs to.</summary>
    public IHitReceiver Receiver { get; set; } = null!;

    public BipedBone Bone => _config.bone;
    public Collider Collider { get; private set; } = null!;

    /// <summary>What a bullet loses in it, in addition to the usual loss.</summary>
    public float PenetrationCost { get; private set; }

    public void Configure(HitboxConfig config, int layer, float penetrationCost)
    {
        ArgumentNullException.ThrowIfNull(config);
        (_config, PenetrationCost) = (config, penetrationCost);
        Collider = PlayerHitboxConfigurator.BuildCollider(SceneObject, config, layer);
        SceneObject.Tag = SurfaceTypes.GetTag(SurfaceType.Character);
        SceneObject.Layer = Physics.Layer(Layers.PlayerHitboxName);
    }

    public void SetColliderEnabled(bool isEnabled) => Collider.Enabled = isEnabled;
}
