namespace Korvanth.Vashmere.Player;

/// <summary>The exact collider of one part of a body. It is only active while a shot is computed.</summary>
public sealed class PlayerHitbox : Component
{
    private HitboxConfig _config = null!;

    /// <summary>The target to which it belongs.</summary>
    public IHitReceiver Receiver { get; set; } = null!;

    public BipedBone Bone => _config.bone;
    public Collider Collider { get; private set; } = null!;

    /// <summary>The power that a bullet loses in it, in addition to the normal loss.</summary>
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
