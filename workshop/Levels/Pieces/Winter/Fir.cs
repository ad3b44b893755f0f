/*
 * Draws the ring and the trunk, stacks tiers of branches from Clear upwards, and sets a star on
 * top. Tier and Star switch s.Glow on for bulbs and star and must set it back to 0, or whatever is
 * drawn next would glow too. Draw also adds two light points to the level, one on each side of the
 * ring. Shapes covers the ring and the lower trunk only, so the branches stop nothing.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A fir with snow in a ring of stones. Its branches begin above the heads of players, so it hides nobody.</summary>
public sealed class Fir : Piece
{
    private const float Clear = 2.3f;
    private const float Ring = 1.28f;
    private const int Boughs = 13;

    public float High = 13;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Stone, "#B9B4B0");
        s.Lathe(
            20,
            false,
            new(Ring, 0),
            new(Ring, .66f),
            new(Ring + .06f, .68f),
            new(Ring + .06f, .74f),
            new(Ring - .3f, .74f),
            new(.2f, .7f)
        );
        s.Paint(Mat.Wood, "#5F4433");
        s.Rod(new(0, .5f, 0), new(0, High - 1, 0), .3f, .08f, 9);
        // The default height gives (13 - 2.3) / 1.05, so 10 tiers. A fir lower than 3.35 m gets no
        // branches at all.
        int tiers = (int)((High - Clear) / 1.05f);
        for (int t = 0; t < tiers; t++)
        {
            float up = t / (float)tiers;
            // Tiers start about 1.07 m apart but are 2.3 to 1.2 m high, so each overlaps the next
            // and hides the trunk. Their width shrinks from a quarter of High towards half a
            // metre.
            Tier(s, Clear + (High - Clear) * up, float.Lerp(High * .25f, .5f, MathF.Pow(up, .85f)), float.Lerp(2.3f, 1.2f, up), t);
        }
        Star(s);
        level.Lanterns.Add(new Vector3(0, Clear, -Ring - 1).Point(s.Matrix));
        level.Lanterns.Add(new Vector3(0, Clear, Ring + 1).Point(s.Matrix));
    }

    /// <summary>One level of branches: white on top, dark green at the tips and below.</summary>
    private static void Tier(Solid s, float foot, float wide, float high, int t)
    {
        for (int i = 0; i < Boughs; i++)
        {
            // Each tier is turned by half a bough against the one below, so its tips hang over the
            // gaps. Noise varies the reach between .86 and 1.06 of the width.
            float a = (i + t * .5f) * MathF.Tau / Boughs,
                half = MathF.PI / Boughs,
                reach = wide * (.86f + .2f * Noise.Rnd(i, t, 5));
            Vector3 P(float turn, float r, float y) => new(MathF.Cos(turn) * r, y, MathF.Sin(turn) * r);
            var top = new Vector3(0, foot + high, 0);
            Vector3 left = P(a - half, reach * .62f, foot + high * .34f),
                right = P(a + half, reach * .62f, foot + high * .34f),
                tip = P(a, reach, foot);
            var outward = P(a, 1, .9f);
            s.Paint(Mat.Plaster, "#E6EDF6");
            s.Poly(outward, top, left, right);
            s.Paint(Mat.Plain, i % 3 == 0 ? "#3F7358" : "#2E5C47");
            s.Poly(outward, left, tip, right);
            s.Paint(Mat.Plain, "#1F4636");
            // The same triangle is drawn again facing down, for players who look up from below.
            s.Poly(-Vector3.UnitY, left, tip, right);
            s.Poly(-Vector3.UnitY, left, right, new(0, foot + high * .45f, 0));
            // Bulbs hang on the even boughs of even tiers and the odd boughs of odd ones: 7, then
            // 6.
            if (i % 2 != t % 2)
                continue;
            s.Paint(Mat.Plain, i % 4 < 2 ? "#FFD07A" : "#FF9E57");
            s.Glow = 1;
            s.Ball(tip + new Vector3(0, -.02f, 0), new(.1f), 6, 4);
            s.Glow = 0;
        }
    }

    private void Star(Solid s)
    {
        s.Paint(Mat.Plain, "#FFE08A");
        s.Glow = 1;
        // Ten triangles per side run between radii of .75 and .3 by turns, which makes five
        // points. Their common corner lies .16 m out, so the star is thick in the middle.
        for (int i = 0; i < 10; i++)
        {
            float a = i * MathF.Tau / 10,
                b = a + MathF.Tau / 10;
            Vector3 P(float t, float r) => new(MathF.Sin(t) * r, High + .5f + MathF.Cos(t) * r, 0);
            foreach (int side in new[] { -1, 1 })
            {
                var n = new Vector3(0, 0, side);
                s.Facet(n, [new(0, High + .5f, side * .16f), P(a, i % 2 == 0 ? .75f : .3f), P(b, i % 2 == 0 ? .3f : .75f)], [n, n, n]);
            }
        }
        s.Glow = 0;
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Ring * 2 + .1f, .74f, Ring * 2 + .1f), Substance.Concrete, Round: true),
            new(Matrix4x4.Identity, new(.6f, High * .6f, .6f), Substance.Wood, Round: true),
        ];
}
