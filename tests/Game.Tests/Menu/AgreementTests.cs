/*
 * Compares what the server side provides with what the game's own types and managers hold. The
 * first test gathers JSON from settings, challenges and a clan rank result, pairs each text with
 * the type that reads it, and lets Unknown walk both together. The second compares the level table
 * with ProfileManager. Both need a Residents town with one signed-in client.
 */
using System.Text.Json;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Profile;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Server.Tables;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>The game skips what it does not know in the servers' JSON, so a misspelt name would have no other effect than a missing value.</summary>
public class AgreementTests
{
    [Fact]
    public void The_game_knows_everything_that_the_servers_write()
    {
        using var town = new Residents("ada");
        var ada = town.IdOf(0);
        (Type Record, string[] Texts)[] written =
        [
            (typeof(Regions.Wrapper), [Setting(SettingKeys.Regions)]),
            (typeof(RankedProfileSettings), [Setting(SettingKeys.RankedProfile)]),
            (typeof(ClanRankedProfileSettings), [Setting(SettingKeys.ClanRankedProfile)]),
            (
                typeof(GameMission),
                town.Backend.Do(backend => backend.Challenges.GetAll(ada, days: 56).Select(task => task.Action).Distinct().ToArray())
            ),
            (
                typeof(ClanRankAssigmentResult),
                [
                    MatchJson.WriteGiven(
                        new RankResult
                        {
                            PlayerClanMmr = 1,
                            EnemyClanMmr = 1,
                            PlayerClanRank = 1,
                            EnemyClanRank = 1,
                        }
                    ),
                ]
            ),
        ];
        // Each mismatch becomes a readable message. The same name can be missing in many items of
        // an array, so repeated messages are merged before the assertion prints them.
        var unknown = written.SelectMany(kind => kind.Texts.SelectMany(text => Unknown(JsonDocument.Parse(text).RootElement, kind.Record)));
        Assert.Empty(unknown.Distinct());

        string Setting(string key) => town[0].Do(() => ZenkSettingsService.Instance!.GetSetting(key)!);
    }

    [Fact]
    public void The_game_and_the_backend_have_the_same_levels()
    {
        using var town = new Residents("ada");
        var levels = Table.Read("levels").Lines[0];
        town[0]
            .Do(() =>
            {
                // The manager must exist before its Instance is read.
                ProfileManager.EnsureCreated();
                var profile = ProfileManager.Instance;
                // The table holds a first amount and an increase. With first = 100 and more = 50,
                // level 0 would need 100 and level 1 would need 150.
                var first = levels.Int("first");
                Assert.Equal(
                    (levels.Int("highest"), first, first + levels.Int("more")),
                    (profile.MaxLevel, profile.GetLevelUpXp(0), profile.GetLevelUpXp(1))
                );
            });
    }

    /// <summary>
    /// Walks the JSON and the type in step. Arrays go on with the element type, so the member has
    /// to be a C# array, and objects look up each name among the JsonName values of the type. For
    /// {"a":{"b":1}}, a known "a" leads on to its type, and a missing "b" there is reported under
    /// that type's name. Plain values end the walk: names are compared, value types are not.
    /// </summary>
    private static IEnumerable<string> Unknown(JsonElement json, Type record) =>
        json.ValueKind switch
        {
            JsonValueKind.Array => json.EnumerateArray().SelectMany(item => Unknown(item, record.GetElementType()!)),
            JsonValueKind.Object => json.EnumerateObject()
                .SelectMany(entry =>
                    ContentMember.Of(record).FirstOrDefault(member => member.JsonName == entry.Name) is { } member
                        ? Unknown(entry.Value, member.Type)
                        : [$"{record.Name} has no {entry.Name}"]
                ),
            _ => [],
        };
}
