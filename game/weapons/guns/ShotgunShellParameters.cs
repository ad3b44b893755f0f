namespace Korvanth.Vashmere.Weapons;

/// <summary>The pellets of one shell as rings around the middle, the innermost first.</summary>
public sealed class ShotgunShellParameters
{
    /// <summary>The rings in which the pellets fly, from the middle outwards.</summary>
    public List<ShotDispertion> ShotDispertionCircles = [];

    public int BulletCount => ShotDispertionCircles.Sum(ring => ring.Sectors);
}

/// <summary>A ring with one pellet in each of its sectors, anywhere between the ring within it and its own radius.</summary>
public sealed class ShotDispertion
{
    /// <summary>Pellets in this ring.</summary>
    public int Sectors;

    /// <summary>A share of the radius in which all pellets fly.</summary>
    public float RadiusRatio;
}
