namespace Korvanth.Vashmere.Sound.Ambient;

/// <summary>A collider on a player by which sound zones detect them. It is active while the camera shows this player.</summary>
public sealed class AmbientSoundTrigger : Component
{
    public static AmbientSoundTrigger Create(CharacterCapsule player)
    {
        ArgumentNullException.ThrowIfNull(player);
        var o = new SceneObject(nameof(AmbientSoundTrigger));
        o.Transform.SetParent(player.Transform, keepWorld: false);
        var trigger = o.AddComponent<AmbientSoundTrigger>();
        trigger.Initialize(player);
        return trigger;
    }

    public void Initialize(CharacterCapsule player)
    {
        ArgumentNullException.ThrowIfNull(player);
        SceneObject.Layer = Layers.AmbientSoundTriggerLayer;
        var capsule = AddComponent<CapsuleCollider>();
        (capsule.IsTrigger, capsule.Radius, capsule.Height, capsule.Center) = (true, player.Radius, player.Height, player.Center);
        var body = AddComponent<Body>();
        (body.IsKinematic, body.Mass, body.UseGravity) = (true, 0, false);
    }
}
