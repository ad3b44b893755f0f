/*
 * Groups the assets of its sources by path once, when it is created, so that a lookup does not
 * search the sources.
 */
namespace Korvanth.Engine;

/// <summary>All assets that a group of sources can make, by path.</summary>
internal sealed class AssetCatalogue(IEnumerable<IAssetSource> sources)
{
    private readonly Dictionary<string, (IAssetSource Source, Type Type)[]> _byPath = sources
        .SelectMany(source => source.Assets.Select(asset => (asset.Path, Made: (source, asset.Type))))
        .GroupBy(asset => asset.Path, asset => asset.Made)
        .ToDictionary(group => group.Key, group => group.ToArray());

    public IEnumerable<string> Paths => _byPath.Keys;

    /// <summary>
    /// Empty for an unknown path. Several offers stand in the order of the sources.
    /// </summary>
    public (IAssetSource Source, Type Type)[] At(string path) => _byPath.GetValueOrDefault(path, []);
}
