namespace Korvanth.Vashmere.Player;

/// <summary>Lets grenades bounce off other players. A grenade passes through whoever throws it: it starts inside them.</summary>
public sealed class PlayerGrenadeCollisionController : Controller
{
    /// <summary>Seconds in which a thrown grenade has left its thrower.</summary>
    private const float ThrowSeconds = 0.4f;

    private CapsuleCollider _capsule = null!;
    private float _opensAt;

    public override void Setup()
    {
        base.Setup();
        var body = this.GetRequireComponent<CharacterCapsule>();
        var around = new SceneObject("GrenadeCollisionCollider")
        {
            Layer = Layers.GrenadeDynamicCollision,
            Tag = SurfaceTypes.GetTag(SurfaceType.Character),
        };
        around.Transform.SetParent(CachedTransform, keepWorld: false);
        _capsule = around.AddComponent<CapsuleCollider>();
        (_capsule.Radius, _capsule.Height, _capsule.Center) = (body.Radius, body.Height, body.Center);
        _capsule.Enabled = false;
    }

    /// <summary>This player throws a grenade now.</summary>
    public void LetPass() => _opensAt = Time.Now + ThrowSeconds;

    public override void Tick()
    {
        var isOpen = !IsMine && Time.Now >= _opensAt;
        if (_capsule.Enabled != isOpen)
            _capsule.Enabled = isOpen;
    }

    public override void OnReleased()
    {
        base.OnReleased();
        (_capsule.Enabled, _opensAt) = (false, 0);
    }
}
