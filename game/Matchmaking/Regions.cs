/*
 * Keeps the room servers of the running app and finds them by location. Initialize fills the list
 * from the backend's settings, while UseOnly replaces it with one given server. GetRegions throws
 * until one of the two has run, but the lookups by location fall back on the test regions. The
 * player's choice is stored as a location in the game settings, so a choice whose region has left
 * the list counts as no selection.
 */
using Korvanth.Vashmere.Settings;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>
/// Knows all regions, and the one that the player has chosen. The list comes from the backend. Until it has arrived, only test regions are
/// available.
/// </summary>
public static class Regions
{
    /// <summary>The first test region.</summary>
    public const string Test = $"{MatchmakingProfiles.TestRegion}01";

    private static readonly PerApp<PhotonServer[]?> _servers = new();

    private static readonly IReadOnlyDictionary<string, string> _terms = new Dictionary<string, string>
    {
        ["hkg"] = "China",
        ["alm"] = "AsiaWest",
        ["ams"] = "EuropeCentral",
        ["nyc"] = "UsaEast",
        ["prs"] = "EuropeWest",
        ["tok"] = "AsiaEast",
        ["syd"] = "Australia",
        ["mia"] = "UsaSouth",
        ["sfo"] = "UsaWest",
        ["min"] = "EuropeEast",
        ["jbg"] = "AfricaSouth",
        ["spa"] = "Brazil",
        ["sgp"] = "AsiaSouth",
        ["msk"] = "Russia",
        ["che"] = "India",
    };

    /// <summary>Test regions, which all use the local computer.</summary>
    public static PhotonServer[] TestServers { get; } =
    [
        .. Enumerable
            .Range(1, 4)
            .Select(i => new PhotonServer(
                $"{MatchmakingProfiles.TestRegion}0{i}",
                $"Test Fra0{i}",
                PhotonConstants.EuropeIp,
                PhotonConstants.EuropeIp
            )),
    ];

    /// <summary>
    /// The shape of the JSON in the setting: an object with the list under Servers.
    /// </summary>
    public sealed class Wrapper
    {
        public PhotonServer[] Servers = [];
    }

    /// <summary>Reads the list of regions. The backend's settings have to be loaded.</summary>
    public static void Initialize()
    {
        // Test regions come last and only for testers. Lookups take the first match, so a backend
        // region with the same location would win.
        PhotonServer[] servers = [.. ParseZenkSettings(), .. TesterUtility.IsTester() ? TestServers : []];
        if (servers.Length == 0)
            throw new InvalidOperationException("Servers configurations is invalid");
        if (Array.Find(servers, server => !server.IsValid) is { } invalid)
            throw new InvalidOperationException($"Server ({invalid}) configuration is invalid");
        // Reached only after both checks, so a failed call leaves the earlier list in place.
        _servers.Value = servers;
    }

    /// <summary>Sets a single server without asking the backend. For bots, which join a given room.</summary>
    public static void UseOnly(string location) =>
        _servers.Value = [new PhotonServer(location, location, PhotonConstants.EuropeIp, PhotonConstants.EuropeIp)];

    /// <summary>
    /// Disabled entries are dropped here, before Initialize validates the rest, so an incomplete
    /// entry can't stop the start while it is disabled.
    /// </summary>
    public static PhotonServer[] ParseZenkSettings()
    {
        var text = ZenkSettingsService.Instance!.GetSetting(SettingKeys.Regions);
        PhotonServer[] servers = [.. Json.Read<Wrapper>(text!)!.Servers.Where(server => server.Enabled)];
        // Without an address, the rooms are on the computer of the backend.
        foreach (var server in servers.Where(server => server.Ip.Length == 0))
            server.Dns = server.Ip = $"{ZenkPlayerApi.Instance.ClientService.ServerAddress}";
        return servers;
    }

    public static PhotonServer[] GetRegions() => _servers.Value ?? throw new InvalidOperationException("Regions is not initialized");

    /// <summary>
    /// Translates known locations: "ams" becomes the text "Regions/EuropeCentral". A location
    /// without a term, such as a test region, shows the server's own name.
    /// </summary>
    public static string GetDisplayName(PhotonServer server) =>
        _terms.TryGetValue(server.Location, out var term) ? Texts.Get("Regions/" + term) : server.DisplayName;

    /// <summary>
    /// Gives null for a null, empty or unknown location. Upper and lower case have to match.
    /// </summary>
    public static PhotonServer? TryGetRegion(string? location) =>
        string.IsNullOrEmpty(location) ? null : Array.Find(_servers.Value ?? TestServers, server => server.Location == location);

    public static PhotonServer GetRegionByLocation(string location) =>
        TryGetRegion(location)
        ?? throw new ArgumentException(
            $"Server with location {location} not found, available ({string.Join(",", (_servers.Value ?? TestServers).Select(s => s.Location))})"
        );

    public static PhotonServer? TryGetSelectedRegion() => TryGetRegion(GameSettingsManager.Instance.Settings.Region);

    public static PhotonServer SelectedRegion => TryGetSelectedRegion() ?? throw new InvalidOperationException("Region is not selected");

    /// <summary>
    /// Nothing happens until the returned routine runs; even the setting changes only then.
    /// </summary>
    public static IEnumerator SaveRegion(PhotonServer server)
    {
        var manager = GameSettingsManager.Instance;
        manager.Settings.Region = server.Location;
        yield return manager.Save(manager.Settings);
    }

    /// <summary>
    /// Looks for the test prefix anywhere in the location, so the constant Test and the locations
    /// of TestServers give false.
    /// </summary>
    public static bool IsPublicRegion(string location) => !location.Contains(MatchmakingProfiles.TestRegion, StringComparison.Ordinal);
}
