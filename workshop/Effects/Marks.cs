namespace Korvanth.Workshop.Effects;

/// <summary>
/// Draws bullet holes, cuts and scorch marks into one texture. A hole is dark, and its uneven rim shows the material under the surface.
/// </summary>
internal static class Marks
{
    private const int Cell = 128,
        Across = 4;

    /// <param name="Deep">The colour of the hole.</param>
    /// <param name="Rim">The colour of the material around the hole.</param>
    /// <param name="Hole">The radius of the hole as a share of the cell.</param>
    /// <param name="Ragged">How uneven the rim is.</param>
    private sealed record Kind(string Deep, string Rim, float Hole, float Wide, float Ragged);

    private static readonly Kind _plaster = new("#3A2F28", "#F4E9D6", 0.14f, 0.42f, 0.45f);
    private static readonly Kind _stone = new("#4A4039", "#D9CDBB", 0.12f, 0.34f, 0.55f);
    private static readonly Kind _wood = new("#2B1C12", "#D3A066", 0.13f, 0.27f, 0.60f);
    private static readonly Kind _metal = new("#15181B", "#C9D2D6", 0.15f, 0.24f, 0.12f);
    private static readonly Kind _glass = new("#DDEBEE", "#EFF8FA", 0.08f, 0.46f, 0.90f);
    private static readonly Kind _earth = new("#4B3A2A", "#7A6248", 0.16f, 0.38f, 0.50f);
    private static readonly Kind _scorch = new("#120E0C", "#2A2320", 0.22f, 0.48f, 0.35f);
    private static readonly Kind _blood = new("#4A0C10", "#8E1B20", 0.22f, 0.46f, 0.80f);
    private static readonly Kind _cut = new("#2A2420", "#E9DDC8", 0.05f, 0.46f, 0.20f);

    public static readonly (string Name, int Seed)[] All =
    [
        .. new[] { "Plaster", "Stone", "Wood", "Metal", "Glass", "Earth", "Scorch", "Cut", "Blood" }.SelectMany(n =>
            new[] { (n + 1, n.Length * 3), (n + 2, n.Length * 3 + 1) }
        ),
    ];

    private static readonly int _width = Cell * Across,
        _height = Cell * ((All.Length + Across - 1) / Across);

    private static readonly Shared<int, Texture> _sheet = new(_ =>
        new(_width, _height, KeptPixels.Get("Marks", _width * _height * 4, Draw)) { Name = "Marks", Repeats = false }
    );

    public static Texture Sheet => _sheet[0];

    public static Sprite Get(string name)
    {
        var number = Array.FindIndex(All, m => m.Name == name);
        return new(Sheet, new(number % Across * Cell, number / Across * Cell, Cell, Cell));
    }

    private static byte[] Draw()
    {
        var pixels = new byte[_width * _height * 4];
        for (int y = 0; y < _height; y++)
        for (int x = 0; x < _width; x++)
        {
            var cell = y / Cell * Across + x / Cell;
            if (cell >= All.Length)
                continue;
            var (name, seed) = All[cell];
            var color = At(KindOf(name), name, (x % Cell + 0.5f) / Cell * 2 - 1, (y % Cell + 0.5f) / Cell * 2 - 1, seed);
            var at = (y * _width + x) * 4;
            (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = (Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));
        }
        return pixels;

        static byte Byte(float v) => (byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
    }

    private static Kind KindOf(string name) =>
        name[..^1] switch
        {
            "Plaster" => _plaster,
            "Stone" => _stone,
            "Wood" => _wood,
            "Metal" => _metal,
            "Glass" => _glass,
            "Earth" => _earth,
            "Scorch" => _scorch,
            "Blood" => _blood,
            _ => _cut,
        };

    private static Color At(Kind kind, string name, float x, float y, int seed)
    {
        // Wood splits along its grain. A blade leaves a line.
        if (name.StartsWith("Wood"))
            y *= 0.55f;
        else if (name.StartsWith("Cut"))
            x = (x + y * 0.15f) * 7;
        float far = MathF.Sqrt(x * x + y * y),
            turn = MathF.Atan2(y, x) / MathF.Tau + 0.5f,
            grain = Noise.Fbm(x * 0.5f + 0.5f, y * 0.5f + 0.5f, 8, 3, seed),
            tooth = Noise.Value(turn * 11, seed, 11, seed),
            edge = kind.Wide * 2 * (1 - kind.Ragged * tooth) * (0.85f + 0.3f * grain),
            hole = kind.Hole * 2 * (0.9f + 0.25f * grain);
        var inside = 1 - Maths.Smooth(hole * 0.75f, hole * 1.15f, far);
        var around = 1 - Maths.Smooth(edge * 0.7f, edge, far);
        // Soot fades towards the edge and has no hole.
        if (name.StartsWith("Scorch"))
            return Color.Parse(kind.Deep).WithAlpha(MathF.Pow(MathF.Max(0, 1 - far / edge), 0.7f) * (0.4f + 0.6f * grain));
        var color = Color.Lerp(Color.Parse(kind.Rim), Color.Parse(kind.Deep), inside);
        // The light comes from the upper left, so it falls on the lower right side of the hole.
        var slope = Math.Clamp((x - y) * 0.35f * around * (1 - inside), -0.25f, 0.25f);
        return new(color.R * (1 - slope), color.G * (1 - slope), color.B * (1 - slope), MathF.Max(inside, around * 0.92f));
    }
}
