/*
 * Lets clients play practice matches as bots and checks what they achieve within a time limit. A
 * client becomes a bot when it gets a PracticeMind, which Fill does for the clients from a given
 * index on; a person below that index joins and chooses a team before Fill runs. The tests then
 * wait for a result, read through Do on the client whose view matters. Where only path finding
 * counts, a lone client loads the map and LevelWays is asked directly.
 */
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class PracticeTests
{
    [Fact]
    public void Bots_join_both_teams_and_fight()
    {
        using var match = new MatchBed(3) { IsPractice = true };
        Fill(match);
        match.Until(() => match.State(0) == Playing);
        // Sorting the counts accepts either team as the larger one: three bots split into 1 and 2.
        Assert.Equal([1, 2], match[0].Do(() => new[] { Team.Ct, Team.Tr }.Select(Count).Order().ToArray()));
        match.Until(() => match[0].Do(() => PhotonNetwork.playerList.Sum(player => player.GetKills())) > 1, 180);
    }

    [Fact]
    public void The_match_begins_once_the_person_has_chosen_a_team()
    {
        using var match = new MatchBed(3) { IsPractice = true, People = 1 };
        match.Join(0);
        Fill(match, first: 1);
        // Two bots alone must not start the match, even in 20 s. The person's choice is what moves
        // it on to the warm-up.
        match.Run(20);
        Assert.Equal(WaitingForPlayers, match.State(0));
        match.Choose(0, Team.Ct);
        match.Until(() => match.State(0) == Warmup, 5);
        Assert.True(match[0].Do(() => Count(Team.Tr)) > 0);
    }

    [Fact]
    public void A_raider_brings_the_bomb_to_a_site_and_it_explodes()
    {
        using var match = BeginDefuse(Team.Ct);
        match.Until(() => match[0].Do(() => IsWonBy(MvpReason.PlantingBomb)), 400);
    }

    [Fact]
    public void A_guard_finds_the_bomb_and_defuses_it()
    {
        using var match = BeginDefuse(Team.Tr);
        match.Until(() => match.State(0) == RoundPlaying);
        // If the guard came by early, they would kill the raider before the bomb is planted.
        Protect(seconds: 1000);
        match.Plant(0, BombSiteType.B);
        Protect(seconds: 0);
        match.Until(() => match[0].Do(() => IsWonBy(MvpReason.DefusingBomb)), 60);

        // Sets the protection of the first player, the person, on each client in turn. A duration
        // of 0 ends it, so the bot can deal with the raider and reach the bomb.
        void Protect(double seconds)
        {
            foreach (var client in match.Bench.Clients)
                client.Do(() => PhotonNetwork.playerList[0].SetUntouchableDuration(seconds));
        }
    }

    [Fact]
    public void They_set_off_as_soon_as_a_round_begins()
    {
        using var match = BeginDefuse(Team.Ct);
        // The state is read from the bot's own client, so the time counts from when that machine
        // knows of the round. Covering 4 units in 1.5 s takes about 2.7 units per second in a
        // straight line.
        match.Until(() => match.State(1) == RoundPlaying);
        var start = Place();
        match.Run(1.5);
        // Some take a detour, but nobody turns back.
        Assert.InRange(Vector3.Distance(start, Place()), 4, 10);

        Vector3 Place() => match.Player(1)!.Transform.Position;
    }

    [Fact]
    public void After_a_lost_round_a_team_saves_together_until_all_can_buy()
    {
        using var match = new MatchBed(3, "Defuse", "Saltgate") { IsPractice = true };
        match.Bench.FrameTime = 1 / 30.0;
        for (var i = 0; i < 3; i++)
        {
            match.Join(i);
            match.Choose(i, i == 0 ? Team.Tr : Team.Ct);
        }
        // The minds come after the teams are chosen, so both bots are sure to be guards.
        for (var i = 1; i < 3; i++)
            match[i].Do(() => new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes());

        // The first amount goes to client 1, the second to client 2. Their answers must agree both
        // times, although the amounts differ.
        Assert.Equal([false, false], BuyAfterLoss(match, 300, 1100));
        Assert.Equal([true, true], BuyAfterLoss(match, 2300, 3000));
    }

    /// <summary>The guards lose a round and begin the next one with this money.</summary>
    /// <returns>Whether each of them has bought a large gun.</returns>
    private static bool[] BuyAfterLoss(MatchBed match, params int[] money)
    {
        // On the second call this holds at once, because the first call ended in RoundPlaying.
        match.Until(() => match.State(0) == RoundPlaying, 120);
        match.Kill(0, 1);
        match.Kill(0, 2);
        match.Until(() => match.State(0) == RoundEnd);
        match.Run(1);
        // The money is set between the rounds, so it is what the guards have when they buy for the
        // next one.
        for (var i = 1; i < 3; i++)
            match[i].Do(() => PhotonNetwork.player.SetMoney(money[i - 1]));
        match.Until(() => match.State(0) == RoundPlaying);
        // AKR only names the slot; another gun in the same slot counts too.
        return [.. new[] { 1, 2 }.Select(i => match[i].Do(() => !match.Player(i)!.Weaponry.IsSlotEmpty(WeaponId.AKR.GetSlot())))];
    }

    /// <summary>A bot against a person who does not move.</summary>
    private static MatchBed BeginDefuse(Team person)
    {
        // The caller owns the bed and disposes it. The person takes a side before the bot joins,
        // and the tests rely on the bot taking the other one. At 30 frames a second, a wait of 400
        // s is at most 12,000 steps.
        var match = new MatchBed(2, "Defuse", "Saltgate") { IsPractice = true, People = 1 };
        match.Bench.FrameTime = 1 / 30.0;
        match.Join(0);
        match.Choose(0, person);
        Fill(match, first: 1);
        return match;
    }

    [Theory]
    [InlineData("KingOfTheHill")]
    [InlineData("CaptureTheFlag")]
    public void Bots_score_with_a_hill_or_a_flag_against_an_idle_player(string mode)
    {
        using var match = new MatchBed(2, mode, "SaltPans") { IsPractice = true };
        match.Bench.FrameTime = 1 / 30.0;
        match.Join(0);
        match.Choose(0, Team.Ct);
        Fill(match, first: 1);
        match.Until(() => match[0].Do(() => PhotonNetwork.room!.GetTeamScore(Team.Tr)) > 0, 240);
    }

    [Fact]
    public void Bots_choose_their_weapons_and_set_off_in_the_warm_up_of_Escalation()
    {
        using var match = new MatchBed(2, "Escalation", "Saltgate") { IsPractice = true };
        Fill(match);
        // Either event ends the wait, and the range check then tells them apart: if the warm-up
        // ran out first, the state is above Warmup and the test fails. This needs later states to
        // have higher ids.
        match.Until(() => match.State(0) > Warmup || match[0].Do(IsRunning));
        Assert.InRange(match.State(0), WaitingForPlayers, Warmup);
    }

    /// <summary>
    /// Looks at the player of the client whose Do runs it. A missing, unspawned or dead player is
    /// not running, and height is left out so that a fall does not count.
    /// </summary>
    private static bool IsRunning() =>
        PlayerManager.Instance?.LocalPlayer is { IsInstantiated: true, IsDead: false } player
        && LevelWays.Flat(player.Movement.Velocity()) > 3;

    [Fact]
    public void Bots_shoot_while_jumping_if_that_is_accurate()
    {
        using var match = new MatchBed(2, "SniperDuel", "SaltPans") { IsPractice = true };
        match.Bench.FrameTime = 1 / 30.0;
        match.Join(0);
        match.Choose(0, Team.Ct);
        Fill(match, first: 1);
        match.Until(() => match[1].Do(ShootsFromAir), 120);
    }

    /// <summary>
    /// A shot counts for 0.1 s, about three frames of 1/30 s, so a check need not hit the exact
    /// frame.
    /// </summary>
    private static bool ShootsFromAir() =>
        PlayerManager.Instance?.LocalPlayer is { IsInstantiated: true, IsDead: false } player
        && PracticeBody.IsFlying(player)
        && player.Weaponry.CurrentWeapon is GunController { SecondsSinceShot: < 0.1f };

    [Fact]
    public void Bots_who_hear_somebody_high_in_the_air_go_to_the_place_below()
    {
        using var match = new MatchBed(1, "SniperDuel", "SaltPans");
        match.Join(0);
        match[0]
            .Do(() =>
            {
                var ways = new LevelWays(Scenes.FindFirst<WayPoints>()!.Guide);
                // The jumper is 6 units up, but the distance is measured flat: the place found may
                // be up to 4 units from the spot below.
                var jumper = new Vector3(20, 6, 60);
                Assert.InRange(LevelWays.Flat(ways.PlaceNear(jumper) - jumper), 0, 4);
            });
    }

    [Fact]
    public void Bots_pass_a_door_without_touching_its_frame()
    {
        using var match = new MatchBed(1, "DeathMatch", "Saltgate");
        match.Join(0);
        match[0]
            .Do(() =>
            {
                var (corner, courtyard) = (new Vector3(50.25f, 0, 13.2f), new Vector3(45, 0, 25));
                var way = new Queue<Vector3>();
                // Find fills the queue with the points of the way. The first must lie in a
                // straight line from the corner; an empty queue makes Peek throw.
                new LevelWays(Scenes.FindFirst<WayPoints>()!.Guide).Find(corner, courtyard, way);
                Assert.True(LevelWays.IsStraight(corner, way.Peek()), $"{way.Peek()}");
            });
    }

    [Fact]
    public void Everybody_runs_from_the_explosion_in_time()
    {
        using var match = BeginDefuse(Team.Ct);
        match.Until(() => match.State(0) == RoundPlaying);
        match.Plant(1, BombSiteType.A);
        // Readiness is asked before Instance is touched. The second that follows leaves time for
        // damage to arrive before the bot's health is compared.
        match.Until(() => match[1].Do(() => BombManager.IsNetworkReady && BombManager.Instance.Fuse.IsDetonated()), 90);
        match.Run(1);
        Assert.Equal(100, match[1].Do(() => PhotonNetwork.player.GetHealth()));
    }

    /// <summary>
    /// HasWinTeam comes before GetWinTeam because the waits ask this from before a round is
    /// decided.
    /// </summary>
    private static bool IsWonBy(MvpReason reason) =>
        PhotonNetwork.room is { } room && room.HasWinTeam() && room.GetWinTeam().MvpReason == reason;

    /// <summary>
    /// Turns the clients from first upwards into bots. The mind is kept across scenes, so that
    /// loading another one does not leave the client without control.
    /// </summary>
    private static void Fill(MatchBed match, int first = 0)
    {
        for (var i = first; i < match.Bench.Clients.Count; i++)
        {
            // This is the first match on their machines.
            match[i].Do(() => LocalStore.SetInt("tutorial", 0));
            match.Join(i);
            match[i].Do(() => new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes());
        }
    }

    private static int Count(Team team) => PhotonNetwork.playerList.Count(player => player.GetTeam() == team);
}
