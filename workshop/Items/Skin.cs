using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>
/// A weapon's paint: a function of the place on the weapon. x runs from butt to muzzle, y down from the top edge, in
/// units of about a hand's width on any weapon; t is x as 0..1. Gives colour (sRGB 0..1) and, in W, how shiny it is.
/// </summary>
public sealed class Skin
{
    public readonly float Metal;
    public readonly float Gloss;
    public readonly float Wear;
    public readonly Vector3 Accent;
    private readonly Art _art;
    private readonly Vector3[] _c;
    private readonly int _seed;
    private readonly float _scale;
    private readonly float _turnSin;
    private readonly float _turnCos;
    private readonly Pattern _pattern;
    private readonly Func<float, float, float, Vector4> _paint;
    private readonly List<(Bitmap Picture, Vector2 At, float Size, float Sin, float Cos)> _marks = [];
    private readonly (Bitmap Picture, float Size)? _scatter;

    /// <summary>spots: free places for figures on this weapon, the largest first.</summary>
    public Skin(Art art, IReadOnlyList<(Vector2 At, float Radius)> spots)
    {
        _art = art;
        _c = art.Colors.Length > 0 ? art.Colors : [new(.5f)];
        _seed = (int)art.Number("seed", 1);
        _scale = art.Number("scale", 1);
        Metal = art.Number("metal", 0);
        Gloss = art.Number("gloss", .45f);
        Wear = art.Number("wear", 0);
        (_turnSin, _turnCos) = MathF.SinCos(art.Number("turn", 0) * Maths.DegToRad);
        Accent = AccentOf(art);
        _pattern = new(art, _c, _seed);
        _paint = _pattern.Paint;
        // fig=name@2*1.2:15/#colour/#colour  a figure in the weapon's second largest free place, larger than usual, turned
        foreach (string f in art.All("fig"))
        {
            var (name, place, size, turn, colors) = Place(f, 1, _c);
            if (place > spots.Count)
                continue;
            var (at, radius) = spots[place - 1];
            (float s, float k) = MathF.SinCos(turn * Maths.DegToRad);
            _marks.Add(
                (
                    new FigurePainter
                    {
                        Finish = art.Text("finish"),
                        Rim = art.Number("rim", 0),
                        Room = 52,
                    }.Paint(Figure.Get(name), colors, 192),
                    at,
                    size * radius * 2.25f,
                    s,
                    k
                )
            );
        }
        // many=name*size/#colour: the figure strewn over everything
        if (art.Text("many") is { Length: > 0 } m)
        {
            var (name, _, size, _, colors) = Place(m, .6f, _c);
            _scatter = (
                new FigurePainter
                {
                    Finish = art.Text("finish"),
                    Rim = 0,
                    Room = 52,
                    Ink = 2.6f,
                }.Paint(Figure.Get(name), colors, 96),
                size
            );
        }
    }

    /// <summary>For fittings: what the recipe says, or its most vivid colour.</summary>
    public static Vector3 AccentOf(Art art)
    {
        if (art.Text("accent") is { Length: > 0 } given)
            return Inks.Rgb(given);
        return art.Colors.Length > 0 ? art.Colors.MaxBy(Vivid) : new(.5f);

        static float Vivid(Vector3 v) => MathF.Max(v.X, MathF.Max(v.Y, v.Z)) - MathF.Min(v.X, MathF.Min(v.Y, v.Z)) + v.Y * .2f;
    }

    private static (string Name, int Spot, float Size, float Turn, Vector3[] Colors) Place(string text, float size, Vector3[] colors)
    {
        var parts = text.Split('/');
        string p = parts[0];
        float Take(char mark, float otherwise)
        {
            int i = p.IndexOf(mark);
            if (i < 0)
                return otherwise;
            float v = Art.N(p[(i + 1)..]);
            p = p[..i];
            return v;
        }
        float turn = Take(':', 0);
        size = Take('*', size);
        int spot = (int)Take('@', 1);
        return (p, spot, size, turn, parts.Length > 1 ? [.. parts.Skip(1).Select(Inks.Rgb)] : colors);
    }

    /// <summary>x and y in pattern units from the upper rear corner of the painted part, which is length units long.</summary>
    public Vector4 At(float x, float y, float length)
    {
        float t = Math.Clamp(x / length, 0, 1),
            u = (x * _turnCos + y * _turnSin) / _scale,
            v = (y * _turnCos - x * _turnSin) / _scale;
        var p = _paint(u, v, t);
        if (_scatter is { } s)
        {
            float k = s.Size;
            int i = (int)MathF.Floor(x / k),
                j = (int)MathF.Floor(y / k);
            for (int b = -1; b <= 1; b++)
            for (int a = -1; a <= 1; a++)
            {
                int ci = i + a,
                    cj = j + b;
                float odd = (cj & 1) * .5f;
                Vector2 o = new(
                    (ci + .5f + odd + (_pattern.Rnd(ci, cj, 1) - .5f) * .3f) * k,
                    (cj + .5f + (_pattern.Rnd(ci, cj, 2) - .5f) * .3f) * k
                );
                (float sn, float cs) = MathF.SinCos((_pattern.Rnd(ci, cj, 3) - .5f) * 1.5f);
                Vector2 d = new Vector2(x, y) - o;
                float size = k * (.62f + .3f * _pattern.Rnd(ci, cj, 4));
                if (MathF.Abs(d.X) + MathF.Abs(d.Y) < size * 1.5f)
                    p = Mark(p, s.Picture, new Vector2(d.X * cs + d.Y * sn, d.Y * cs - d.X * sn) / size);
            }
        }
        foreach (var m in _marks)
        {
            var d = new Vector2(x - m.At.X, y - m.At.Y);
            p = Mark(p, m.Picture, new Vector2(d.X * m.Cos + d.Y * m.Sin, d.Y * m.Cos - d.X * m.Sin) / m.Size);
        }
        if (Wear > 0)
        {
            float w = _pattern.Fbm(x * 3.2f, y * 5.5f, 3, 77) * .62f + _pattern.Fbm(x * 13, y * 17, 2, 78) * .38f;
            float bare = Maths.Smooth(.745f - Wear * .42f, .757f - Wear * .42f, w);
            p = Vector4.Lerp(p, new(.47f, .49f, .51f, .5f), bare * .9f);
        }
        return p;
    }

    private static Vector4 Mark(Vector4 p, Bitmap b, Vector2 d)
    {
        if (MathF.Abs(d.X) > .5f || MathF.Abs(d.Y) > .5f)
            return p;
        var q = b.Sample(d.X + .5f, d.Y + .5f);
        return new(p.X * (1 - q.W) + q.X, p.Y * (1 - q.W) + q.Y, p.Z * (1 - q.W) + q.Z, p.W * (1 - q.W));
    }

    /// <summary>The material's texture for one kind of weapon: colours; alpha from 1 down to .5 is shine, below that it glows.</summary>
    public byte[] Texture(SkinFrame f, int w = 1024, int h = 368)
    {
        var r = new byte[w * h * 4];
        Parallel.For(
            0,
            h,
            y =>
            {
                for (int x = 0; x < w; x++)
                {
                    var q = f.Place(new((x + .5f) / w, (y + .5f) / h));
                    var p = At(q.X, q.Y, f.Length);
                    float shine = p.W;
                    p = Vector4.Clamp(p, Vector4.Zero, Vector4.One);
                    int o = (y * w + x) * 4;
                    r[o] = (byte)(p.X * 255 + .5f);
                    r[o + 1] = (byte)(p.Y * 255 + .5f);
                    r[o + 2] = (byte)(p.Z * 255 + .5f);
                    r[o + 3] = (byte)Math.Clamp(128 + shine * 127, 10, 255);
                }
            }
        );
        return r;
    }
}
