namespace Korvanth.Vashmere.Weapons;

/// <summary>The pellets of a shell, arranged in rings around the centre.</summary>
public sealed class ShotgunShellParameters
{
    /// <summary>The rings, the innermost first.</summary>
    public List<ShotDispertion> ShotDispertionCircles = [];

    public int BulletCount => ShotDispertionCircles.Sum(ring => ring.Sectors);
}

/// <summary>A ring of pellets. It is divided into sectors, and each of them has one pellet at a random position.</summary>
public sealed class ShotDispertion
{
    /// <summary>The number of sectors, and so of pellets.</summary>
    public int Sectors;

    /// <summary>The radius as a fraction of the whole spread.</summary>
    public float RadiusRatio;
}
