using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The chance of each item in a case, box or pack. The backend uses the same weights.</summary>
public sealed class ItemChances
{
    private readonly Dictionary<int, double> _shares = [];

    public ItemChances(ZenkInventoryItemDefinition container)
    {
        var weights = container.GetValues();
        double sum = weights.Sum();
        foreach (var (id, weight) in container.GetContainedIds().Zip(weights))
            // A skin and its variant with a kill counter are shown as one item.
            _shares[PlainIdOf(id)] = ShareOf(PlainIdOf(id)) + weight / sum;
    }

    private static int PlainIdOf(int id) =>
        InventoryManager.Instance.HasDefinition(id) && InventoryManager.Instance.GetDefinition(id) is StatTrackSkinDefinition counting
            ? counting.SkinDefinition.NumId
            : id;

    /// <summary>Returns the chance of an item, from 0 to 1.</summary>
    public double ShareOf(int id) => _shares.GetValueOrDefault(id);

    /// <summary>Returns a text such as "Genesis, Epic, 1 in 60". The chance is left out if it is unknown.</summary>
    public string Describe(ZenkInventoryItemDefinition item)
    {
        var text = $"{item.DisplayName}, {RarityOf(item)}";
        return ShareOf(item.Id) > 0 ? $"{text}, {OneIn(ShareOf(item.Id))}" : text;
    }

    /// <summary>Returns the chance of the rarest items, such as "Arcane: 1 in 200", or an empty text if it is unknown.</summary>
    public string DescribeRarest(IReadOnlyList<ZenkInventoryItemDefinition> contents)
    {
        if (contents.Count == 0)
            return "";
        var rarest = contents.MaxBy(item => item.GetSkinValue())!;
        var share = contents.Where(item => item.GetSkinValue() == rarest.GetSkinValue()).Sum(item => ShareOf(item.Id));
        return share > 0 ? $"{RarityOf(rarest)}: {OneIn(share)}" : "";
    }

    private static string RarityOf(ZenkInventoryItemDefinition item) => Texts.Get("Rarity/" + item.GetSkinValue());

    private static string OneIn(double share) =>
        string.Format(Texts.Get("Inventory/OneIn"), (1 / share).ToString("0", CultureInfo.InvariantCulture));
}
