using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Follows a shot through the level and through objects, until it has lost its power or reached its range. Rays first hit one simple shape
/// around each player. Exact hit boxes are only enabled for the test.
/// </summary>
public sealed class HitCaster : LazySingleton<HitCaster>
{
    public const float CastDistanceDefault = 1000;

    /// <summary>How far behind the last point the next ray starts, in metres.</summary>
    private const float Step = 0.0001f;

    /// <summary>The thickness of objects without a back side.</summary>
    private const float ThicknessDefault = 0.01f;
    private const float FullPower = 0.99999f;

    public static readonly BulletPenetration BulletHitPenetration = new();

    private readonly List<IHitReceiver> _activated = [];
    private int _triggerMask;

    /// <summary>The layer that stops shots.</summary>
    public int Layer { get; private set; }

    protected override void OnCreated()
    {
        _triggerMask = Physics.Mask(Layers.PlayerHitTriggerName);
        Layer = Physics.Mask(Layers.PlayerHitboxName, Layers.BulletLayerName) | _triggerMask;
    }

    public static HitCollection Cast(Vector3 origin, Vector3 direction, HitParameters shot) => Cast(origin, direction, shot.HitRange, shot);

    public static HitCollection Cast(Vector3 origin, Vector3 direction, float distance, HitParameters shot) =>
        Instance.CastWith(origin, direction, distance, shot, Instance.Layer, BulletHitPenetration);

    /// <summary>Ignores players. So nobody can protect themselves or others from an explosion.</summary>
    public static HitCollection CastThroughLevel(Vector3 origin, Vector3 direction, float distance, HitParameters shot) =>
        Instance.CastWith(origin, direction, distance, shot, Layers.BulletLayerMask, BulletHitPenetration);

    public HitCollection CastWith(
        Vector3 origin,
        Vector3 direction,
        float distance,
        HitParameters shot,
        int layerMask,
        PenetrationModel penetration
    )
    {
        direction = Maths.Normalize(direction);
        var hits = new HitCollection(origin, origin + direction * distance);
        var power = shot.PenetrationPower;
        hits.SetPower(power);
        try
        {
            ActivateAround(origin);
            var (from, rest) = (origin, distance);
            while (rest > 0 && FindEntry(from, direction, rest, layerMask, out var entry))
            {
                var surface = SurfaceTypes.Parse(entry.Collider.SceneObject.Tag);
                var travelled = Vector3.Distance(origin, entry.Point);
                if (surface == SurfaceType.Character)
                    power -= HitBody(hits, entry, direction, origin, shot, power / shot.PenetrationPower, travelled);
                else if (surface == SurfaceType.SurfaceMarkTrigger && entry.Collider.GetComponent<SurfaceMarkTrigger>() is { } trigger)
                {
                    trigger.Trigger(entry, travelled, shot);
                    break;
                }
                else if (surface is not (SurfaceType.Unknown or SurfaceType.SurfaceMarkTrigger))
                    hits.AddSurfaceHit(Mark(entry, surface));
                (from, rest) = (entry.Point + direction * Step, distance - travelled);
                if (PenetrationModel.IsThinSurface(surface))
                    power -= penetration.GetLoss(surface, 0);
                else
                    power -= GoThrough(hits, entry, surface, direction, from, rest, layerMask, penetration, power);
                hits.SetPower(power);
                if (power <= 0)
                    break;
            }
        }
        finally
        {
            RestoreTargets(_activated);
        }
        return hits;
    }

    /// <summary>Activates the exact colliders of players around the origin. Rays don't hit a collider in which they start.</summary>
    private void ActivateAround(Vector3 origin)
    {
        foreach (var trigger in Physics.OverlapSphere(origin, Step, _triggerMask))
            if (trigger.Transform.Parent!.GetRequireComponent<IHitReceiver>() is var receiver and not Controller { IsMine: true })
                Activate(receiver);
    }

    private void Activate(IHitReceiver receiver)
    {
        receiver.EnableHitboxes();
        _activated.Add(receiver);
    }

    /// <summary>Finds the next object that the shot enters. For players it uses their exact colliders.</summary>
    private bool FindEntry(Vector3 from, Vector3 direction, float length, int layerMask, out RayHit hit)
    {
        while (Physics.RayCast(from, direction, out hit, length, layerMask))
        {
            if (hit.Collider.SceneObject.Tag != Tags.PlayerHitTrigger)
                return true;
            Activate(hit.Collider.Transform.Parent!.GetRequireComponent<IHitReceiver>());
        }
        return false;
    }

    private static float HitBody(
        HitCollection hits,
        in RayHit entry,
        Vector3 direction,
        Vector3 origin,
        HitParameters shot,
        float fraction,
        float distance
    )
    {
        var hitbox = entry.Collider.GetRequireComponent<PlayerHitbox>();
        hits.AddPlayerHit(hitbox.Receiver, CreatePlayerHit(hitbox, entry, direction, origin, shot, fraction, distance));
        return hitbox.PenetrationCost;
    }

    /// <param name="fraction">The remaining fraction of the shot's power.</param>
    private static BulletHitData CreatePlayerHit(
        PlayerHitbox hitbox,
        in RayHit hit,
        Vector3 direction,
        Vector3 origin,
        HitParameters shot,
        float fraction,
        float distance
    ) =>
        new()
        {
            origin = origin,
            point = hit.Point,
            impulse = shot.Impulse * fraction,
            damage = (int)(shot.GetDamage(hitbox, direction, distance) * fraction),
            armorPenetration = shot.ArmorPenetration,
            bone = hitbox.Bone,
            penetrated = fraction < FullPower,
        };

    /// <summary>
    /// Finds the point where the shot leaves the object, by casting a ray back. Returns the power that the shot has lost.
    /// </summary>
    private static float GoThrough(
        HitCollection hits,
        in RayHit entry,
        SurfaceType surface,
        Vector3 direction,
        Vector3 inside,
        float rest,
        int layerMask,
        PenetrationModel penetration,
        float power
    )
    {
        var beyond = Physics.RayCast(inside, direction, out var next, rest, layerMask) ? next.Point : inside + direction * rest;
        var isFound = Physics.RayCast(
            beyond - direction * Step,
            -direction,
            out var exit,
            Vector3.Distance(entry.Point, beyond),
            layerMask
        );
        var loss = penetration.GetLoss(surface, isFound ? Vector3.Distance(entry.Point, exit.Point) : ThicknessDefault);
        if (loss < power && isFound && surface != SurfaceType.Unknown && exit.Collider.SceneObject == entry.Collider.SceneObject)
            hits.AddSurfaceHit(Mark(exit, surface));
        return loss;
    }

    private static SurfaceHit Mark(in RayHit hit, SurfaceType surface) =>
        new()
        {
            point = hit.Point,
            normal = hit.Normal,
            surface = surface,
        };

    private static void RestoreTargets(List<IHitReceiver> activated)
    {
        foreach (var receiver in activated)
            receiver.DisableHitboxes();
        activated.Clear();
    }
}
