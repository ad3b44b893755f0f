using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>The flat picture of any item, cut out, with a rim of light in its rarity's colour.</summary>
public static class ItemPictures
{
    public static Bitmap Make(Item item, int size = 256)
    {
        if (item.Art[0] == '=') // a variant looks like its plain item
            return Make(Item.Get(int.Parse(item.Art[1..])), size);
        string kind = item.Art[..(item.Art + " ").IndexOf(' ')],
            rest = item.Art[kind.Length..].TrimStart();
        var rim = item.Color;
        switch (kind)
        {
            case "sticker":
            {
                var a = new Art(item.Art);
                return new FigurePainter { Finish = a.Text("fx") }.Paint(Figure.Get(a.Text("fig")), a.Colors, size);
            }
            case "medal":
            {
                var a = new Art(item.Art);
                return new FigurePainter
                {
                    Metal = a.Text("metal", "gold"),
                    Rim = 0,
                    Room = 55,
                }.Paint(Medal.Build(a), a.Colors, size);
            }
            case "pack" or "pass" or "xp":
            {
                var a = new Art(item.Art);
                return new FigurePainter { Rim = 0, Room = 54 }.Paint(Paper.Build(a), a.Colors, size);
            }
            case "charm":
            {
                var w = rest.Split(' ');
                return new Shot(SmallModel.Make(w[0], w[1..], size > 256 ? .8f : 1.15f, false), size, 22, -13, 0, .84f, true).Develop(
                    null,
                    rim
                );
            }
            case "case" or "box" or "gift":
                return new Shot(SmallModel.Make(kind, rest.Split(' '), 1.4f, false), size, 31, -17, 0, .86f, true).Develop(null, rim);
            case "gloves":
                return new Shot(GlovePair.Get(), size, 0, 0, 0, .88f).Develop(new Skin(new Art(rest), []), rim);
            default:
                return Rack.Photo(item.Weapon, size).Develop(new Skin(new Art(item.Art), Rack.Spots(item.Weapon)), rim);
        }
    }

    /// <summary>A weapon without skin, for the loadout and the store.</summary>
    public static Bitmap Weapon(string weapon, int size = 256) => Rack.Photo(weapon, size).Develop(null, new(.35f, .40f, .45f));

    /// <summary>A collection's sign: a figure without the white rim.</summary>
    public static Bitmap Emblem(string recipe, int size = 128)
    {
        var w = recipe.Split(' ');
        return new FigurePainter { Rim = 0, Room = 53 }.Paint(Figure.Get(w[0]), [.. w.Skip(1).Select(Inks.Rgb)], size);
    }

    /// <summary>Wallpaper behind a case or an item of a collection: a pattern, large, dark towards the rim.</summary>
    public static byte[] Background(string recipe, int w = 960, int h = 540)
    {
        var skin = new Skin(new Art(recipe), []);
        var r = new byte[w * h * 4];
        Parallel.For(
            0,
            h,
            y =>
            {
                for (int x = 0; x < w; x++)
                {
                    float u = (x + .5f) / w,
                        v = (y + .5f) / h;
                    Vector4 p = default;
                    for (int k = 0; k < 4; k++)
                        p += skin.At((x + k % 2 * .5f) / h * 6, (y + k / 2 * .5f) / h * 6, 6f * w / h) / 4;
                    float edge = 1.12f - .85f * ((u - .5f) * (u - .5f) + (v - .45f) * (v - .45f)) * 2;
                    int o = (y * w + x) * 4;
                    for (int k = 0; k < 3; k++)
                        r[o + k] = (byte)Math.Clamp(p[k] * edge * 255, 0, 255);
                    r[o + 3] = 255;
                }
            }
        );
        return r;
    }
}
