using System.Globalization;
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>
/// Builds charms, cases and gifts from the texts in content/Items/charms.txt. A model is about 44 units high; x points right, y up, z
/// towards the camera. A ';' separates its parts. Each part is a colour and shapes joined by '+'. Round shapes of a part blend into each
/// other.
/// </summary>
public static class SmallModel
{
    private const float MetresPerUnit = 0.001f;
    private const int RingSides = 28;

    // An @ before the name marks a model that is only used as a part of others.
    private static readonly IReadOnlyDictionary<string, string> _texts = NamedLines
        .Read("Items/charms.txt")
        .ToDictionary(t => t.Key.TrimStart('@'), t => t.Value);

    /// <param name="colors">The colours for $1, $2 and so on.</param>
    /// <param name="cell">The size of the mesh's cells: 1 for close views, 1.8 on a weapon.</param>
    /// <param name="shade">False for pictures, which compute their own shading.</param>
    public static Solid Make(string name, string[] colors, float cell = 1, bool shade = true)
    {
        var solid = new Solid { EdgeTint = new(1.35f) };
        // The camera for the picture is at +x.
        solid.Push(Matrix4x4.CreateScale(MetresPerUnit) * Place.Of(Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX, default));
        Add(solid, name, colors, cell);
        solid.Pop();
        if (shade)
            Occlusion.Shade(solid, 0.012f, 32);
        return solid;
    }

    private static void Add(Solid solid, string name, string[] colors, float cell)
    {
        if (!_texts.TryGetValue(name, out var text))
            throw new ArgumentException($"There is no small model called {name}.");
        for (int i = 0; i < colors.Length; i++)
            text = text.Replace("$" + (i + 1), colors[i]);
        foreach (var part in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[0][0] == '=')
                AddOther(solid, words[0][1..], words[1..], cell);
            else
                AddPart(solid, words[0], string.Join(' ', words.Skip(1)).Split(" + "), cell);
        }
    }

    /// <summary>Adds another model. "eyes@0,7,0" moves it.</summary>
    private static void AddOther(Solid solid, string other, string[] colors, float cell)
    {
        var parts = other.Split('@');
        var at = parts.Length > 1 ? parts[1].Split(',').Select(Number).ToArray() : [0, 0, 0];
        solid.Push(Matrix4x4.CreateTranslation(at[0], at[1], at[2]));
        Add(solid, parts[0], colors, cell);
        solid.Pop();
    }

    private static void AddPart(Solid solid, string color, string[] shapes, float cell)
    {
        Paint(solid, color);
        var clay = new Clay { Paint = 0.35f };
        var isSoft = false;
        foreach (var text in shapes)
        {
            var shape = Shape.Read(text);
            foreach (var side in shape.IsMirrored ? (ReadOnlySpan<int>)[1, -1] : [1])
                if (shape.IsSoft)
                    Knead(clay, shape, side);
                else
                    Build(solid, shape, side);
            isSoft |= shape.IsSoft;
        }
        if (isSoft)
            clay.Into(solid, cell);
    }

    /// <summary>A colour, a colour with its polish such as "#E8C84A~.8", or the name of a metal.</summary>
    internal static void Paint(Solid solid, string color)
    {
        var parts = color.Split('~');
        if (Inks.IsMetal(parts[0]))
        {
            solid.Paint(Mat.Plain, "#FFFFFF", 1);
            var metal = Inks.Metal(parts[0], 0.483f);
            solid.Tint = metal * metal;
        }
        else
            solid.Paint(Mat.Plain, parts[0], parts.Length > 1 ? Number(parts[1]) : 0.35f);
    }

    private sealed record Shape(char Kind, bool Carves, bool IsMirrored, float[] Numbers, string[] Words)
    {
        /// <summary>Eggs, limbs and bricks blend into the shapes that they touch.</summary>
        public bool IsSoft => Kind is 'E' or 'L' or 'B';

        public static Shape Read(string text)
        {
            var words = text.Split(' ');
            var (kind, rest) = (words[0].TrimStart('!'), words[1..]);
            return new(
                kind[0],
                words[0][0] == '!',
                kind.EndsWith('*'),
                [.. rest.Where(IsNumber).Select(Number)],
                [.. rest.Where(w => !IsNumber(w))]
            );
        }

        public Vector3 Point(int i, int side) => new(Numbers[i] * side, Numbers[i + 1], Numbers[i + 2]);
    }

    private static void Knead(Clay clay, Shape shape, int side)
    {
        var n = shape.Numbers;
        switch (shape.Kind)
        {
            case 'E':
                clay.Egg(shape.Point(0, side), new(n[3], n[4], n[5]), 1.6f, shape.Carves);
                break;
            case 'L':
                clay.Limb(shape.Point(0, side), shape.Point(3, side), n[6], n[7], 1.6f);
                break;
            default:
                clay.Brick(shape.Point(0, side), new(n[3], n[4], n[5]), n[6], 1.2f, shape.Carves);
                break;
        }
    }

    private static void Build(Solid solid, Shape shape, int side)
    {
        var n = shape.Numbers;
        switch (shape.Kind)
        {
            case 'R':
                solid.Rod(shape.Point(0, side), shape.Point(3, side), n[6], n[7], 16);
                break;
            case 'H':
                solid.Box(shape.Point(0, side), new(n[3], n[4], n[5]), n.Length > 6 ? n[6] : 0);
                break;
            case 'K':
                BuildTurned(solid, shape, side);
                break;
            case 'T':
                BuildRing(solid, shape.Point(0, side), n[3], n[4], shape.Words.Contains("z"));
                break;
            case 'P':
                BuildPlate(solid, [.. Enumerable.Range(0, n.Length / 3).Select(i => shape.Point(i * 3, side))]);
                break;
            case 'S':
                BuildScales(solid, new(n[0], n[1], n[2]), n[3], n[4], n[5]);
                break;
            case 'F':
                Relief.Build(solid, shape.Words[0], shape.Words[1..], new(n[2], n[3], n[4]), n[0], n[1]);
                break;
            default:
                throw new FormatException($"\"{shape.Kind}\" is no shape of a small model");
        }
    }

    private static void BuildTurned(Solid solid, Shape shape, int side)
    {
        var n = shape.Numbers;
        var profile = Enumerable.Range(0, (n.Length - 3) / 2).Select(i => new Vector2(n[3 + i * 2], n[4 + i * 2])).ToArray();
        // The points of a lathe's profile must go upwards.
        if (profile[0].Y > profile[^1].Y)
            Array.Reverse(profile);
        solid.Push(Matrix4x4.CreateTranslation(shape.Point(0, side)));
        solid.Lathe(shape.Words.Length > 0 ? int.Parse(shape.Words[0].TrimStart('@')) : 26, true, profile);
        solid.Pop();
    }

    /// <param name="isUpright">The ring faces the camera instead of lying flat.</param>
    private static void BuildRing(Solid solid, Vector3 middle, float radius, float thick, bool isUpright)
    {
        var path = new Vector3[RingSides + 1];
        for (int i = 0; i < path.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RingSides);
            path[i] = middle + (isUpright ? new Vector3(cos, sin, 0) : new Vector3(cos, 0, sin)) * radius;
        }
        solid.Tube(path, _ => new(thick), 8, false);
    }

    private static void BuildPlate(Solid solid, Vector3[] corners)
    {
        var front = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
        solid.Poly(front.Z < 0 ? -front : front, corners);
    }

    /// <summary>Rows of scales around an egg, like those of a pine cone.</summary>
    private static void BuildScales(Solid solid, Vector3 middle, float wide, float high, float rows)
    {
        for (int row = 0; row < rows; row++)
        {
            var latitude = Maths.Lerp(70, -66, row / (rows - 1)) * Maths.DegToRad;
            var radius = MathF.Cos(latitude) * wide;
            var count = Math.Max(5, (int)(radius * 0.9f));
            for (int i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos((i + row % 2 * 0.5f) * MathF.Tau / count);
                solid.Ball(middle + new Vector3(cos * radius, MathF.Sin(latitude) * high, sin * radius), new(2.7f, 1.5f, 2.7f), 8, 4);
            }
        }
    }

    private static bool IsNumber(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out _);

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
