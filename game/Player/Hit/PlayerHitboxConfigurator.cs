/*
 * Translates hitbox descriptions into colliders, and existing colliders back into descriptions.
 * PlayerHitbox.Configure calls the static BuildCollider, which needs no instance: it clears the
 * object, chooses a component by the entry's shape and lets Box or Shape copy the measurements.
 * CaptureBone goes the other way and works on the instance fields, so bipedMap and hitboxConfigs
 * must be set before it is called.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Creates the colliders of hitboxes. It can also create the configuration from a model with colliders.</summary>
public sealed class PlayerHitboxConfigurator : Component
{
    public BipedMap? bipedMap;
    public PlayerHitboxConfig? hitboxConfigs;
    public int layerIndex;
    public CapsuleCollider? triggerCollider;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerHitboxConfigurator));

    /// <summary>Creates a disabled trigger collider and removes all other colliders of the object.</summary>
    public static Collider BuildCollider(SceneObject sceneObject, HitboxConfig entry, int layer)
    {
        // This must run before the new component is added, or the loop would destroy that one too.
        foreach (var former in sceneObject.GetComponents<Collider>())
            DestroyNow(former);
        Collider collider = entry.hitboxType switch
        {
            HitboxType.Box => Box(sceneObject.AddComponent<BoxCollider>(), entry),
            HitboxType.Capsule => Shape(sceneObject.AddComponent<CapsuleCollider>(), entry),
            _ => throw new NotSupportedException(
                $"The hit box of {entry.bone} has the shape {entry.hitboxType}; only boxes and capsules can be hit."
            ),
        };
        collider.IsTrigger = true;
        // It stays off until PlayerHitbox.SetColliderEnabled turns it on.
        collider.Enabled = false;
        sceneObject.Layer = layer;
        return collider;
    }

    private static BoxCollider Box(BoxCollider box, HitboxConfig entry)
    {
        (box.Center, box.Size) = (entry.center, entry.size);
        return box;
    }

    public static CapsuleCollider Shape(CapsuleCollider capsule, HitboxConfig entry)
    {
        (capsule.Center, capsule.Axis) = (entry.center, entry.direction);
        (capsule.Radius, capsule.Height) = (entry.radius, entry.height);
        return capsule;
    }

    /// <summary>Adds the bone's current colliders to the configuration.</summary>
    public void CaptureBone(BipedBone bone)
    {
        // The box case below does not set hitboxType, so a captured box keeps the default of a new
        // HitboxConfig.
        var entry = new HitboxConfig { bone = bone };
        switch (bipedMap!.GetBone(bone)!.GetComponent<Collider>())
        {
            case null:
                _log.Error("No Collider Attached To " + bone);
                return;
            case BoxCollider box:
                (entry.center, entry.size) = (box.Center, box.Size);
                break;
            case CapsuleCollider capsule:
                entry.hitboxType = HitboxType.Capsule;
                (entry.center, entry.direction) = (capsule.Center, capsule.Axis);
                (entry.height, entry.radius) = (capsule.Height, capsule.Radius);
                break;
        }
        // This appends without looking for an earlier entry, so capturing a bone twice gives two
        // entries.
        hitboxConfigs!.hitboxes.Add(entry);
    }
}
