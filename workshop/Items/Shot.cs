namespace Korvanth.Workshop.Items;

/// <summary>One visible point of a <see cref="Shot"/>.</summary>
public struct ShotSample
{
    /// <summary>The point's index, row by row.</summary>
    public int At;

    /// <summary>x points right, y up, z towards the camera.</summary>
    public Vector3 Normal;

    /// <summary>The colour in linear RGB.</summary>
    public Vector3 Tint;

    /// <summary>The position in pattern units.</summary>
    public Vector2 Uv;

    /// <summary>How much light reaches the point, from 0 to 1.</summary>
    public float Open;
    public float Gloss;

    /// <summary>1 where a skin covers the weapon, otherwise 0.</summary>
    public float Mask;

    /// <summary>The brightness of the part below the skin.</summary>
    public float Tone;
    public float Glow;
}

/// <summary>
/// A picture of a solid before it is lit and coloured, made without a window or a graphics card. It stores the visible points, four for
/// each pixel, so that the pictures of all skins can be made from it.
/// </summary>
public sealed class Shot
{
    private const int Bands = 16;
    private const float Empty = -1e9f;

    private readonly Solid _solid;
    private readonly Vector3[] _places;
    private readonly Vector3[] _normals;

    /// <summary>The solid is rotated in front of the camera, which looks along -x. With a yaw of 0, z points to the right.</summary>
    /// <param name="fill">The share of the picture that the solid fills.</param>
    /// <param name="occlude">Finds hollows in the picture itself. Models that are only used for pictures need no ray casts then.</param>
    public Shot(Solid solid, int size, float yaw, float pitch, float roll, float fill = 0.90f, bool occlude = false)
    {
        _solid = solid;
        Size = size * 2;
        Frame = SkinFrame.Of(solid);
        (_places, _normals) = Turn(solid, yaw, pitch, roll);
        FitIn(fill);
        var film = new Film(Size);
        var count = new int[Bands + 1];
        Workers.For(0, Bands, band => count[band + 1] = Expose(film, Size * band / Bands, Size * (band + 1) / Bands));
        for (int i = 0; i < Bands; i++)
            count[i + 1] += count[i];
        Samples = new ShotSample[count[Bands]];
        Workers.For(
            0,
            Bands,
            band =>
            {
                var next = count[band];
                for (int i = Size * band / Bands * Size; i < Size * (band + 1) / Bands * Size; i++)
                    if (film.Depth[i] > Empty)
                        Samples[next++] = Take(film, i, occlude);
            }
        );
        film.Return();
    }

    /// <summary>The number of samples along a side: two for each pixel.</summary>
    public int Size { get; }
    public ShotSample[] Samples { get; }
    public SkinFrame Frame { get; }

    private static (Vector3[] Places, Vector3[] Normals) Turn(Solid solid, float yaw, float pitch, float roll)
    {
        var turn =
            Matrix4x4.CreateRotationY(yaw * Maths.DegToRad)
            * Matrix4x4.CreateRotationZ(pitch * Maths.DegToRad)
            * Matrix4x4.CreateRotationX(roll * Maths.DegToRad);
        var (places, normals) = (new Vector3[solid.Vertices.Count], new Vector3[solid.Vertices.Count]);
        for (int i = 0; i < places.Length; i++)
        {
            var place = Vector3.Transform(solid.Vertices[i].Position, turn);
            var normal = Vector3.TransformNormal(solid.Vertices[i].Normal, turn);
            (places[i], normals[i]) = (new(place.Z, place.Y, place.X), new(normal.Z, normal.Y, normal.X));
        }
        return (places, normals);
    }

    private void FitIn(float fill)
    {
        var (low, high) = (new Vector3(1e9f), new Vector3(-1e9f));
        foreach (var i in _solid.Indices)
            (low, high) = (Vector3.Min(low, _places[i]), Vector3.Max(high, _places[i]));
        var scale = Size * fill / MathF.Max(high.X - low.X, high.Y - low.Y);
        var middle = (low + high) / 2;
        foreach (ref var p in _places.AsSpan())
            p = new(Size / 2f + (p.X - middle.X) * scale, Size / 2f - (p.Y - middle.Y) * scale, p.Z * scale);
    }

    /// <summary>The visible triangle at each sample and its depth. The arrays come from a pool.</summary>
    private sealed class Film
    {
        public readonly float[] Depth;
        public readonly (int Triangle, float B, float C)[] Hit;

        public Film(int size)
        {
            Depth = Scratch<float>.Rent(size * size);
            Hit = Scratch<(int, float, float)>.Rent(size * size);
            Array.Fill(Depth, Empty, 0, size * size);
        }

        public void Return()
        {
            Scratch<float>.Return(Depth);
            Scratch<(int, float, float)>.Return(Hit);
        }
    }

    /// <summary>Draws all triangles into some of the rows. Returns how many samples are covered.</summary>
    private int Expose(Film film, int top, int end)
    {
        for (int t = 0; t < _solid.Indices.Count; t += 3)
        {
            int ia = _solid.Indices[t],
                ib = _solid.Indices[t + 1],
                ic = _solid.Indices[t + 2];
            const float away = -0.02f;
            if (_normals[ia].Z >= away || _normals[ib].Z >= away || _normals[ic].Z >= away)
                Draw(film, t, _places[ia], _places[ib], _places[ic], top, end);
        }
        var covered = 0;
        for (int i = top * Size; i < end * Size; i++)
            if (film.Depth[i] > Empty)
                covered++;
        return covered;
    }

    private void Draw(Film film, int triangle, Vector3 a, Vector3 b, Vector3 c, int top, int end)
    {
        float high = MathF.Min(a.Y, MathF.Min(b.Y, c.Y)),
            low = MathF.Max(a.Y, MathF.Max(b.Y, c.Y)),
            twice = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (low < top || high >= end || MathF.Abs(twice) < 1e-6f)
            return;
        int left = Math.Max(0, (int)MathF.Ceiling(MathF.Min(a.X, MathF.Min(b.X, c.X)) - 0.5f)),
            right = Math.Min(Size - 1, (int)MathF.Floor(MathF.Max(a.X, MathF.Max(b.X, c.X)) - 0.5f)),
            last = Math.Min(end - 1, (int)MathF.Floor(low - 0.5f));
        for (int y = Math.Max(top, (int)MathF.Ceiling(high - 0.5f)); y <= last; y++)
        for (int x = left; x <= right; x++)
        {
            float px = x + 0.5f - a.X,
                py = y + 0.5f - a.Y,
                shareB = (px * (c.Y - a.Y) - py * (c.X - a.X)) / twice,
                shareC = ((b.X - a.X) * py - (b.Y - a.Y) * px) / twice;
            if (shareB < -1e-4f || shareC < -1e-4f || shareB + shareC > 1.0001f)
                continue;
            var depth = a.Z + (b.Z - a.Z) * shareB + (c.Z - a.Z) * shareC;
            var i = y * Size + x;
            if (depth > film.Depth[i])
                (film.Depth[i], film.Hit[i]) = (depth, (triangle, shareB, shareC));
        }
    }

    private ShotSample Take(Film film, int at, bool occlude)
    {
        var (triangle, b, c) = film.Hit[at];
        var a = 1 - b - c;
        int ia = _solid.Indices[triangle],
            ib = _solid.Indices[triangle + 1],
            ic = _solid.Indices[triangle + 2];
        Vertex va = _solid.Vertices[ia],
            vb = _solid.Vertices[ib],
            vc = _solid.Vertices[ic];
        var light = va.Light * a + vb.Light * b + vc.Light * c;
        return new()
        {
            At = at,
            Normal = (_normals[ia] * a + _normals[ib] * b + _normals[ic] * c).Unit(),
            Tint = va.Tint * a + vb.Tint * b + vc.Tint * c,
            Uv = Frame.Place(va.LightUv * a + vb.LightUv * b + vc.LightUv * c),
            Open = occlude ? Open(film.Depth, at) : light.X * light.X,
            Gloss = va.Gloss * a + vb.Gloss * b + vc.Gloss * c,
            Mask = light.Y,
            Tone = light.W * 2,
            Glow = light.Z,
        };
    }

    /// <summary>How open a point is: 1 if nothing around it is closer to the camera.</summary>
    private float Open(float[] depth, int at)
    {
        const int points = 16;
        float hidden = 0,
            reach = Size * 0.045f;
        var (y, x) = Math.DivRem(at, Size);
        for (int k = 0; k < points; k++)
        {
            var far = (k % 2 + 1) * 0.5f;
            var (sin, cos) = MathF.SinCos(k * 2.39996f);
            int u = x + (int)(cos * far * reach),
                v = y + (int)(sin * far * reach);
            if ((uint)u >= (uint)Size || (uint)v >= (uint)Size)
                continue;
            var rise = (depth[v * Size + u] - depth[at]) / (reach * far);
            if (rise is > 0.12f and < 4)
                hidden += MathF.Min(rise, 1) * (rise > 2 ? 2 - rise * 0.5f : 1);
        }
        return 1 - 0.95f * hidden / points;
    }

    /// <summary>Makes the picture with the given light and skin. It has half as many pixels along a side as there are samples.</summary>
    public Bitmap Develop(Darkroom darkroom)
    {
        var sum = Scratch<Vector4>.Rent(Size * Size);
        Array.Clear(sum, 0, Size * Size);
        const int block = 2048;
        Workers.For(
            0,
            (Samples.Length + block - 1) / block,
            b =>
            {
                for (int i = b * block; i < Math.Min(Samples.Length, (b + 1) * block); i++)
                    sum[Samples[i].At] = new(darkroom.Light(Samples[i], this), 1);
            }
        );
        var side = Size / 2;
        var picture = new Bitmap(side, side);
        for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++)
        {
            var i = y * 2 * Size + x * 2;
            picture.Pixels[y * side + x] = (sum[i] + sum[i + 1] + sum[i + Size] + sum[i + Size + 1]) / 4;
        }
        Scratch<Vector4>.Return(sum);
        return picture;
    }

    public Bitmap Develop(Skin? skin, Vector3 rim) => Develop(new Darkroom(skin, rim));
}
