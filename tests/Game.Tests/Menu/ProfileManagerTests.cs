/*
 * Checks level and rank arithmetic, medal upgrades and weapon statistics. The tests of experience
 * and of the interrupted upgrade run inside a signed-in client from Residents, because the
 * managers live there. The other two call the recipe lookup and the statistics class directly,
 * without a client. Server data is prepared at the backend first, and only then does a client
 * reconnect and create its manager.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Tests.Menu;

public class ProfileManagerTests
{
    /// <summary>
    /// Storage name under which the game notes an upgrade in progress. The crash test writes it and
    /// then waits for it to vanish, so it must match the name that the game uses.
    /// </summary>
    private const string TargetMedal = "target_medal_recipe_code";

    [Fact]
    public void Experience_raises_the_level()
    {
        using var town = new Residents("Anna");
        town[0]
            .Do(() =>
            {
                ProfileManager.EnsureCreated();
                RankedProfileManager.EnsureCreated();
                var (profile, ranked) = (ProfileManager.Instance, RankedProfileManager.Instance);
                // The first 6150 points pay for two levels and leave 50. The next 6500 pay for
                // exactly two more, so the remainder stays 50. Ranked play is still locked at
                // level 2 and open at level 4.
                profile.AddXp(6150);
                Assert.Equal((2, 50), (profile.GetLevel(), profile.GetLevelXp()));
                Assert.False(ranked.IsRankedUnlocked);
                profile.AddXp(6500);
                Assert.Equal((4, 50), (profile.GetLevel(), profile.GetLevelXp()));
                Assert.True(ranked.IsRankedUnlocked);

                // At the highest level, players still collect experience.
                profile.AddXp(1_000_000);
                profile.AddXp(0);
                Assert.Equal(50, profile.GetLevel());
                var xp = profile.GetLevelXp();
                profile.AddXp(7);
                Assert.Equal((50, xp + 7), (profile.GetLevel(), profile.GetLevelXp()));

                // Rank 1 starts at exactly 800 points, and rank 9 is the top however many points
                // follow. Rank numbers beyond the top, such as 99, are treated as rank 9, while -1
                // stands for a player without a rank.
                Assert.Equal((0, 1, 9, 9), (By(799), By(800), By(1999), By(50_000)));
                int By(int mmr) => ranked.GetRankByMmr(mmr);
                Assert.Equal(ranked.GetRankMmr(99), ranked.GetRankMmr(9));
                Assert.Equal("No rank yet", profile.GetRankName(-1));
                Assert.Same(profile.RankCalibrationIcon, profile.GetRankIcon(-1));
                Assert.Equal("Marshal", profile.GetRankName(99));
            });
    }

    [Fact]
    public void A_medal_costs_all_levels_once_even_if_the_game_crashes()
    {
        using var town = new Residents("Anna");
        var id = town.IdOf(0);
        Make(town, id, level: 50, medal: 149);
        // The game crashed after the player received the medal, but before the levels were reset.
        town.Backend.Do(backend =>
        {
            backend.Db.Execute($"DELETE FROM item WHERE player = {id} AND definition = 149");
            return backend.Belongings.Give(id, 150);
        });
        // DIAMOND is the recipe that turns medal 149 into 150, so this note matches the exchange
        // made above. Levels are still 50 at this point.
        town.Await(0, () => ZenkStorageService.Instance!.SaveStringAsync(TargetMedal, "RECIPE_MEDAL_VETERAN2021_DIAMOND"));
        town.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());

        // Nothing here asks for an upgrade. Creating the manager must be enough to find the note,
        // reset the levels, wear the medal and delete the note.
        town[0].Do(ProfileManager.EnsureCreated);
        town.Until(() => town[0].Do(() => !ZenkStorageService.Instance!.IsFileExist(TargetMedal)));
        town.Until(() => town[0].Do(() => Badges.FindWorn(Badges.GetOwned()) != null));
        town[0]
            .Do(() =>
            {
                Assert.Equal(0, ProfileManager.Instance.GetLevel());
                Assert.Equal(150, ProfileManager.GetInventoryVeteranMedal()!.DefinitionId);
                Assert.False(ProfileManager.Instance.CanUpgradeMedal);
            });
    }

    /// <summary>
    /// A held value of 0 means no medal at all and is passed as null, which leads to bronze. Medal
    /// 150 is the last one, and 145 lies just below the range, so both must throw.
    /// </summary>
    [Theory]
    [InlineData(0, "BRONZE")]
    [InlineData(146, "SILVER")]
    [InlineData(149, "DIAMOND")]
    [InlineData(150, null)]
    [InlineData(145, null)]
    public void Each_medal_can_be_upgraded_to_the_next(int held, string? next)
    {
        var medal = held == 0 ? null : new ZenkInventoryItem { DefinitionId = held };
        if (next == null)
            Assert.Throws<NotSupportedException>(() => ProfileManager.GetUpMedalRecipeCode(medal));
        else
            Assert.Equal("RECIPE_MEDAL_VETERAN2021_" + next, ProfileManager.GetUpMedalRecipeCode(medal));
    }

    [Fact]
    public void Statistics_are_stored_for_each_mode_and_gun()
    {
        var stats = Stats(
            ("defuse_kills", 3),
            ("deathmatch_kills", 4),
            ("defuse_deaths", 0),
            ("deathmatch_deaths", 0),
            ("defuse_shots", 0),
            ("deathmatch_shots", 0),
            ("defuse_hits", 0),
            ("deathmatch_hits", 0),
            ("gun_defuse_m4_hits", 5),
            ("gun_defuse_m4_shots", 20)
        );
        // Without a mode, kills are added up over the modes: 3 + 4 = 7. With zero deaths the ratio
        // is the number of kills, and with zero shots the accuracy is 0. The gun's own 20 shots do
        // not count towards that overall accuracy. Its 5 hits give 25, a percentage.
        Assert.Equal((7, 3), (stats.GetKills(), stats.GetKills("Defuse")));
        Assert.Equal((7f, 0f), (stats.GetKillDeathRatio(), stats.GetAccuracy()));
        Assert.Equal(25, stats.GetGunAccuracy(WeaponId.M4, "Defuse"));
    }

    private static ZenkPlayerStats Stats(params (string Name, int Value)[] values) =>
        new("", values.Select(value => new PlayerStat { Name = value.Name, IntValue = value.Value }), "SEASON_01");

    /// <summary>
    /// Writes straight to the backend, so a client that is already signed in has to reconnect
    /// before relying on these values.
    /// </summary>
    private static void Make(Residents town, string id, int level, int medal) =>
        town.Backend.Do(backend =>
        {
            backend.Stats.Set(id, "level_id", level);
            return backend.Belongings.Give(id, medal);
        });
}
