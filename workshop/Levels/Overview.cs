using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>Draws a level from above for the radar.</summary>
public static class Overview
{
    private const float Rim = 1.5f;

    /// <summary>The square around all places that players can reach.</summary>
    public static Box2 Frame(Level l)
    {
        var f = l.Plan.Field;
        float half = MathF.Max(f.Width, f.Depth) / 2 + Rim;
        return new(f.Centre.X - half, f.Centre.Y - half, f.Centre.X + half, f.Centre.Y + half);
    }

    /// <summary>
    /// The radar's picture: floors in different colours by height, cover, and edges. The frame must be square. North is up.
    /// </summary>
    public static byte[] Radar(Level l, Box2 frame, int n, bool ink = false)
    {
        var walls = l.RaysOf(Stops.People);
        var plan = l.Plan;
        var bridges = l.All<Deck>().SelectMany(d => d.Shapes().Select(s => s with { At = s.At * l.Ground(d) })).ToArray();
        var kind = new byte[n * n];
        var high = new float[n * n];
        float m = frame.Width / n;
        Parallel.For(
            0,
            n,
            y =>
            {
                for (int x = 0; x < n; x++)
                {
                    float wx = frame.X0 + (x + .5f) * m,
                        wz = frame.Z1 - (y + .5f) * m;
                    if (plan.SpaceAt(wx, wz) is not { } s || s is Sea)
                        continue;
                    float f = s.FloorAt(wx, wz);
                    foreach (var bridge in bridges)
                        if (bridge.TopAt(wx, wz) is var deck && deck > f)
                            f = deck;
                    int h = walls.Hit(new(wx, f + 2.3f, wz), -Vector3.UnitY, 3, out float d, out _, out _, out bool back);
                    int u = walls.Hit(new(wx, f + 2.3f, wz), Vector3.UnitY, 60, out _, out _, out _, out bool inside);
                    float top = back || h < 0 || u >= 0 && inside ? 9 : 2.3f - d;
                    high[y * n + x] = f;
                    kind[y * n + x] = (byte)(
                        top > 1.6f ? 0
                        : top > .35f ? 2
                        : s.Ceiling > 0 ? 3
                        : 1
                    );
                }
            }
        );
        var o = new byte[n * n * 4];
        Parallel.For(
            0,
            n,
            y =>
            {
                for (int x = 0; x < n; x++)
                {
                    int K(int i, int j) => kind[Math.Clamp(y + j, 0, n - 1) * n + Math.Clamp(x + i, 0, n - 1)];
                    int k = K(0, 0);
                    float f = high[y * n + x];
                    var c = ink
                        ? Vector3.Lerp(new Vector3(196, 178, 150), new Vector3(246, 236, 214), Math.Clamp((f + 1.2f) / 2.8f, 0, 1))
                        : Vector3.Lerp(new Vector3(84, 104, 120), new Vector3(150, 168, 178), Math.Clamp((f + 1.2f) / 2.8f, 0, 1));
                    float a = k == 0 ? 0 : .86f;
                    if (k == 2)
                        c = ink ? new(150, 118, 84) : new(206, 216, 220);
                    if (k == 3)
                        c *= .86f;
                    int r = Math.Max(1, n / 420);
                    if (
                        k == 0
                        && (
                            K(r, 0) > 0
                            || K(-r, 0) > 0
                            || K(0, r) > 0
                            || K(0, -r) > 0
                            || K(r, r) > 0
                            || K(-r, -r) > 0
                            || K(r, -r) > 0
                            || K(-r, r) > 0
                        )
                    )
                        (c, a) = (ink ? new(70, 54, 44) : new(236, 241, 243), .96f);
                    int q = (y * n + x) * 4;
                    o[q] = (byte)c.X;
                    o[q + 1] = (byte)c.Y;
                    o[q + 2] = (byte)c.Z;
                    o[q + 3] = (byte)(a * 255);
                }
            }
        );
        return o;
    }
}
