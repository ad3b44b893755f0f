namespace Korvanth.Vashmere.Weapons;

/// <summary>The pellets of a shotgun shell in rings around the centre.</summary>
public sealed class ShotgunShellParameters
{
    /// <summary>From the innermost to the outermost ring.</summary>
    public List<ShotDispertion> ShotDispertionCircles = [];

    public int BulletCount => ShotDispertionCircles.Sum(ring => ring.Sectors);
}

/// <summary>A ring with one pellet in each of its sectors, at a random distance between the next inner ring and its own radius.</summary>
public sealed class ShotDispertion
{
    /// <summary>The number of pellets.</summary>
    public int Sectors;

    /// <summary>The radius of the ring as a share of the whole spread.</summary>
    public float RadiusRatio;
}
