/*
 * Cuts the body off below the chest, renders the rest larger than needed and copies a square of
 * the wanted size out of it. The square is centred across and starts a little above the first
 * covered pixel, so the gap above the head does not depend on the helmet's height.
 */
using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.People;

/// <summary>The head and shoulders of a character. Shown for players without a picture of their own.</summary>
internal static class Portrait
{
    private const float Chest = 1.34f;

    /// <summary>The rendered picture is larger by this factor. Only its upper middle is used.</summary>
    private const float Closer = 1.75f;
    private const float AboveHead = 0.06f;

    private static readonly Vector3 _rim = new(0.55f, 0.62f, 0.70f);

    public static Bitmap Make(Solid body, int size)
    {
        var photo = new Shot(Above(body, Chest), (int)(size * Closer), 114, -4, 0, 1, occlude: true).Develop(null, _rim);
        // The index of the first covered pixel divided by the width is its row. If the result is
        // negative, the square starts above the photo, and the loop leaves those rows empty.
        var top = Array.FindIndex(photo.Pixels, p => p.W > 0.5f) / photo.Width - (int)(size * AboveHead);
        var left = (photo.Width - size) / 2;
        var picture = new Bitmap(size, size);
        for (int y = Math.Max(0, -top); y < size; y++)
            Array.Copy(photo.Pixels, (top + y) * photo.Width + left, picture.Pixels, y * size, size);
        return picture;
    }

    private static Solid Above(Solid body, float height)
    {
        var bust = new Solid();
        var moved = new Dictionary<int, int>();
        for (int t = 0; t < body.TriangleMaterials.Count; t++)
        {
            var corners = body.Indices.GetRange(t * 3, 3);
            // One low corner is enough to drop a triangle, so the cut follows the edges of the
            // mesh.
            if (corners.Any(i => body.Vertices[i].Position.Y < height))
                continue;
            foreach (var corner in corners)
            {
                if (!moved.TryGetValue(corner, out var place))
                {
                    moved[corner] = place = bust.Vertices.Count;
                    bust.Vertices.Add(body.Vertices[corner]);
                }
                bust.Indices.Add(place);
            }
            bust.TriangleMaterials.Add(body.TriangleMaterials[t]);
        }
        return bust;
    }
}
