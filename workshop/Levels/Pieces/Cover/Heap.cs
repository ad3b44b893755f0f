using System.Runtime.InteropServices;
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A heap of salt, sand or snow.</summary>
public sealed class Heap : Piece
{
    private const int Sides = 18;

    /// <summary>The number of lumps that have rolled down.</summary>
    private const int Lumps = 5;

    public float Radius = 2;
    public float High = 1.7f;
    public TownPaint Paint = new("#DDD3C2");

    /// <summary>The outline from the foot, where it runs out on the ground, to the top. Both numbers are relative to radius and height.</summary>
    private static readonly Vector2[] _outline =
    [
        new(1.22f, 0),
        new(1.06f, .045f),
        new(.93f, .14f),
        new(.76f, .34f),
        new(.54f, .61f),
        new(.32f, .84f),
        new(.14f, .97f),
        new(.01f, 1),
    ];

    public override void Draw(Solid s, Level level)
    {
        var seed = (int)(s.Matrix.M41 * 10 + s.Matrix.M43);
        var from = s.Vertices.Count;
        var outline = Array.ConvertAll(_outline, p => p * new Vector2(Radius, High));
        // The foot is wet and darker.
        s.Paint(Mat.Plaster, Paint);
        s.Tint *= .72f;
        s.Lathe(Sides, false, outline[..2]);
        s.Paint(Mat.Plaster, Paint);
        s.Lathe(Sides, false, outline[1..]);
        Slide(CollectionsMarshal.AsSpan(s.Vertices)[from..], s.Matrix.Translation, seed);
        for (int i = 0; i < Lumps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * Noise.Rnd(i, seed));
            float size = .05f + .07f * Noise.Rnd(i, seed, 1),
                away = Radius * (1.08f + .16f * Noise.Rnd(i, seed, 2));
            s.Ball(new(cos * away, size * .4f, sin * away), new(size * 1.3f, size, size), 5, 3);
        }
    }

    /// <summary>Makes the heap uneven: it has slid down at some sides.</summary>
    private void Slide(Span<Vertex> vertices, Vector3 middle, int seed)
    {
        foreach (ref var v in vertices)
        {
            var way = v.Position - middle;
            var around = MathF.Atan2(way.Z, way.X);
            var wave = MathF.Sin(around * 3 + seed) * .6f + MathF.Sin(around * 5 + seed * 2) * .4f;
            var low = 1 - way.Y / High;
            var wide = 1 + .07f * wave * low;
            v.Position = middle + way * new Vector3(wide, 1, wide);
        }
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Radius * 1.7f, High * .45f, Radius * 1.7f), Substance.Ground, Round: true),
            new(Place.At(0, High * .45f, 0), new(Radius * .95f, High * .45f, Radius * .95f), Substance.Ground, Round: true),
        ];
}
