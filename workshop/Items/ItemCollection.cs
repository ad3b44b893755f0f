namespace Korvanth.Workshop.Items;

/// <summary>One row of the table of collections.</summary>
/// <param name="Emblem">A figure and its colours.</param>
/// <param name="Background">A pattern and its colours.</param>
public sealed record ItemCollection(int Id, string Name, string Display, string Emblem, string Background)
{
    /// <summary>The path of the emblem. That of the background ends with "Background".</summary>
    public static string PathOf(string name) => $"Inventory/Collections/{name}/{name}";

    public static readonly IReadOnlyList<ItemCollection> All =
    [
        .. Assets
            .Lines("tables/collections.csv")
            .Skip(1)
            .Select(Item.Cells)
            .Select(c => new ItemCollection(int.Parse(c[0]), c[1], c[2], c[3], c[4])),
    ];
}
