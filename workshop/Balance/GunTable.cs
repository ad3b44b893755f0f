/*
 * Loads the rows of guns from one asset, throwing if it is absent, and finds a row by its exact,
 * case-sensitive id.
 */
namespace Korvanth.Workshop.Balance;

/// <summary>The balance table: one row for each gun.</summary>
public sealed class GunTable : DataAsset
{
    [Items]
    private Gun[] _guns = [];

    public IReadOnlyList<Gun> Guns => _guns;

    public static GunTable Load() =>
        Assets.Load<GunTable>("Balance/Guns") ?? throw new InvalidOperationException("The table of guns is missing.");

    public Gun? Find(string id) => Array.Find(_guns, g => g.Id == id);
}
