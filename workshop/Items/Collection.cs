/*
 * Registers a function for each picture, material and model under the path by which it is asked
 * for. The constructor walks the items, then the collections, then the rings, and picks by kind of
 * item what goes under a path. Previews, emblems and backgrounds go through LatePictures together
 * with a recipe text that names what they are drawn from. Skins and gloves are painted by
 * PaintLater, and their materials and those of stickers take the result from the shared _textures.
 */
using Korvanth.Workshop.People;
using Korvanth.Workshop.Weapons;

namespace Korvanth.Workshop.Items;

/// <summary>
/// The pictures, materials and models of all items, by the path where the game looks for them: "Inventory/Skins/AKRTiger/AKRTiger_Preview",
/// "…_PBR".
/// </summary>
public sealed class Collection : ComputedAssets
{
    /// <summary>
    /// Each name is both the end of a path and the key for RingColor. A new name without a colour
    /// there gets the grey of "Default".
    /// </summary>
    private static readonly string[] _rings = ["Default", "Black", "Bronze", "Silver", "Gold", "Platinum"];
    private const int SmallPicture = 256;
    private const int LargePicture = 384;
    private const int SkinWidth = 1024;
    /// <summary>
    /// Levels run from 0 to 3, and each gets its own path and mesh.
    /// </summary>
    private const int GloveLevels = 4;

    /// <summary>
    /// Part of the recipes, so that an edit to either file changes the recipe of each item picture
    /// and emblem. The files are read once, on first use.
    /// </summary>
    private static readonly Lazy<string> _figures = new(() =>
        string.Concat(Assets.Lines("Items/figures.txt").Concat(Assets.Lines("Items/charms.txt")))
    );

    /// <summary>The textures of skins and stickers. The four qualities of a material share one.</summary>
    private static readonly PerApp<Shared<Item, Texture>> _textures = new(() =>
        new(item => item.Kind == InventoryKind.Sticker ? Picture(item, SmallPicture) : PaintLater(item))
    );

    public Collection()
    {
        foreach (var item in Item.All)
        {
            // It has the assets of the same skin without a counter.
            if (item.Kind == InventoryKind.StatTrackSkin)
                continue;
            // Declared inside the loop, so the functions below each keep the path and item of
            // their own round.
            var path = Item.PathOf(item.Kind, item.Name);
            Add(path + AssetNames.Preview, () => Picture(item, SmallPicture));
            Add(path + AssetNames.LargePreview, () => Picture(item, LargePicture));
            switch (item.Kind)
            {
                case InventoryKind.Skin:
                    AddLooks(path, material => Dress(material, item));
                    break;
                case InventoryKind.Gloves:
                    AddLooks(path, material => Dress(material, item));
                    // The level goes through a parameter of AddGloves, which gives each function
                    // its own number. A lambda written here would share the one loop variable,
                    // which ends at 4.
                    for (int level = 0; level < GloveLevels; level++)
                        AddGloves(path + AssetNames.GlovesLod(item.Name, level), level);
                    break;
                case InventoryKind.Sticker:
                    // Stickers take fixed values instead of reading them from the art as Dress
                    // does, and their texture is the small preview.
                    AddLooks(path, m => (m.MainTexture, m.IsCutOut, m.Gloss) = (_textures.Value[item], true, 0.35f));
                    break;
                case InventoryKind.Charm:
                    AddModel(
                        path + AssetNames.Model,
                        m =>
                        {
                            var charm = m.AddComponent<MeshRenderer>();
                            (charm.Mesh, charm.CoarseMesh) = CharmParts.Charm(item);
                        }
                    );
                    // The action changes nothing, because the colours of a charm are already
                    // painted on the solid from which its mesh is made.
                    AddLooks(path, _ => { });
                    break;
            }
        }
        foreach (var collection in ItemCollection.All)
            AddCollection(ItemCollection.PathOf(collection.Name), collection);
        foreach (var ring in _rings)
            AddLooks($"Inventory/Charm/Ring{ring}", m => m.Color = RingColor(ring));
    }

    /// <summary>Adds the emblem of a collection and the background of its items.</summary>
    private void AddCollection(string path, ItemCollection collection)
    {
        // The emblem is drawn from a figure, so its recipe holds the figure texts too. The
        // background depends on its own description alone.
        const int emblem = 128,
            width = 960,
            height = 540;
        Add(
            path,
            () =>
                LatePictures.Current.Keep(
                    $"Emblem-{collection.Name}",
                    () => $"{collection.Emblem} {_figures.Value}",
                    emblem,
                    emblem,
                    () => ItemPictures.Emblem(collection.Emblem, emblem).Upright()
                )
        );
        Add(
            path + "Background",
            () =>
                LatePictures.Current.Keep(
                    $"Background-{collection.Name}",
                    () => collection.Background,
                    width,
                    height,
                    () => ItemPictures.Background(collection.Background, width, height)
                )
        );
    }

    private static Texture Picture(Item item, int size) =>
        LatePictures.Current.Keep($"Item{item.Id}", () => RecipeOf(item), size, size, () => ItemPictures.Make(item, size).Upright());

    /// <summary>
    /// Has to name whatever the picture is drawn from. For an item with a weapon that includes the
    /// text of the weapon's model, so a changed model changes the recipe as well. Without a weapon
    /// that place stays empty.
    /// </summary>
    private static string RecipeOf(Item item)
    {
        var weapon = item.Weapon == "" ? "" : Armoury.TextOf(Armoury.Recipe(item.Weapon));
        return $"{item.Art} {item.Rarity} {weapon} {_figures.Value}";
    }

    /// <summary>Gives a material the colour, polish and metal of a skin. The item is unpainted until the texture is ready.</summary>
    private static void Dress(Material material, Item item)
    {
        // Art without a "gloss" or "metal" entry counts as half polished, 0.45, and not metallic,
        // 0.
        var art = ArtOf(item);
        material.MainTexture = _textures.Value[item];
        material.Gloss = art.Number("gloss", 0.45f);
        material.Metal = art.Number("metal", 0);
        var accent = Skin.AccentOf(art);
        material.Accent = new(accent.X, accent.Y, accent.Z);
    }

    /// <summary>
    /// The art of gloves has to start with "gloves ". Those seven characters are cut off unchecked,
    /// and the rest is read like the art of a skin.
    /// </summary>
    private static Art ArtOf(Item item) => new(item.Kind == InventoryKind.Gloves ? item.Art["gloves ".Length..] : item.Art);

    private static Texture PaintLater(Item item)
    {
        // The height is cut to a whole number and then down to a multiple of 16. An aspect of 0.4
        // would give 409, then 25 * 16 = 400.
        var height = (int)(SkinWidth * SkinFrame.Aspect) / 16 * 16;
        return LatePictures.Current.Make(
            SkinWidth,
            height,
            isPicture: false,
            () =>
            {
                // Gloves have no weapon, so they get no spots from the rack and their frame comes
                // from the pair of gloves. A weapon is painted in the frame of its first level.
                var isGloves = item.Kind == InventoryKind.Gloves;
                var skin = new Skin(ArtOf(item), isGloves ? [] : Rack.Spots(item.Weapon));
                return skin.Texture(SkinFrame.Of(isGloves ? GlovePair.Get() : Armoury.Get(item.Weapon).Levels[0]), SkinWidth, height);
            }
        );
    }

    private void AddGloves(string path, int level) =>
        AddModel(
            path,
            m =>
                m.AddComponent<SkinnedRenderer>().Mesh = new Mesh(OwnArmsModel.GlovesForSkins(level), byMaterial: false)
                {
                    BindPoses = OwnArmsModel.BindPoses(),
                }
        );

    /// <summary>
    /// "Default" has no line of its own and falls through to the last one, as does any unknown
    /// name. Nothing throws here.
    /// </summary>
    private static Color RingColor(string name) =>
        Color.Parse(
            name switch
            {
                "Black" => "#3A3F44",
                "Bronze" => "#B8703A",
                "Silver" => "#C9D3DA",
                "Gold" => "#F0B93A",
                "Platinum" => "#E6F1F5",
                _ => "#9AA4AB",
            }
        );
}
