/*
 * Computes the radar picture in two passes. Survey first classifies the ground at the middle of
 * each pixel by sending rays up and down through the level's solid shapes. Radar then colours the
 * finished map, and it needs the whole map beforehand because an edge depends on neighbouring
 * pixels. Both passes run their rows in parallel, and each row writes only its own part of the
 * array.
 */
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>Draws a level from above for the radar.</summary>
public static class Overview
{
    private const float Rim = 1.5f;
    private const float HeadHeight = 2.3f;
    private static readonly Vector3 _lowFloor = new(84, 104, 120);
    private static readonly Vector3 _highFloor = new(150, 168, 178);
    private static readonly Vector3 _cover = new(206, 216, 220);
    private static readonly Vector3 _edge = new(236, 241, 243);

    private enum Ground : byte
    {
        Blocked,
        Open,
        Roofed,
        Cover,
    }

    /// <summary>The square around all places that players can reach.</summary>
    public static Box2 Frame(Level l)
    {
        var f = l.Plan.Field;
        // The longer side decides: a field of 40 by 30 gives a square of 43.
        float half = MathF.Max(f.Width, f.Depth) / 2 + Rim;
        return new(f.Centre.X - half, f.Centre.Y - half, f.Centre.X + half, f.Centre.Y + half);
    }

    /// <summary>
    /// The radar's picture: floors in different colours by height, cover, and edges. The frame must be square. North is up.
    /// </summary>
    public static byte[] Radar(Level level, Box2 frame, int size)
    {
        var map = Survey(level, frame, size);
        // At least 1, or small pictures would compare a pixel only with itself. A size of 1024
        // gives 2.
        var edgeWidth = Math.Max(1, size / 420);
        // Four bytes for each pixel, colour first and opacity last, with the northern row at the
        // start.
        var pixels = new byte[size * size * 4];
        Parallel.For(
            0,
            size,
            y =>
            {
                for (int x = 0; x < size; x++)
                {
                    var (color, opacity) = Paint(x, y);
                    int pixel = (y * size + x) * 4;
                    pixels[pixel] = (byte)color.X;
                    pixels[pixel + 1] = (byte)color.Y;
                    pixels[pixel + 2] = (byte)color.Z;
                    pixels[pixel + 3] = (byte)(opacity * 255);
                }
            }
        );
        return pixels;

        (Vector3 Color, float Opacity) Paint(int x, int y)
        {
            var (ground, height) = map[y * size + x];
            // Heights from -1.2 to 1.6 spread over the two floor colours; beyond that the colour
            // stays the same.
            var floor = Vector3.Lerp(_lowFloor, _highFloor, Math.Clamp((height + 1.2f) / 2.8f, 0, 1));
            return ground switch
            {
                Ground.Blocked when IsBesideGround(x, y) => (_edge, .96f),
                Ground.Blocked => (floor, 0),
                Ground.Cover => (_cover, .86f),
                Ground.Roofed => (floor * .86f, .86f),
                _ => (floor, .86f),
            };
        }

        // Looks at points one edge width away in eight directions. Only blocked pixels are asked,
        // so edges lie outside the floor and do not narrow it. Clamping keeps the points inside
        // the map.
        bool IsBesideGround(int x, int y)
        {
            for (int v = y - edgeWidth; v <= y + edgeWidth; v += edgeWidth)
            for (int u = x - edgeWidth; u <= x + edgeWidth; u += edgeWidth)
                if (map[Math.Clamp(v, 0, size - 1) * size + Math.Clamp(u, 0, size - 1)].Ground != Ground.Blocked)
                    return true;
            return false;
        }
    }

    /// <summary>What is at each pixel of the picture, and the height of its floor.</summary>
    private static (Ground Ground, float Height)[] Survey(Level level, Box2 frame, int size)
    {
        var solid = level.RaysOf(Stops.People);
        // Turned into an array once, since every pixel goes through it.
        var bridges = level.All<Deck>().SelectMany(d => d.Shapes().Select(s => s with { At = s.At * level.Ground(d) })).ToArray();
        var map = new (Ground, float)[size * size];
        // Taken from the width alone and used for both axes, hence the square frame.
        float step = frame.Width / size;
        Parallel.For(
            0,
            size,
            y =>
            {
                for (int x = 0; x < size; x++)
                    map[y * size + x] = Look(frame.X0 + (x + .5f) * step, frame.Z1 - (y + .5f) * step);
            }
        );
        return map;

        (Ground, float) Look(float x, float z)
        {
            if (level.Plan.SpaceAt(x, z) is not { } space || space is Sea)
                return (Ground.Blocked, 0);
            float floor = space.FloorAt(x, z);
            // The highest surface counts, so a bridge hides the floor below it.
            foreach (var bridge in bridges)
                if (bridge.TopAt(x, z) is var top && top > floor)
                    floor = top;
            var head = new Vector3(x, floor + HeadHeight, z);
            // A ray that starts inside of a wall hits the back of a face.
            int below = solid.Hit(head, -Vector3.UnitY, 3, out float distance, out _, out _, out bool isBackBelow);
            solid.Hit(head, Vector3.UnitY, 60, out _, out _, out _, out bool isBackAbove);
            // The height of what stands on the floor. A hit after 2.3 gives 0 and is open, after
            // 1.3 it gives 1 and is cover, and after 0.5 it gives 1.8 and is blocked. Up to 0.35
            // still counts as floor.
            float obstacle = HeadHeight - distance;
            if (below < 0 || isBackBelow || isBackAbove || obstacle > 1.6f)
                return (Ground.Blocked, floor);
            if (obstacle > .35f)
                return (Ground.Cover, floor);
            return (space.Ceiling > 0 ? Ground.Roofed : Ground.Open, floor);
        }
    }
}
