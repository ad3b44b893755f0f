namespace Korvanth.Workshop.Buildings;

/// <summary>
/// Paints signs and marks on walls and floors. Each is a region of one texture, in units of 1/1024, which <see cref="SignSheet"/> draws.
/// </summary>
public static class Signs
{
    public static readonly Vector4 A = new(0, 0, 320, 400),
        B = new(320, 0, 320, 400),
        ArrowB = new(640, 0, 384, 160),
        ArrowA = new(640, 160, 384, 160),
        Shop = new(0, 400, 512, 128),
        Poster1 = new(640, 320, 160, 224),
        Poster2 = new(800, 320, 160, 224),
        Ring = new(0, 544, 480, 480),
        Stencil = new(512, 560, 512, 96),
        Plate = new(512, 660, 192, 96),
        Leak = new(720, 660, 128, 360),
        Bare1 = new(848, 640, 176, 190),
        Bare2 = new(848, 832, 176, 190);

    /// <summary>
    /// Paints a region onto a wall, or onto the ground if <paramref name="floor"/> is true. Centre and size are in metres, in the local
    /// frame of the wall.
    /// </summary>
    public static void Paint(
        Solid s,
        Vector4 r,
        float cx,
        float cy,
        float w,
        float h,
        float z = -.006f,
        string tint = "#FFFFFF",
        bool floor = false
    )
    {
        s.Paint(Mat.Sign, tint);
        float x0 = r.X / 1024,
            y0 = r.Y / 1024,
            x1 = (r.X + r.Z) / 1024,
            y1 = (r.Y + r.W) / 1024;
        Vector3 P(float x, float y) => floor ? new(cx + x, z, cy + y) : new(cx + x, cy + y, z);
        s.Facet(
            floor ? Vector3.UnitY : -Vector3.UnitZ,
            [P(-w / 2, -h / 2), P(w / 2, -h / 2), P(w / 2, h / 2), P(-w / 2, h / 2)],
            default,
            [new(x0, y1), new(x1, y1), new(x1, y0), new(x0, y0)]
        );
    }
}
