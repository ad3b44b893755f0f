using System.Runtime.InteropServices;

namespace Korvanth.Engine.Drawing;

/// <summary>Collects the quads of a frame, the lowest first. Its memory is reused.</summary>
internal sealed class QuadBatch
{
    /// <summary>
    /// The shader for a group of quads. The common one draws everything except glass. Software rendering is slow with it, so large panels
    /// have a simple one without textures.
    /// </summary>
    internal enum Look : byte
    {
        Common,
        Plain,
        Glass,
    }

    /// <summary>Quads with the same texture, transform and shader, which need a single draw call.</summary>
    internal record struct Run(Texture? Texture, Matrix4x4? Place, Look Look, int First, int Count);

    /// <summary>Panels with more pixels get their own draw call.</summary>
    private const float LargePanel = 40000;

    /// <summary>The smallest invisible area, in pixels, for which a quad is split.</summary>
    private const float LeastHole = 4000;

    [StructLayout(LayoutKind.Sequential)]
    internal struct Corner
    {
        public Vector2 At;
        public Vector2 Uv;

        /// <summary>Relative to the centre of the quad.</summary>
        public Vector2 Local;
        public Vector2 Half;
        public float Radius;
        public float Width;
        public Vector2 ClipCenter;
        public Vector2 ClipHalf;
        public float ClipRadius;
        public uint Color;
        public uint Kind;
    }

    internal readonly List<Run> Runs = [];
    internal Corner[] Corners = new Corner[4 * 512];
    internal int Count { get; private set; }

    /// <summary>At least one quad needs the blurred scene.</summary>
    internal bool HasGlass { get; private set; }

    /// <summary>Applies to the following quads.</summary>
    public QuadClip Clip = QuadClip.None;

    /// <summary>The transform from the canvas to the world, for canvases in the scene. Null on the screen.</summary>
    public Matrix4x4? Place;

    public void Clear()
    {
        Count = 0;
        Runs.Clear();
        Clip = QuadClip.None;
        Place = null;
        HasGlass = false;
    }

    public void Add(in Quad quad)
    {
        if (quad.LowerLeft.A + quad.UpperLeft.A + quad.UpperRight.A + quad.LowerRight.A <= 0 && quad.Kind != QuadKind.Glass)
            return;
        if (Runs.Count == 0 || Runs[^1].Place != Place || !Fits(quad, Runs[^1]))
            Runs.Add(new(quad.Kind == QuadKind.Picture ? quad.Texture : null, Place, LookOf(quad), Count / 4, 0));
        HasGlass |= quad.Kind == QuadKind.Glass;

        // Includes the soft edges outside of the rectangle.
        var margin = quad.Kind switch
        {
            QuadKind.Shadow => quad.Width,
            QuadKind.Picture when quad.Radius == 0 => 0,
            _ => 1,
        };
        var outer = quad.Half + new Vector2(margin);
        var hole = quad.Half - new Vector2(quad.Hollow);
        if (quad.Hollow <= 0 || hole.X <= 0 || hole.Y <= 0 || hole.X * hole.Y * 4 < LeastHole)
        {
            Add(quad, -outer, outer);
            return;
        }
        Add(quad, -outer, new(outer.X, -hole.Y));
        Add(quad, new(-outer.X, hole.Y), outer);
        Add(quad, new(-outer.X, -hole.Y), new(-hole.X, hole.Y));
        Add(quad, new(hole.X, -hole.Y), new(outer.X, hole.Y));
    }

    /// <summary>Adds the part of a quad between two corners, relative to its centre.</summary>
    private void Add(in Quad quad, Vector2 low, Vector2 high)
    {
        if (Count + 4 > Corners.Length)
            Array.Resize(ref Corners, Corners.Length * 2);
        CollectionsMarshal.AsSpan(Runs)[^1].Count++;
        var (sin, cos) = MathF.SinCos(quad.Turn);
        var corners = Corners.AsSpan(Count, 4);
        Count += 4;
        for (int i = 0; i < 4; i++)
        {
            bool isLeft = i is 0 or 1,
                isLow = i is 0 or 3;
            var local = new Vector2(isLeft ? low.X : high.X, isLow ? low.Y : high.Y);
            ref var corner = ref corners[i];
            corner.Local = local;
            local.X += isLow ? -quad.Slant : quad.Slant;
            corner.At = quad.Center + new Vector2(local.X * cos - local.Y * sin, local.X * sin + local.Y * cos);
            corner.Uv = new(isLeft ? quad.UvLow.X : quad.UvHigh.X, isLow ? quad.UvLow.Y : quad.UvHigh.Y);
            corner.Half = quad.Half;
            corner.Radius = MathF.Min(quad.Radius, MathF.Min(quad.Half.X, quad.Half.Y));
            corner.Width = quad.Width;
            (corner.ClipCenter, corner.ClipHalf, corner.ClipRadius) = (Clip.Center, Clip.Half, Clip.Radius);
            corner.Kind = (uint)quad.Kind;
            corner.Color = Pack(
                i switch
                {
                    0 => quad.LowerLeft,
                    1 => quad.UpperLeft,
                    2 => quad.UpperRight,
                    _ => quad.LowerRight,
                }
            );
        }
    }

    private static bool Fits(in Quad quad, in Run run) =>
        quad.Kind switch
        {
            QuadKind.Picture => run.Look == Look.Common && run.Texture == quad.Texture,
            QuadKind.Glass => run.Look == Look.Glass,
            _ => run.Look == Look.Plain || run.Look == Look.Common && !IsLarge(quad),
        };

    private static Look LookOf(in Quad quad) =>
        quad.Kind == QuadKind.Glass ? Look.Glass
        : quad.Kind != QuadKind.Picture && IsLarge(quad) ? Look.Plain
        : Look.Common;

    private static bool IsLarge(in Quad quad) => quad.Hollow <= 0 && quad.Half.X * quad.Half.Y * 4 > LargePanel;

    private static uint Pack(Color color)
    {
        var v = Vector4.Clamp(new(color.R, color.G, color.B, color.A), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24;
    }
}
