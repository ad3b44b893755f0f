/*
 * Turns the short text recipes of items, weapons and collections into pixels. For an item, the
 * first word of its art picks the route: flat art goes to a figure painter, while charms, boxes,
 * gloves and weapons are photographed as solids, with the rarity colour passed to the development.
 * Collection backgrounds bypass both and sample a skin pattern directly, row by row on the
 * workers.
 */
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Draws the picture of any item, with a border of light in the colour of its rarity.</summary>
public static class ItemPictures
{
    private static readonly Vector3 _plainRim = new(0.35f, 0.40f, 0.45f);

    /// <summary>
    /// The art must not be empty. A reference such as "=12" draws item 12 with that item's own
    /// rarity colour, and a chain of references must end at an item with real art.
    /// </summary>
    public static Bitmap Make(Item item, int size = 256)
    {
        // A variant has the picture of its plain item.
        if (item.Art[0] == '=')
            return Make(Item.Get(int.Parse(item.Art[1..])), size);
        var words = item.Art.Split(' ');
        switch (words[0])
        {
            case "sticker" or "medal" or "pack" or "pass" or "xp":
                return Flat(new Art(item.Art), size);
            case "charm":
                var charm = SmallModel.Make(words[1], words[2..], size > 256 ? 0.8f : 1.15f, shade: false);
                return new Shot(charm, size, 22, -13, 0, 0.84f, true).Develop(null, item.Color);
            case "case" or "box" or "gift":
                // The first word is also the name of the model here, whereas a charm names its
                // model in the second word.
                var box = SmallModel.Make(words[0], words[1..], 1.4f, shade: false);
                return new Shot(box, size, 31, -17, 0, 0.86f, true).Develop(null, item.Color);
            case "gloves":
                // The prefix is cut off so that the pattern's own first word leads the recipe.
                var cloth = new Skin(new Art(item.Art["gloves ".Length..]), []);
                return new Shot(GlovePair.Get(), size, 0, 0, 0, 0.88f).Develop(cloth, item.Color);
            default:
                // Any unknown first word ends up here, so the whole art is read as the skin of the
                // item's weapon.
                return Rack.Photo(item.Weapon, size).Develop(new Skin(new Art(item.Art), Rack.Spots(item.Weapon)), item.Color);
        }
    }

    private static Bitmap Flat(Art art, int size)
    {
        var (painter, figure) = art.Kind switch
        {
            "sticker" => (new FigurePainter { Finish = art.Text("fx") }, Figure.Get(art.Text("fig"))),
            "medal" => (
                new FigurePainter
                {
                    Metal = art.Text("metal", "gold"),
                    Rim = 0,
                    Room = 55,
                },
                Medal.Build(art)
            ),
            _ => (new FigurePainter { Rim = 0, Room = 54 }, Figure.Fill(art.Kind, art.Text("emblem", "star"), art.Text("text"))),
        };
        return painter.Paint(figure, art.Colors, size);
    }

    /// <summary>The picture of a weapon without a skin.</summary>
    public static Bitmap Weapon(string weapon, int size = 256) => Rack.Photo(weapon, size).Develop(null, _plainRim);

    /// <summary>The emblem of a collection: a figure without the white border.</summary>
    public static Bitmap Emblem(string recipe, int size = 128)
    {
        var words = recipe.Split(' ');
        return new FigurePainter { Rim = 0, Room = 53 }.Paint(Figure.Get(words[0]), [.. words.Skip(1).Select(Inks.Rgb)], size);
    }

    /// <summary>The background of a collection's items: its pattern, enlarged, with dark edges.</summary>
    public static byte[] Background(string recipe, int width = 960, int height = 540)
    {
        // Both coordinates are divided by the height, which keeps the pattern undistorted: 960 by
        // 540 pixels cover about 10.67 by 6 units.
        const float unitsHigh = 6;
        var skin = new Skin(new Art(recipe), []);
        var bytes = new byte[width * height * 4];
        Vector4 At(float x, float y) => skin.At(x / height * unitsHigh, y / height * unitsHigh, unitsHigh * width / height);
        // Each row writes only its own bytes, so the workers need no lock.
        Workers.For(
            0,
            height,
            y =>
            {
                for (int x = 0; x < width; x++)
                {
                    // Four samples for each pixel make the edges of the pattern smooth.
                    var paint = (At(x, y) + At(x + 0.5f, y) + At(x, y + 0.5f) + At(x + 0.5f, y + 0.5f)) / 4;
                    var fromMiddle = new Vector2((x + 0.5f) / width - 0.5f, (y + 0.5f) / height - 0.45f);
                    // The light peaks at 1.12 a little off the centre and falls to about 0.18 in
                    // the furthest corners. The clamp below is needed because a full channel would
                    // reach 285 at the peak.
                    var light = 1.12f - 1.7f * fromMiddle.LengthSquared();
                    var pixel = bytes.AsSpan((y * width + x) * 4, 4);
                    for (int i = 0; i < 3; i++)
                        pixel[i] = (byte)Math.Clamp(paint[i] * light * 255, 0, 255);
                    pixel[3] = 255;
                }
            }
        );
        return bytes;
    }
}
