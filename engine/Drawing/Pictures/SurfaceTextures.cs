/*
 * Computes the pixels of each material from noise and fills textures with them. Of and Clouds look
 * up a Shared store, whose function asks KeptPixels for the bytes. If they are not on disk, Pixels
 * picks the recipe of the material and Make runs it. A recipe turns a position in the tile, from 0
 * to 1, into a linear colour and a height; Make shades the colour by the heights and converts it
 * to bytes.
 */
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Drawing;

/// <summary>
/// Creates the textures of all materials. Each has a colour near white, which is tinted, and a height map. Lighting is applied to the
/// height map in advance, which replaces normal maps.
/// </summary>
internal static class SurfaceTextures
{
    private static readonly Shared<Mat, Texture> _made = new(mat =>
    {
        // Together with the tile sizes in Metres, plaster, stone and water all get 256 pixels per
        // metre: 1024 / 4, 512 / 2 and 256 / 1.
        var size = mat switch
        {
            Mat.Plaster or Mat.Paving => 1024,
            Mat.Plain or Mat.Sign or Mat.Leaf or Mat.Far => 64,
            Mat.Water => 256,
            _ => 512,
        };
        var texture = new Texture(size, size) { Name = mat.ToString(), Anisotropy = 8 };
        texture.Fill(Read(), Read);
        return texture;

        byte[] Read() => KeptPixels.Get(mat.ToString(), size * size * 4, () => Pixels(mat, size));
    });

    /// <summary>
    /// The power cancels the gamma at the end of Make, so noise of .5 is stored as 128. The name
    /// shares its store with the materials, so no Mat may be called Clouds.
    /// </summary>
    private static readonly Shared<int, Texture> _clouds = new(size =>
        new(
            size,
            size,
            KeptPixels.Get(
                "Clouds",
                size * size * 4,
                () => Make(size, 0, (u, v) => (new Vector3(MathF.Pow(Noise.Fbm(u, v, 5, 6, 77, .55f), 2.2f)), 0))
            )
        )
    );

    [PerProcess]
    public static readonly Texture White = new(1, 1, [255, 255, 255, 255]) { HasMipmaps = false };

    /// <summary>A transparent skin.</summary>
    [PerProcess]
    public static readonly Texture Bare = new(1, 1, [255, 255, 255, 0]) { HasMipmaps = false };

    public static Texture Of(Mat mat) => _made[mat];

    public static void MakeAll()
    {
        _ = Clouds;
        foreach (var mat in Enum.GetValues<Mat>())
            Of(mat);
    }

    /// <summary>A tileable noise texture for the sky.</summary>
    public static Texture Clouds => _clouds[512];

    /// <summary>The size of one tile in the scene.</summary>
    public static float Metres(Mat mat) =>
        mat switch
        {
            Mat.Plaster or Mat.Paving => 4,
            Mat.Stone or Mat.Wood or Mat.Metal or Mat.Roof or Mat.Cloth => 2,
            _ => 1,
        };

    /// <summary>
    /// Runs f for the whole tile first, as shading a pixel needs heights up to three pixels away,
    /// also from other rows. Rows are handed to Workers.For and write only their own part of the
    /// arrays, so f must not change shared state. A relief of 0 leaves the colour as it is.
    /// </summary>
    private static byte[] Make(int n, float relief, Func<float, float, (Vector3 c, float h)> f)
    {
        var c = new Vector3[n * n];
        var h = new float[n * n];
        Workers.For(
            0,
            n,
            y =>
            {
                for (int x = 0; x < n; x++)
                    (c[y * n + x], h[y * n + x]) = f((x + .5f) / n, (y + .5f) / n);
            }
        );
        var r = new byte[n * n * 4];
        Workers.For(
            0,
            n,
            y =>
            {
                for (int x = 0; x < n; x++)
                {
                    // Wraps around, so that the shading continues over the edge of the tile: with
                    // n = 64, x = 0 and i = -3 it reads column 61. Adding n once is enough for
                    // such small offsets.
                    float H(int i, int j) => h[((y + j + n) % n) * n + (x + i + n) % n];
                    // Positive where the height grows with x and y together. That brightens the
                    // pixel, as if light came from the corner at 0, 0.
                    float slope = H(1, 1) - H(-1, -1) + (H(2, 2) - H(-2, -2)) * .5f;
                    // The height compared with the average of eight points around it, negative in
                    // joints and cracks. The clamp below lets hollows darken more than bumps
                    // brighten.
                    float hollow = H(0, 0) - (H(3, 0) + H(-3, 0) + H(0, 3) + H(0, -3) + H(2, 2) + H(-2, -2) + H(2, -2) + H(-2, 2)) / 8;
                    // For relief .5, slope .1 and hollow -.2 the factor is 1 + .5 * (.13 - .22) =
                    // .955.
                    float l = 1 + relief * (slope * 1.3f + Math.Clamp(hollow, -1, .4f) * 1.1f);
                    var v = Vector3.Clamp(c[y * n + x] * l, Vector3.Zero, Vector3.One);
                    int o = (y * n + x) * 4;
                    r[o] = B(v.X);
                    r[o + 1] = B(v.Y);
                    r[o + 2] = B(v.Z);
                    r[o + 3] = 255;
                }
            }
        );
        return r;
        static byte B(float v) => (byte)(MathF.Pow(v, 1 / 2.2f) * 255 + .5f);
    }

    /// <summary>The slope of small waves in both directions, and their height. Stored as numbers, not as a colour.</summary>
    private static Vector3 Ripple(float u, float v)
    {
        // One pixel of the water texture, so it has to follow the size of 256 chosen above.
        const float step = 1 / 256f;
        float here = Height(u, v);
        // A level surface is stored as .5 in both directions. A height difference of .02 to the
        // next pixel gives .02 * 9 + .5 = .68.
        var ripple = new Vector3((Height(u + step, v) - here) * 9 + .5f, (Height(u, v + step) - here) * 9 + .5f, here);
        ripple = Vector3.Clamp(ripple, Vector3.Zero, Vector3.One);
        // Cancels the gamma of Make, so that the bytes hold these numbers directly.
        return new(MathF.Pow(ripple.X, 2.2f), MathF.Pow(ripple.Y, 2.2f), MathF.Pow(ripple.Z, 2.2f));

        // Sharp crests and flat troughs.
        static float Height(float u, float v) =>
            .65f * (1 - MathF.Abs(2 * Noise.Fbm(u, v, 5, 2, 51) - 1)) + .35f * (1 - MathF.Abs(2 * Noise.Fbm(u, v, 11, 2, 52) - 1));
    }

    private static byte[] Pixels(Mat m, int n) =>
        m switch
        {
            // Lime plaster with large stains, fine grain, cracks, and places where the plaster is missing.
            Mat.Plaster => Make(
                n,
                .55f,
                (u, v) =>
                {
                    float cloud = Noise.Fbm(u, v, 4, 5, 1),
                        grain = Noise.Fbm(u, v, 64, 2, 2),
                        trowel = Noise.Fbm(u, v * .999f, 9, 3, 4);
                    float w = Noise.Fbm(u, v, 6, 3, 8) * .35f;
                    var (a, b, _) = Noise.Cells(u * 6 + w * 3, v * 6 + w * 2, 6, 5);
                    // Cracks lie where a and b are almost equal, and the second noise limits them
                    // to some areas. They darken the colour and also lower the height, so Make
                    // shades them too.
                    float crack = (1 - Maths.Smooth(0, .02f, b - a)) * Maths.Smooth(.58f, .7f, Noise.Fbm(u, v, 4, 2, 11));
                    float l = .80f + .17f * cloud + .05f * (grain - .5f) + .07f * (trowel - .5f) - crack * .2f;
                    float stain = Maths.Smooth(.52f, .75f, Noise.Fbm(u, v, 3, 4, 33));
                    return (
                        new Vector3(l) * Vector3.Lerp(Vector3.One, new Vector3(.90f, .86f, .80f), stain),
                        trowel * .5f + grain * .16f - crack * .4f
                    );
                }
            ),
            // Rows of stone slabs with different widths, dusty joints and worn corners.
            Mat.Paving => Make(
                n,
                .5f,
                (u, v) =>
                {
                    const int rows = 6;
                    float wob = (Noise.Fbm(u, v, 16, 2, 3) - .5f) * .005f;
                    float y = (v + wob) * rows;
                    // wob can push y below 0, where % alone would give a negative row. A floor of
                    // -1 becomes (-1 + 6) % 6 = 5, the last row, so the pattern continues across
                    // the edge.
                    int r = ((int)MathF.Floor(y) % rows + rows) % rows;
                    float fy = y - MathF.Floor(y);
                    int cols = 4 + (int)(Noise.Hash(r, 5) % 2);
                    float x = (u + wob) * cols + Noise.Rnd(r, 1);
                    int q = (int)MathF.Floor(x);
                    float fx = x - q;
                    // A slab cut by the edge of the tile needs the same number on both sides,
                    // since its tone is derived from it. With 4 columns, 4 becomes 0 again.
                    int cI = ((q % cols) + cols) % cols;
                    // Dividing by the counts gives fractions of the tile, and 4 is its size in
                    // Metres. With 5 columns, fx = .1 is .1 / 5 * 4 = .08 metres.
                    float edge = MathF.Min(MathF.Min(fx, 1 - fx) / cols, MathF.Min(fy, 1 - fy) / rows) * 4; // metres to the joint
                    float grain = Noise.Fbm(u, v, 40, 3, 6),
                        cloud = Noise.Fbm(u, v, 5, 4, 9),
                        round = Maths.Smooth(.006f, .03f, edge + (grain - .5f) * .012f);
                    float tone = .70f + .20f * Noise.Rnd(cI, r, 9) + .12f * (cloud - .5f) + .10f * (grain - .5f);
                    var warm = Vector3.Lerp(new Vector3(1, .965f, .92f), new Vector3(.95f, .965f, 1f), Noise.Rnd(cI, r, 4));
                    float pit = Maths.Smooth(.70f, .78f, Noise.Fbm(u, v, 48, 2, 31));
                    var c = Vector3.Lerp(new Vector3(.60f, .52f, .44f) * (.85f + .3f * grain), warm * tone * (1 - pit * .12f), round);
                    return (c, round * (.8f + .25f * Noise.Rnd(cI, r, 8)) + grain * .10f - pit * .12f);
                }
            ),
            // Square stone blocks.
            Mat.Stone => Make(
                n,
                .6f,
                (u, v) =>
                {
                    const int rows = 5;
                    float wob = (Noise.Fbm(u, v, 8, 3, 3) - .5f) * .02f;
                    float y = (v + wob) * rows;
                    int r = ((int)MathF.Floor(y) % rows + rows) % rows;
                    float fy = y - MathF.Floor(y);
                    float x = (u + wob) * 3 + (r % 2) * .5f + Noise.Rnd(r, 3) * .2f;
                    int q = (int)MathF.Floor(x);
                    float fx = x - q;
                    int ci = ((q % 3) + 3) % 3;
                    // The factor 2 is the tile size of stone in Metres.
                    float edge = MathF.Min(MathF.Min(fx, 1 - fx) / 3, MathF.Min(fy, 1 - fy) / rows) * 2,
                        grain = Noise.Fbm(u, v, 24, 4, 6),
                        round = Maths.Smooth(.004f, .03f, edge + (grain - .5f) * .015f);
                    float l = .74f + .18f * Noise.Rnd(ci, r, 2) + .16f * (grain - .5f);
                    return (
                        Vector3.Lerp(new Vector3(.62f, .54f, .46f), new Vector3(l, l * .985f, l * .965f), round),
                        round * .9f + grain * .35f
                    );
                }
            ),
            Mat.Wood => Make(
                n,
                .6f,
                (u, v) =>
                {
                    const int b = 8;
                    float x = u * b;
                    int i = (int)x % b;
                    float fx = x - MathF.Floor(x),
                        edge = MathF.Min(fx, 1 - fx);
                    // The board number shifts the noise, so that each board gets its own grain.
                    // The small factor of v stretches the grain along the board.
                    float warp = Noise.Fbm(u, v, 3, 3, 5) * .25f,
                        g = Noise.Fbm(u * 1 + warp * .1f + i * .37f, v * .12f + i * .71f, 64, 3, 7),
                        rings = .5f + .5f * MathF.Sin((fx * 5 + warp * 22 + i * 2.1f + MathF.Sin(v * MathF.Tau + i) * .9f) * 2.6f);
                    float gap = Maths.Smooth(.015f, .06f, edge),
                        l = .70f + .14f * Noise.Rnd(i, 2) + .18f * (g - .5f) + .07f * (rings - .5f);
                    return (new Vector3(l, l * .97f, l * .93f) * Maths.Lerp(.35f, 1, gap), gap * .9f + g * .18f);
                }
            ),
            // Painted metal with chips and long scratches.
            Mat.Metal => Make(
                n,
                .35f,
                (u, v) =>
                {
                    float cloud = Noise.Fbm(u, v, 4, 4, 3),
                        chip = Maths.Smooth(.735f, .75f, Noise.Fbm(u, v, 14, 4, 9, .55f)),
                        scratch = Maths.Smooth(.80f, .86f, Noise.Fbm(u * 1f, v * .15f + u * .4f, 60, 2, 4));
                    float l = .88f + .10f * (cloud - .5f) + .05f * scratch;
                    // Chips also lower the height, so Make shades their edges. Scratches only
                    // change the colour.
                    return (Vector3.Lerp(new Vector3(l), new Vector3(.46f, .38f, .33f), chip * .75f), -chip * .5f + cloud * .1f);
                }
            ),
            Mat.Roof => Make(
                n,
                .8f,
                (u, v) =>
                {
                    // Every second row is moved by half a roof tile. The number of rows has to be
                    // even, or two rows with the same offset would meet at the edge of the
                    // texture.
                    const int n1 = 8,
                        r1 = 6;
                    float y = v * r1,
                        fy = y - MathF.Floor(y);
                    int r = (int)y % r1;
                    float x = u * n1 + (r % 2) * .5f,
                        fx = x - MathF.Floor(x);
                    // Moved rows are cut in the middle of a roof tile. At the right edge x = 8.2
                    // gives 0, the number of the half at the left edge, so both halves get the
                    // same tone.
                    int c = (int)x % n1;
                    float arch = MathF.Sin(fx * MathF.PI),
                        lip = Maths.Smooth(0, .08f, fy);
                    float l = (.66f + .26f * Noise.Rnd(c, r, 3)) * Maths.Lerp(.55f, 1, MathF.Pow(arch, .5f)) * Maths.Lerp(.55f, 1, lip);
                    return (new Vector3(l), arch * .8f + lip * .5f);
                }
            ),
            Mat.Cloth => Make(
                n,
                .35f,
                (u, v) =>
                {
                    // 128 waves fit exactly into the tile. With 512 pixels each wave is 4 pixels
                    // long and both sines are sampled at about .71 or -.71, so weave is .5 or -.5.
                    float weave = MathF.Sin(u * MathF.Tau * 128) * MathF.Sin(v * MathF.Tau * 128),
                        fold = Noise.Fbm(u, v, 5, 3, 3);
                    return (new Vector3(.86f + .05f * weave + .12f * (fold - .5f)), fold * .6f + weave * .05f);
                }
            ),
            Mat.Leaf => Make(n, .2f, (u, v) => (new Vector3(.9f), 0)),
            Mat.Far => Make(n, 0, (u, v) => (Vector3.One, 0)),
            Mat.Water => Make(n, 0, (u, v) => (Ripple(u, v), 0)),
            _ => Make(
                n,
                .25f,
                (u, v) =>
                {
                    // Also used for materials without a case of their own.
                    float g = Noise.Fbm(u, v, 8, 4, 2);
                    return (new Vector3(.90f + .12f * (g - .5f)), g * .3f);
                }
            ),
        };
}
