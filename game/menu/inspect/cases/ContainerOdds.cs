using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The chance of each item in a case, box or pack. The backend uses the same weights.</summary>
public sealed class ContainerOdds
{
    private readonly Dictionary<int, double> _shares = [];

    public ContainerOdds(ZenkInventoryItemDefinition container)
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

    /// <summary>Returns a text such as "1 in 60", or an empty one if the chance is unknown.</summary>
    public static string Describe(double share) =>
        share > 0 ? string.Format(Texts.Get("Inventory/OneIn"), (1 / share).ToString("0", CultureInfo.InvariantCulture)) : "";
}
