namespace Korvanth.Workshop.Weapons.Steps;

public enum GripShape
{
    Swell,
    Slab,
    Square,
    Hook,
}

/// <summary>A pistol grip; the right hand follows it.</summary>
public sealed class Grip : Step
{
    public GripShape Shape;
    public Vector2 At; // moved from the usual place behind the trigger
    public float Half = 16;
    public float Long = 1;

    public Grip() => Paint = "Grip";

    protected override void Build(Kit k)
    {
        float[] o = Shape switch
        {
            GripShape.Slab => [-66, -4, -14, -10, -24, -40, -41, -106, -50, -114, -80, -104, -81, -94, -60, -42, -66, -20],
            GripShape.Square => [-70, -4, -12, -8, -18, -34, -36, -112, -78, -106, -62, -40, -66, -20],
            GripShape.Hook =>
            [
                -74,
                -4,
                -14,
                -10,
                -17,
                -30,
                -27,
                -42,
                -22,
                -60,
                -34,
                -84,
                -30,
                -104,
                -40,
                -116,
                -84,
                -108,
                -70,
                -62,
                -62,
                -34,
                -78,
                -20,
            ],
            _ =>
            [
                -82,
                -4,
                -15,
                -10,
                -18,
                -30,
                -26,
                -46,
                -25,
                -60,
                -35,
                -78,
                -36,
                -94,
                -46,
                -120,
                -88,
                -116,
                -84,
                -98,
                -70,
                -62,
                -66,
                -36,
                -78,
                -20,
            ],
        };
        for (int i = 0; i < o.Length; i += 2)
            (o[i], o[i + 1]) = (o[i] + At.X, o[i + 1] * Long + At.Y);
        k.Side(Half, 6, o);
        k.Paint(Paint, 1.6f);
        for (int i = 0; i < 4; i++)
            foreach (float z in new[] { -Half, Half })
                k.Box(At.X - 49 - i * 5, At.Y - (52 + i * 13) * Long, z, 26, 5, 1.6f);
        k.Points["RightGrip"] = new(At.X - 38, At.Y - 63 * MathF.Min(1, Long), 0);
    }
}
