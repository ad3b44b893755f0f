namespace Korvanth.Vashmere.Weapons;

/// <summary>Spreads the pellets of a shell randomly, but never all to one side.</summary>
public static class PelletPattern
{
    /// <param name="direction">The direction of the whole shot.</param>
    /// <param name="right">The right of the shooter's view, like <paramref name="up"/>.</param>
    /// <param name="spread">The radius of the outermost ring in degrees.</param>
    public static List<BulletRay> BuildPelletRays(
        List<ShotDispertion> rings,
        Vector3 origin,
        Vector3 direction,
        Vector3 right,
        Vector3 up,
        float spread
    )
    {
        var rays = new List<BulletRay>();
        var inner = 0f;
        foreach (var ring in rings)
        {
            for (var i = 0; i < ring.Sectors; i++)
            {
                var radius = Rand.Range(inner, ring.RadiusRatio) * spread;
                var (sin, cos) = MathF.SinCos((i + Rand.Range(0f, 1f)) / ring.Sectors * MathF.Tau);
                rays.Add(new BulletRay { Origin = origin, Direction = Turn(direction, -sin * radius, cos * radius, right, up) });
            }
            inner = ring.RadiusRatio;
        }
        return rays;
    }

    /// <param name="upwards">In degrees.</param>
    /// <param name="aside">In degrees to the right.</param>
    public static Vector3 Turn(Vector3 direction, float upwards, float aside, Vector3 right, Vector3 up) =>
        Vector3.Transform(Vector3.Transform(direction, Maths.AngleAxis(aside, up)), Maths.AngleAxis(-upwards, right));
}
