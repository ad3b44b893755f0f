using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Everything that one bullet has hit.</summary>
public sealed class HitCollection(Vector3 start, Vector3 end)
{
    /// <summary>The most harmful hit on each player.</summary>
    public Dictionary<IHitReceiver, List<BulletHitData>> PlayerHits { get; } = [];

    /// <summary>The entry and exit points in order.</summary>
    public List<SurfaceHit> SurfaceHits { get; } = [];
    public Vector3 Start { get; } = start;

    /// <summary>The last surface hit, or the end of the bullet's range.</summary>
    public Vector3 End { get; set; } = end;

    /// <summary>The remaining power to penetrate.</summary>
    public float Power { get; private set; }

    public void SetPower(float power) => Power = Math.Max(power, 0);

    public void AddSurfaceHit(SurfaceHit hit)
    {
        SurfaceHits.Add(hit);
        End = hit.point;
    }

    public void AddPlayerHit(IHitReceiver receiver, BulletHitData hit)
    {
        if (!PlayerHits.TryGetValue(receiver, out var hits))
            PlayerHits[receiver] = [hit];
        else if (hit.damage > hits[0].damage)
            hits[0] = hit;
    }
}
