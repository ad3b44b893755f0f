/*
 * Loads the table of items once, when its static fields are initialised, and serves the rows from
 * memory. A lookup by id is a linear scan and throws if nothing matches. Cells are found by the
 * names in the header row, so columns may change places but not names. The kind and name of an
 * item give the path of its assets, and its rarity gives its colour.
 */
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>One row of the table of items.</summary>
public sealed record Item(
    int Id,
    string Name,
    string Display,
    InventoryKind Kind,
    string Weapon,
    int Rarity,
    string Collection,
    string Recipe,
    string Art
)
{
    public static readonly IReadOnlyList<Item> All = Load("tables/items.csv");

    public static Item Get(int id) => All.FirstOrDefault(i => i.Id == id) ?? throw new ArgumentException($"There is no item {id}.");

    public static readonly string[] RarityColors = ["#8B98A3", "#A9B8C2", "#4FC08D", "#4A90F5", "#9B6BFF", "#F2559D", "#FFC93D"];

    /// <summary>
    /// The rarity is an index, so it must lie from 0 to 6; loading does not check this, and another
    /// value throws here.
    /// </summary>
    public Vector3 Color => Inks.Rgb(RarityColors[Rarity]);

    private static List<Item> Load(string path)
    {
        var lines = Assets.Lines(path);
        var column = Cells(lines[0]).Index().ToDictionary(c => c.Item, c => c.Index);
        return [.. lines.Skip(1).Select(Cells).Select(Row)];

        Item Row(string[] c)
        {
            string Cell(string name) => c[column[name]];
            return new(
                int.Parse(Cell("id")),
                Cell("name"),
                Cell("display"),
                Enum.Parse<InventoryKind>(Cell("kind")),
                Cell("weapon"),
                int.Parse(Cell("rarity")),
                Cell("collection"),
                Cell("recipe"),
                Cell("art")
            );
        }
    }

    /// <summary>The path of the item's pictures, materials and models. Each of them adds a suffix.</summary>
    public static string PathOf(InventoryKind kind, string name)
    {
        // These kinds keep their own name as folder and the others gain an "s", so Gloves with the
        // name x gives Inventory/Gloves/x/x.
        var folder = kind switch
        {
            InventoryKind.StickerPack or InventoryKind.Gloves or InventoryKind.CharmsPack or InventoryKind.GoldPass => $"{kind}",
            _ => $"{kind}s",
        };
        return $"Inventory/{folder}/{name}/{name}";
    }

    /// <summary>Splits a row. The cells contain no commas or quotes; a test checks this.</summary>
    public static string[] Cells(string line) => line.Split(',');
}
