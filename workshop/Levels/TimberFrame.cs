/*
 * Adds the beams, roofs and chimneys of half-timbered houses to a Solid. Beams draws in the
 * coordinates of the wall that its caller has pushed, Roof pushes its own place from the box, and
 * Chimney stands at the current origin. StreetWall passes its holes, storey and bay to Beams, so
 * that the timber fits around the windows.
 */
using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>Half-timbered houses with steep roofs.</summary>
public static class TimberFrame
{
    private const string Beam = "#5A3D2A";
    /// <summary>
    /// The rise of a roof per metre towards the ridge. Eaves is measured horizontally.
    /// </summary>
    private const float Steep = 0.82f;
    private const float Eaves = 0.45f;

    /// <summary>The beams of a wall's upper storeys. They leave out windows and signs.</summary>
    public static void Beams(Solid s, float length, float height, float storey, float bay, Hole[] holes)
    {
        if (length < 0.6f)
            return;
        s.Paint(Mat.Wood, Beam);
        Across(height - 0.12f, 0.24f);
        if (height < storey + 1)
            return;
        Across(storey, 0.22f);
        int bays = Math.Max(1, (int)MathF.Round(length / bay));
        // The uprights fill the space between the upper edge of the storey beam and the lower edge
        // of the top beam.
        float low = storey + 0.11f,
            high = height - 0.24f;
        // The clamp moves the outer posts inwards, so that their edges end one Lap beyond the
        // wall.
        for (int i = 0; i <= bays; i++)
            Upright(Math.Clamp(i * length / bays, 0.1f - Masonry.Lap, length - 0.1f + Masonry.Lap), 0.2f);
        for (int i = 0; i < bays; i++)
        {
            float from = i * length / bays + 0.1f,
                to = (i + 1) * length / bays - 0.1f,
                middle = (from + to) / 2;
            if (to - from < 2.2f)
                continue;
            // The inner edges of these posts are .755 m from the middle, which leaves room for a
            // window 1.2 m wide.
            Upright(middle - 0.82f, 0.13f);
            Upright(middle + 0.82f, 0.13f);
            Brace(from, middle - 0.88f);
            Brace(to, middle + 0.88f);
        }

        void Across(float y, float wide)
        {
            float x = -Masonry.Lap;
            foreach (
                var hole in holes
                    .Where(h => h.Y < y + wide && h.Y + h.H > y - wide)
                    .OrderBy(h => h.X)
                    .Append(new(length + Masonry.Lap, 0, 0, 0))
            )
            {
                if (hole.X - x > 0.2f)
                    s.Box((x + hole.X) / 2, y, -0.03f - Masonry.Lap, hole.X - x, wide, 0.1f, 0, "F");
                // Holes can overlap in x. Without the maximum, a narrow one inside a wide one
                // would move x back and draw a beam across the opening.
                x = MathF.Max(x, hole.X + hole.W);
            }
        }

        void Upright(float x, float wide)
        {
            // A post is left out as a whole if a hole touches its column; it is not shortened.
            if (IsFree(x - wide / 2, x + wide / 2, low, high))
                s.Box(x, (low + high) / 2, -0.02f - Masonry.Lap, wide, high - low, 0.08f, 0, "FTB");
        }

        void Brace(float foot, float head)
        {
            // The braces on the right lean to the left, so their foot has the larger x.
            var (left, right) = (MathF.Min(foot, head), MathF.Max(foot, head));
            if (right - left < 0.3f || !IsFree(left, right, low, low + 1.3f))
                return;
            Vector3 a = new(foot, low, -0.055f),
                b = new(head, low + 1.25f, -0.055f),
                wide = new(0, 0.2f, 0);
            s.Poly(-Vector3.UnitZ, a, b, b + wide, a + wide);
        }

        bool IsFree(float left, float right, float bottom, float top) =>
            !holes.Any(h => h.X < right && h.X + h.W > left && h.Y < top && h.Y + h.H > bottom);
    }

    /// <summary>A roof with two slopes over a rectangle. The ridge lies along the longer side, and boards close both ends.</summary>
    public static void Roof(Solid s, Box2 box, House house)
    {
        bool alongX = box.Width > box.Depth;
        // For a box of 6 by 10 m, half is 3, reach 5, rise 2.46 and drop .37. Because drop uses
        // the same slope, each side runs straight on past the wall, at height 0 where it crosses
        // it.
        float half = MathF.Min(box.Width, box.Depth) / 2,
            reach = MathF.Max(box.Width, box.Depth) / 2,
            rise = half * Steep,
            drop = Eaves * Steep;
        if (half < 0.3f)
            return;
        float density = s.Density;
        // Roofs of different colours can cross each other, so they have different heights.
        float height = house.Height + house.Seed % 3 * Masonry.Lap;
        // The parts below assume a ridge along z, so a box that is longer in x is turned.
        s.Push(Place.At(box.Centre.X, height, box.Centre.Y, alongX ? 90 : 0));
        foreach (int side in new[] { -1, 1 })
        {
            Vector3 up = new(side * Steep, 1, 0),
                thick = new(0, 0.14f, 0),
                eaveNear = new(side * (half + Eaves), -drop, -reach - 0.25f),
                eaveFar = eaveNear with { Z = reach + 0.25f },
                ridgeNear = new(0, rise, -reach - 0.25f),
                ridgeFar = new(0, rise, reach + 0.25f);
            s.Paint(
                Mat.Roof,
                house.Seed % 3 == 0 ? "#8A4B36"
                    : house.Seed % 3 == 1 ? "#9C5A3C"
                    : "#7C4638"
            );
            s.Density = 0.25f;
            s.Poly(up, eaveNear + thick, eaveFar + thick, ridgeFar + thick, ridgeNear + thick);
            s.Paint(Mat.Wood, Beam);
            s.Poly(-up, eaveNear, eaveFar, ridgeFar, ridgeNear);
            s.Poly(new(side, 0, 0), eaveNear, eaveFar, eaveFar + thick, eaveNear + thick);
            s.Poly(-Vector3.UnitZ, eaveNear, ridgeNear, ridgeNear + thick, eaveNear + thick);
            s.Poly(Vector3.UnitZ, eaveFar, ridgeFar, ridgeFar + thick, eaveFar + thick);
        }
        s.Density = 0.4f;
        foreach (int end in new[] { -1, 1 })
        {
            s.Paint(Mat.Plaster, house.Paint);
            s.Poly(new(0, 0, end), new(-half, 0, end * reach), new(half, 0, end * reach), new(0, rise, end * reach));
            s.Paint(Mat.Wood, Beam);
            if (half > 1.5f)
            {
                s.Box(0, rise / 2, end * reach, 0.18f, rise, 0.1f, 0, "TB");
                // At 45 % of the rise the gable is 2 * half * .55 = 1.1 * half wide, so this beam
                // ends at the slopes.
                s.Box(0, rise * 0.45f, end * reach, half * 1.1f, 0.18f, 0.1f, 0, "RL");
            }
        }
        s.Density = density;
        s.Pop();
    }

    /// <summary>A chimney that stands on the ceiling and rises above the roof.</summary>
    public static void Chimney(Solid s)
    {
        s.Density = 0.4f;
        s.Paint(Mat.Plaster, "#B98A6A");
        s.Box(0, 2.2f, 0, 0.75f, 4.4f, 0.6f, 0.03f, "B");
        s.Paint(Mat.Stone, "#8F7A66");
        s.Box(0, 4.45f, 0, 0.95f, 0.16f, 0.8f, 0.02f);
        // Density is 1 afterwards, whatever it was before, whereas Roof restores the caller's
        // value.
        s.Density = 1;
    }
}
