namespace Korvanth.Vashmere.Player;

/// <summary>The part of a body that moves with one bone and can be hit. Switched off except while a shot is looked at closely.</summary>
public sealed class PlayerHitbox : Component
{
    private HitboxConfig _config = null!;

    /// <summary>Whose body it is.</summary>
    public IHitReceiver Receiver { get; set; } = null!;

    public BipedBone Bone => _config.bone;
    public Collider Collider { get; private set; } = null!;

    /// <summary>What a bullet loses in it beside what any body costs.</summary>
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
