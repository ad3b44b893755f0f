/*
 * Makes small white textures in which only alpha carries the shape, so that the colour can come
 * from elsewhere. Get looks a name up in _made, Make fills the pixels, and Strength gives the
 * alpha at a point of the square. Cloud bypasses this and comes from CloudPicture.
 */
namespace Korvanth.Engine.Drawing;

/// <summary>The textures of particles, created on first use.</summary>
public static class ParticleShapes
{
    private const int Size = 64;

    private static readonly Shared<string, Texture> _made = new(Make);

    public static readonly string[] Names = ["Glow", "Star", "Smoke", "Cloud", "Spark", "Ring", "Chip"];

    public static Texture Glow => Get("Glow");

    public static Texture Get(string name) => _made[name];

    private static Texture Make(string name)
    {
        if (name == "Cloud")
            return CloudPicture.Draw();
        var pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            // Takes the centres of the pixels, so both axes run from -0.984 to 0.984, symmetric
            // about the middle.
            float x = (i % Size + 0.5f) / Size * 2 - 1,
                y = (i / Size + 0.5f) / Size * 2 - 1;
            pixels[i * 4] = pixels[i * 4 + 1] = pixels[i * 4 + 2] = 255;
            // The clamp is needed before the cast, because Strength can exceed 1: the star has 1.3
            // in its centre.
            pixels[i * 4 + 3] = (byte)(Math.Clamp(Strength(name, x, y), 0, 1) * 255);
        }
        return new(Size, Size, pixels) { Name = name, Repeats = false };
    }

    private static float Strength(string name, float x, float y)
    {
        float r = MathF.Sqrt(x * x + y * y),
            turn = MathF.Atan2(y, x),
            inside = MathF.Max(0, 1 - r);
        switch (name)
        {
            case "Star":
                // The cosines peak five and seven times per turn. Whole numbers leave no seam
                // where Atan2 jumps from pi to -pi.
                var spikes =
                    0.30f
                    + 0.52f * MathF.Pow(MathF.Abs(MathF.Cos(turn * 2.5f + 0.4f)), 5)
                    + 0.22f * MathF.Pow(MathF.Abs(MathF.Cos(turn * 3.5f + 1.9f)), 9);
                return MathF.Pow(MathF.Max(0, 1 - r / spikes), 1.1f) * 1.3f;
            case "Smoke":
                var lumps = Geometry.Noise.Fbm(x * 0.5f + 0.5f, y * 0.5f + 0.5f, 3, 4, 5);
                return MathF.Pow(inside, 0.8f) * Maths.Smooth(0.2f, 0.75f, lumps + inside * 0.35f);
            case "Spark":
                return MathF.Pow(MathF.Max(0, 1 - MathF.Abs(x)), 3) * MathF.Pow(MathF.Max(0, 1 - MathF.Abs(y)), 0.6f);
            case "Chip":
                // A triangular splinter.
                return Maths.Smooth(0.02f, 0.10f, MathF.Min(y + 0.62f, MathF.Min(0.75f - y - 1.5f * x, 0.75f - y + 1.9f * x) * 0.55f));
            case "Ring":
                // Strongest at radius 0.8 and gone a sixth away from it, so the ring ends at 0.97,
                // inside the texture.
                return MathF.Pow(MathF.Max(0, 1 - MathF.Abs(r - 0.8f) * 6), 2);
            // Glow ends up here, and so does a name that has no case.
            default:
                return MathF.Pow(inside, 2.2f);
        }
    }
}
