using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Runs alone, because other tests would use memory meanwhile.</summary>
[CollectionDefinition(nameof(RoundTripTests), DisableParallelization = true)]
[Collection(nameof(RoundTripTests))]
public sealed class RoundTripTests
{
    private const int Rounds = 5;

    /// <summary>In seconds.</summary>
    private const double LongestMatch = 720;

    /// <summary>After this number of visits, memory should not grow any more.</summary>
    private const int Settled = 2;

    /// <summary>Allowed growth in bytes, for logs and similar data. A match or a menu that is not released is much larger.</summary>
    private const long SmallChange = 3_000_000;

    [Fact]
    public void Five_matches_from_the_menu_to_their_last_page_and_back_leave_nothing_behind()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var kept = KeepToOneLevel(menu);
        var remains = "";
        var memory = new List<long>();
        var played = 0;
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < 2; i++)
                menu.Play(i, "DeathMatch");
            menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
            menu.Click(0, "Guards/Join");
            menu.Click(1, "Raiders/Join");

            menu.Residents.Bench.FrameTime = 0.1;
            menu.Until(() => menu.StateOf(0) == MatchStates.Statistics && menu.StateOf(1) == MatchStates.Statistics, LongestMatch);
            menu.Until(() => menu.StateOf(0) == MatchStates.NextMatch, 120);
            menu.Residents.Bench.FrameTime = 1 / 60.0;
            for (var i = 0; i < 2; i++)
            {
                menu.Click(i, "Page/Leave");
                menu.Click(i, "Buttons/Positive");
            }
            for (var i = 0; i < 2; i++)
                menu.UntilInMenu(i);
            menu.Run(2);

            var before = played;
            played = menu[0].Do(() => ZenkPlayerService.Instance!.Player!.TimeInGame);
            Assert.True(played > before, "The profile does not count the time of the last match.");
            menu[0].Do(NoServiceTwice);
            if (round == Settled)
                remains = menu.Remains(0);
            memory.Add(Memory());
            if (round == 0)
                kept.AddRange(Shorten(menu));
        }
        GC.KeepAlive(kept);
        Assert.Equal(remains, menu.Remains(0));
        // A match can need a model that no earlier one has needed. Only what is left behind grows every time.
        var growth = memory.Zip(memory.Skip(1), (before, after) => after - before).Skip(Settled).Min();
        Assert.True(growth < SmallChange, $"Memory after each match: {string.Join(", ", memory)}");
    }

    /// <summary>Each level needs its own memory.</summary>
    /// <returns>The assets that clients must not load again.</returns>
    private static List<EngineObject> KeepToOneLevel(MenuBed menu) =>
        [
            .. menu.Residents.Bench.Clients.SelectMany(client =>
                client.Do(() =>
                {
                    var others = LevelCatalog.GetLevels("DeathMatch").Where(level => level.Name != "MerryYard").ToArray();
                    foreach (var level in others)
                        Set(level, "_gameModes", new GameModes());
                    return others;
                })
            ),
        ];

    /// <summary>The first match takes its ten minutes. The others run through the same states, only faster.</summary>
    /// <returns>The assets that clients must not load again.</returns>
    private static EngineObject[] Shorten(MenuBed menu) =>
        [
            .. menu.Residents.Bench.Clients.Select(client =>
                client.Do(() =>
                {
                    var match = Assets.Load<DeathmatchController>("GameModes/DeathMatch")!;
                    Set(match, "_deathMatchDuration", 15f);
                    return match;
                })
            ),
        ];

    private static void Set(EngineObject asset, string field, object value) =>
        ContentMember.Find(asset.GetType(), field)!.Set(asset, value);

    private static void NoServiceTwice()
    {
        var services = Scenes.FindAll<Component>(inactive: true).Select(part => part.GetType()).Where(IsService);
        Assert.Empty(services.GroupBy(type => type).Where(same => same.Count() > 1).Select(same => same.Key.Name));
    }

    private static bool IsService(Type type)
    {
        for (var parent = type.BaseType; parent != null; parent = parent.BaseType)
            if (parent.IsGenericType && parent.GetGenericTypeDefinition() is var kind)
                if (kind == typeof(Singleton<>) || kind == typeof(LazySingleton<>))
                    return true;
        return false;
    }

    private static long Memory()
    {
        for (var i = 0; i < 3; i++)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
