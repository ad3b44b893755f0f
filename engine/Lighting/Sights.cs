using System.Collections;
using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Lighting;

/// <summary>
/// The visible blocks of a level for each place. Walls hide most of a town, and software rendering is slow. They are computed by casting
/// rays from many points in each cell.
/// </summary>
internal sealed class Sights
{
    /// <summary>The size of a block in metres. Its triangles are shown or hidden together.</summary>
    public const float Block = 8;

    private const float CellWidth = 4,
        CellHeight = 3;
    private const int Looks = 5000;

    /// <summary>The number of blocks in each direction. Objects farther away belong to the outermost block.</summary>
    private const int Across = 64;

    private readonly Box _area;
    private readonly int _width,
        _height,
        _depth;
    private readonly int _firstX,
        _firstZ;

    /// <summary>One entry for each cell. Null if players cannot be there.</summary>
    internal readonly BitArray?[] Cells;

    /// <param name="area">The area in which cameras can be.</param>
    public Sights(Box area, BitArray?[]? cells = null)
    {
        _area = area;
        _width = (int)(area.Size.X / CellWidth) + 1;
        _height = (int)(area.Size.Y / CellHeight) + 1;
        _depth = (int)(area.Size.Z / CellWidth) + 1;
        _firstX = (int)MathF.Floor(area.Center.X / Block) - Across / 2;
        _firstZ = (int)MathF.Floor(area.Center.Z / Block) - Across / 2;
        Cells = cells ?? new BitArray?[_width * _height * _depth];
    }

    public Box Area => _area;

    /// <summary>The index of the block at a point.</summary>
    public int BlockAt(Vector3 point)
    {
        int x = (int)MathF.Floor(point.X / Block) - _firstX,
            z = (int)MathF.Floor(point.Z / Block) - _firstZ;
        return Math.Clamp(z, 0, Across - 1) * Across + Math.Clamp(x, 0, Across - 1);
    }

    /// <summary>The blocks of a part of the level, without those that it only touches.</summary>
    public int[] BlocksBelow(Vector3 first, Box box)
    {
        const float reach = 2.5f;
        var low = Vector3.Min(box.Min + new Vector3(reach), box.Center);
        var high = Vector3.Max(box.Max - new Vector3(reach), box.Center);
        var blocks = new HashSet<int> { BlockAt(first) };
        for (var x = MathF.Floor(low.X / Block) * Block; x <= high.X; x += Block)
        for (var z = MathF.Floor(low.Z / Block) * Block; z <= high.Z; z += Block)
            blocks.Add(BlockAt(new(x, 0, z)));
        return [.. blocks];
    }

    /// <summary>The blocks that may be visible from a camera. Null for all.</summary>
    public BitArray? From(Vector3 eye)
    {
        var place = (eye - _area.Min) / new Vector3(CellWidth, CellHeight, CellWidth);
        if (place.X < 0 || place.Y < 0 || place.Z < 0 || place.X >= _width || place.Y >= _height || place.Z >= _depth)
            return null;
        return Cells[((int)place.Z * _height + (int)place.Y) * _width + (int)place.X];
    }

    /// <param name="advance">Called with the share of each finished step.</param>
    public static Sights Find(Solid level, Rays rays, Box area, ParallelOptions options, Action<double> advance)
    {
        var sights = new Sights(area);
        var blocks = Enumerable
            .Range(0, level.Indices.Count / 3)
            .GroupBy(t => sights.BlockAt(level.Vertices[level.Indices[t * 3]].Position))
            .Select(block => (block.Key, block.ToArray()))
            .ToArray();
        Parallel.For(
            0,
            sights.Cells.Length,
            options,
            cell =>
            {
                advance(1.0 / sights.Cells.Length);
                if (sights.LookRound(cell, level, rays) is not { } seen)
                    return;
                foreach (var (block, triangles) in blocks)
                    seen[block] = seen[block] || sights.LookFor(cell, triangles, level, rays);
                sights.Cells[cell] = seen;
            }
        );
        return sights;
    }

    /// <summary>Few random rays reach the end of a street, so remaining blocks are tested directly.</summary>
    private bool LookFor(int cell, int[] triangles, Solid level, Rays rays)
    {
        const int looks = 48;
        var low = Low(cell);
        for (int i = 0; i < looks; i++)
        {
            var triangle = triangles[(int)(Noise.Rnd(i, cell, 5) * triangles.Length)] * 3;
            var middle = Vector3.Zero;
            for (int k = 0; k < 3; k++)
                middle += level.Vertices[level.Indices[triangle + k]].Position / 3;
            var from = low + new Vector3(Noise.Rnd(i, 2), Noise.Rnd(i, 3), Noise.Rnd(i, 4)) * new Vector3(CellWidth, CellHeight, CellWidth);
            var way = middle - from;
            var length = way.Length();
            if (length > 0.1f && !rays.Blocked(from, way / length, length - 0.05f))
                return true;
        }
        return false;
    }

    private Vector3 Low(int cell) =>
        _area.Min
        + new Vector3(cell % _width, cell / _width % _height, cell / _width / _height) * new Vector3(CellWidth, CellHeight, CellWidth);

    private BitArray? LookRound(int cell, Solid level, Rays rays)
    {
        var low = Low(cell);
        var seen = new BitArray(Across * Across);
        var open = 0;
        for (int i = 0; i < Looks; i++)
        {
            // Also starts a little outside of the cell, so that blocks do not appear too late.
            var within = new Vector3(Noise.Rnd(i, 2), Noise.Rnd(i, 3), Noise.Rnd(i, 4)) * 1.2f - new Vector3(0.1f);
            var from = low + within * new Vector3(CellWidth, CellHeight, CellWidth);
            var up = Noise.Rnd(i, 1) * 1.5f - 0.6f;
            var aside = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var way = new Vector3(cos * aside, up, sin * aside);
            var triangle = rays.Hit(from, way, 300, out var length, out _, out _, out var back);
            if (back)
                continue;
            open++;
            if (triangle >= 0)
            {
                seen[BlockAt(level.Vertices[level.Indices[triangle * 3]].Position)] = true;
                // A ray can miss thin objects such as doorsteps, so all blocks along its way count as visible.
                for (var passed = Block / 2; passed < length; passed += Block / 2)
                    seen[BlockAt(from + way * passed)] = true;
            }
            // Detects cells inside walls early.
            if (i == 400 && open < 40)
                return null;
        }
        return seen;
    }
}
