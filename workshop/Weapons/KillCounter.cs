namespace Korvanth.Workshop.Weapons;

/// <summary>
/// The parts of the kill counter on the left side of a weapon: a small black case, six places for digits, and the texture with all ten
/// digits side by side. In the mesh, the first place shows a 0 and the second a 1. The game computes the other digits from them.
/// </summary>
public sealed class KillCounter : ComputedAssets
{
    private const int Places = 6;
    private const int Glyphs = 10;
    private const int PixelsPerMetre = 8000;

    // All sizes are in metres.
    private const float PlaceWidth = 0.0082f;
    private const float PlaceHeight = 0.0138f;
    private const float Face = -0.0047f;
    private const float Stroke = 0.0011f;

    /// <summary>The seven strokes of a digit: the position of their middle, and whether they are vertical.</summary>
    private static readonly (float Across, float Up, bool Stands)[] _strokes =
    [
        (0, 0.005f, false),
        (-0.0021f, 0.0025f, true),
        (0.0021f, 0.0025f, true),
        (0, 0, false),
        (-0.0021f, -0.0025f, true),
        (0.0021f, -0.0025f, true),
        (0, -0.005f, false),
    ];

    /// <summary>For each digit, which of the strokes are visible.</summary>
    private static readonly string[] _digits =
    [
        "1110111",
        "0010010",
        "1011101",
        "1011011",
        "0111010",
        "1101011",
        "1101111",
        "1010010",
        "1111111",
        "1111011",
    ];

    private static readonly Color _lit = Color.Parse("#FF9A3C");
    private static readonly Color _dark = Color.Parse("#14181B");

    public KillCounter()
    {
        Add("Inventory/Counter/Case", Case);
        Add("Inventory/Counter/Digits", Digits);
        Add("Inventory/Counter/Glyphs", () => new Material(Shader.Unlit) { MainTexture = GlyphSheet() });
        AddLooks("Inventory/Counter/Plastic", _ => { });
    }

    private static Mesh Case()
    {
        var shape = new Solid();
        shape.Paint(Mat.Plain, "#1B2024", 0.4f);
        shape.Box(-0.002f, 0, 0, 0.005f, 0.017f, 0.056f, 0.0015f, "R");
        return new Mesh(shape, byMaterial: false);
    }

    private static Mesh Digits()
    {
        var (corners, uvs, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var place = 0; place < Places; place++)
        {
            var (first, middle, glyph) = (corners.Count, PlaceWidth * ((Places - 1) / 2f - place), place == 1 ? 1 : 0);
            // Clockwise from the upper left, as seen from the left side of the weapon.
            foreach (var (right, up) in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 1), (1, 0), (0, 0)])
            {
                corners.Add(new(Face, (up - 0.5f) * PlaceHeight, middle + (0.5f - right) * PlaceWidth));
                uvs.Add(new((glyph + right) / (float)Glyphs, up));
            }
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new()
        {
            Vertices = [.. corners],
            Normals = [.. corners.Select(_ => -Vector3.UnitX)],
            Uvs = [.. uvs],
            Triangles = [.. triangles],
        };
    }

    private static Texture GlyphSheet()
    {
        int cell = (int)(PlaceWidth * PixelsPerMetre),
            height = (int)(PlaceHeight * PixelsPerMetre);
        return new Texture(cell * Glyphs, height, made => made.Fill(PaintGlyphs(cell, height))) { HasMipmaps = true }.WantForWindow();
    }

    private static byte[] PaintGlyphs(int cell, int height)
    {
        var pixels = new byte[cell * Glyphs * height * 4];
        for (var y = 0; y < height; y++)
        for (var x = 0; x < cell * Glyphs; x++)
        {
            var across = ((x % cell + 0.5f) / cell - 0.5f) * PlaceWidth;
            var up = ((y + 0.5f) / height - 0.5f) * PlaceHeight;
            var color = IsLit(_digits[x / cell], across, up) ? _lit : _dark;
            var pixel = pixels.AsSpan((y * cell * Glyphs + x) * 4, 4);
            (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), 255);
        }
        return pixels;
    }

    private static bool IsLit(string strokes, float across, float up)
    {
        for (var i = 0; i < _strokes.Length; i++)
        {
            var (x, y, stands) = _strokes[i];
            var (width, height) = stands ? (Stroke, 0.0045f) : (0.0036f, Stroke);
            if (strokes[i] == '1' && MathF.Abs(across - x) < width / 2 && MathF.Abs(up - y) < height / 2)
                return true;
        }
        return false;
    }
}
