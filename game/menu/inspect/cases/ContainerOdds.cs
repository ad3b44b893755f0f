using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>How often a container holds each thing, as the backend draws it.</summary>
public sealed class ContainerOdds
{
    private readonly Dictionary<int, double> _shares = [];

    public ContainerOdds(ZenkInventoryItemDefinition container)
    {
        var weights = container.GetValues();
        double sum = weights.Sum();
        foreach (var (id, weight) in container.GetContainedIds().Zip(weights))
            // A skin and its counting variant are shown as one.
            _shares[PlainIdOf(id)] = ShareOf(PlainIdOf(id)) + weight / sum;
    }

    private static int PlainIdOf(int id) =>
        InventoryManager.Instance.HasDefinition(id) && InventoryManager.Instance.GetDefinition(id) is StatTrackSkinDefinition counting
            ? counting.SkinDefinition.NumId
            : id;

    /// <summary>From 0 to 1.</summary>
    public double ShareOf(int id) => _shares.GetValueOrDefault(id);

    /// <summary>"1 in 60"; empty where it is not known.</summary>
    public static string Describe(double share) =>
        share > 0 ? string.Format(Texts.Get("Inventory/OneIn"), (1 / share).ToString("0", CultureInfo.InvariantCulture)) : "";
}
