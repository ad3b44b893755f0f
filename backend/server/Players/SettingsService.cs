/*
 * Answers clients that ask for the game settings with a flat list of typed key-value entries.
 * Simple values become one entry each through Text, Number or Flag, while the regions and ranked
 * profiles are objects that Json first turns into a string. The list is built anew for each
 * request from constants, the rank table and the backend's current settings. Other services use
 * the public constants and Regions too, such as PracticePeople for the accounts of bots.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Korvanth.Zenk.Server.Players;

/// <summary>The settings and addresses for all clients. Does not include the server's own options.</summary>
internal sealed class SettingsService(Backend backend) : Service(backend), IGameSettingsRemoteService
{
    private static readonly JsonSerializerOptions _format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    /// <summary>
    /// The same column from which PracticePerson computes ranks, so clients and bots share one set
    /// of bounds. Read once, so a changed table needs a restart.
    /// </summary>
    private static readonly int[] _ranks = [.. Tables.Table.Read("ranks").Lines.Select(rank => rank.Int("below"))];

    /// <summary>The level from which players can search for ranked matches.</summary>
    public const int RankedLevel = 5;
    /// <summary>
    /// This and the two limits below are also sent to clients, so code that uses the constants
    /// agrees with what clients were told.
    /// </summary>
    public const int LargestOrder = 1000;
    public const int AdsPerInterval = 5;
    public const int AdInterval = 3600;

    /// <summary>The regions of ranked matches. The second one accepts teams of any size.</summary>
    public static readonly string[] Regions = ["local", MatchmakingProfiles.LocalTestRegion];

    /// <summary>
    /// The video flag is derived from the address, so an empty address switches it off, and both
    /// languages get the same video. The testers' entry is added as a list of one or none, which
    /// leaves the key out entirely when there are no testers.
    /// </summary>
    public GetGameSettingsResponse GetGameSettingsEncrypted(CancellationToken ct) =>
        new()
        {
            GameSettings =
            {
                Text(SettingKeys.Regions, Json(new { Servers = DescribeRegions() })),
                Text(
                    SettingKeys.RankedProfile,
                    Json(
                        new
                        {
                            RequiredLevel = RankedLevel,
                            CalibrationMatchesCount = 10,
                            RankDistribution = _ranks,
                            LobbyMaxMmrDifference = 300,
                            MmrLowerThreshold = 0,
                        }
                    )
                ),
                Text(
                    SettingKeys.ClanRankedProfile,
                    Json(
                        new
                        {
                            CalibrationMatchesCount = 10,
                            RankDistribution = _ranks,
                            MmrLowerThreshold = 0,
                        }
                    )
                ),
                Number(SettingKeys.GlobalChatRooms, 1),
                Number(SettingKeys.LargestOrder, LargestOrder),
                Number(SettingKeys.PrivacyAgreementVersion, 1),
                Number(SettingKeys.AdsPerInterval, AdsPerInterval),
                Number(SettingKeys.AdInterval, AdInterval),
                Number(SettingKeys.AdBonusProbability, 30),
                Number(SettingKeys.GoldPerDay, Backend.GoldPerDay),
                Number(SettingKeys.GoldTaken, (int)Backend.Purchases.GetTakenGold()),
                Flag(SettingKeys.SellsPacks, Backend.SellsPacks),
                Flag(SettingKeys.HasSeasonVideo, Backend.Settings.SeasonVideo != ""),
                Text(SettingKeys.RussianSeasonVideo, Backend.Settings.SeasonVideo),
                Text(SettingKeys.EnglishSeasonVideo, Backend.Settings.SeasonVideo),
                Text(SettingKeys.AvatarsUrl, ""),
                // Test builds only accept testers if this list exists.
                Backend.Settings.Testers.Length > 0
                    ? [Text(SettingKeys.Testers, string.Join(',', Backend.Settings.Testers))]
                    : [],
            },
        };

    /// <summary>
    /// Both regions are on this computer. Behind a router it does not know its public address, so clients insert the one with which they have
    /// reached it.
    /// </summary>
    private object[] DescribeRegions()
    {
        static object Describe(string location, string name) =>
            new
            {
                Dns = "",
                Location = location,
                DisplayName = name,
                Ip = "",
                Online = true,
                Enabled = true,
            };
        // The order follows Regions, whose first entry PracticePeople also gives to its bots. Only
        // that one shows the server's own name.
        return [Describe(Regions[0], Backend.Settings.Name), Describe(Regions[1], "Small ranked matches")];
    }

    /// <summary>
    /// No naming policy is set, so the property names of the anonymous objects appear in the JSON
    /// exactly as written. Renaming one changes what clients receive.
    /// </summary>
    private static string Json(object value) => JsonSerializer.Serialize(value, _format);

    /// <summary>
    /// Type tells which value field is filled, so it has to change together with the field, here
    /// and in the two methods below.
    /// </summary>
    private static GameSetting Text(string key, string value) =>
        new()
        {
            Key = key,
            Value = value,
            Type = SettingType.String,
        };

    private static GameSetting Number(string key, int value) =>
        new()
        {
            Key = key,
            IntValue = value,
            Type = SettingType.Integer,
        };

    private static GameSetting Flag(string key, bool value) =>
        new()
        {
            Key = key,
            BoolValue = value,
            Type = SettingType.Bool,
        };
}
