using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>What one bullet has met.</summary>
public sealed class HitCollection(Vector3 start, Vector3 end)
{
    /// <summary>One hit for each body, where it hurt most.</summary>
    public Dictionary<IHitReceiver, List<BulletHitData>> PlayerHits { get; } = [];

    /// <summary>Where it went in and came out, in that order.</summary>
    public List<SurfaceHit> SurfaceHits { get; } = [];
    public Vector3 Start { get; } = start;

    /// <summary>The last mark that it left, or the end of its reach.</summary>
    public Vector3 End { get; set; } = end;

    /// <summary>What it could still have gone through.</summary>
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
