namespace Korvanth.Workshop.Buildings;

/// <summary>Builds things that give light.</summary>
public static class Glowing
{
    /// <summary>An upright pane with light behind it, in the current colour.</summary>
    /// <param name="outward">The direction in which it looks, along x or z.</param>
    public static void Pane(Solid s, Vector3 outward, Vector3 centre, float wide, float high, float power = 1)
    {
        var across = Vector3.Cross(Vector3.UnitY, outward) * (wide / 2);
        var up = Vector3.UnitY * (high / 2);
        s.Glow = power;
        s.Facet(
            outward,
            [centre - across - up, centre + across - up, centre + across + up, centre - across + up],
            [outward, outward, outward, outward]
        );
        s.Glow = 0;
    }

    /// <summary>A line of bulbs that sags between two points.</summary>
    public static void Garland(Solid s, Vector3 to, float sag, float gap = .55f)
    {
        Props.Line(s, default, to, sag, null);
        int n = (int)(to.Length() / gap);
        string[] bulbs = ["#FFD98F", "#FFC063", "#FFE3AE"];
        s.Glow = 1;
        for (int i = 1; i < n; i++)
        {
            float t = i / (float)n;
            s.Paint(Mat.Plain, bulbs[i % bulbs.Length]);
            s.Ball(to * t - Vector3.UnitY * (sag * 4 * t * (1 - t) + .07f), new(.055f, .08f, .055f), 5, 3);
        }
        s.Glow = 0;
    }
}
