using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Finds the player whom a knife hits. A few rays around the centre of the screen look for a player within reach. Then a grid of shorter
/// rays finds the part of them that is nearest to the centre.
/// </summary>
public static class KnifeHitCaster
{
    /// <summary>The rays start this far behind the eye, in metres, so that they also find players who are very near.</summary>
    private const float StepBack = 0.4f;

    /// <summary>Finds the player who is hit and where. Both results are null if nobody is hit.</summary>
    public static void FindHit(
        Camera camera,
        KnifeParameters knife,
        KnifeHitParameters shot,
        out BulletHitData? hit,
        out IHitReceiver? receiver
    )
    {
        (hit, receiver) = (null, null);
        if (FindReceiver(camera, knife.HitParameters) is not { } near)
            return;
        near.EnableHitboxes();
        hit = FindHitbox(camera, knife, shot);
        near.DisableHitboxes();
        if (hit != null)
            receiver = near;
    }

    private static IHitReceiver? FindReceiver(Camera camera, KnifeHittingParameters stroke)
    {
        var mask = Physics.Mask(Layers.PlayerHitTriggerName, Layers.BulletLayerName);
        foreach (var point in stroke.TriggerRayPoints)
        {
            var (from, direction) = camera.ViewportToRay(InViewport(camera, point.X, point.Y));
            from -= camera.Transform.Forward * StepBack;
            if (Physics.RayCast(from, direction, out var found, point.Z, mask) && found.Collider.SceneObject.Tag == Tags.PlayerHitTrigger)
                return found.Collider.Transform.Parent!.GetRequireComponent<IHitReceiver>();
        }
        return null;
    }

    private static BulletHitData? FindHitbox(Camera camera, KnifeParameters knife, KnifeHitParameters shot)
    {
        var (stroke, mask) = (knife.HitParameters, Physics.Mask(Layers.PlayerHitboxName, Layers.BulletLayerName));
        foreach (var point in stroke.RayGrid)
        {
            var place = InViewport(camera, point.X * stroke.GridRelativeWidth, point.Y * stroke.GridRelativeHeight);
            var (from, direction) = camera.ViewportToRay(place);
            if (!Physics.RayCast(from, direction, out var found, knife.HitRadius, mask))
                continue;
            if (found.Collider.GetComponent<PlayerHitbox>() is not { } hitbox)
                continue;
            return new BulletHitData
            {
                point = found.Point,
                damage = shot.GetDamage(hitbox, camera.Transform.Forward, found.Distance),
                impulse = shot.Impulse,
                armorPenetration = knife.ArmorPenetration,
                bone = hitbox.Bone,
            };
        }
        return null;
    }

    /// <summary>Converts to viewport coordinates. Both numbers are fractions of the screen's height.</summary>
    private static Vector2 InViewport(Camera camera, float x, float y) => new(x / camera.Aspect + 0.5f, y + 0.5f);
}
