/*
 * Plays ranked defuse matches between complete clients and checks what outlasts a round, a change
 * of sides, an absence or a restart. Most tests drive ModeBed, which waits until the clients
 * present share a state; the duel uses MatchBed directly, because there one client has to stand
 * still while the other runs on. Values are mostly read through the opponent's client, so they
 * also prove that the change went over the network. First usually wins by killing Second, which
 * makes the scores predictable.
 */
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play ranked matches. Even numbers begin as Guards, odd ones as Raiders.</summary>
public sealed class RankedMatchTests
{
    private const int First = 0;
    private const int Second = 1;

    /// <summary>
    /// The team is read from the other client. The viewer is 1 - i, so this works only for players
    /// 0 and 1.
    /// </summary>
    private static Team Side(ModeBed match, int i) => match.See(1 - i, i, player => player.GetTeam());

    [Fact]
    public void Teams_change_sides_at_half_time_and_lose_their_money_and_weapons()
    {
        // In a private match the players choose their teams, which Begin does for them.
        using var match = new ModeBed(2, "RankedDefuse", "Saltgate", GameType.Private);
        match.Begin(2);
        match.Reach(RoomFill);
        match.Reach(Warmup);
        // Each life begins with the time to buy.
        match.Kill(Second, First);
        match.Until(() => match.IsAlive(First));
        // The server needs a moment to answer. Pressing the key several times buys only one vest.
        for (var press = 0; press < 4; press++)
        {
            match[First]
                .Do(() =>
                    GameController.Instance.Shop!.SelectEquipment(
                        GameController.Instance.Equipment.Single(item => item.Id == WeaponId.Vest)
                    )
                );
            // The waits are 0, 0.5, 1 and 1.5 seconds. The second press therefore comes before an
            // answer can be expected, the later ones after it.
            match.Rush(0.5 * press);
        }
        // Warmup gives 12000, and one vest costs 650. A second purchase would show as 10700.
        Assert.Equal((100, 12000 - 650), match.See(Second, First, player => (player.GetArmor(), player.GetMoney())));
        match.Reach(RoundStarting);
        // The price of armour in ranked matches.
        Assert.Equal((0, false), match.See(Second, First, player => (player.GetArmor(), player.HasHelmet())));
        // The armour from the warmup is gone, so the vest has to be paid again in full.
        Assert.Equal(650, Buy(WeaponId.Vest));
        Assert.Equal(100, match.See(Second, First, player => player.GetArmor()));

        // A half is as many rounds as one side can win before the change, so winning them all
        // doesn't yet decide the match.
        var half = match[First].Do(() => GameController.Instance.MaxRounds / 2);
        for (var round = 1; round <= half; round++)
        {
            match.Reach(RoundPlaying);
            // Players who survive keep what they have bought. Who has a vest only pays for the helmet.
            if (round == 2)
                Assert.Equal((350, 400), (Buy(WeaponId.VestAndHelmet), Buy(WeaponId.DefuseKit)));
            else if (round == 3)
                Assert.Equal((0, 0, 0), (Buy(WeaponId.Vest), Buy(WeaponId.VestAndHelmet), Buy(WeaponId.DefuseKit)));
            // First has to survive, or the purchases of the earlier rounds would be lost and the
            // prices above would not hold.
            match.Kill(First, Second);
            match.Reach(RoundEnd);
            Assert.Equal((round, 0), match.Scores());
        }
        match.Reach(SwapCountdown, 20);
        // The result of the round would cover the countdown.
        match[First].Do(() => Assert.False(GameController.Instance.GameHud.GetView<WinnersView>().IsVisible));
        match.Reach(SwapEnd, 20);
        // The scores move with the players. First has won every round as a Guard, so the points
        // now stand with the Raiders.
        Assert.Equal(((0, half), Team.Tr, Team.Ct), (match.Scores(), Side(match, First), Side(match, Second)));
        match.Reach(RoundStarting);
        // The second half begins with 800 and without armour, however much was left before.
        Assert.Equal((800, 0), match.See(Second, First, player => (player.GetMoney(), player.GetArmor())));
        // First is a Raider now and may have been given the bomb, which would make the count
        // depend on chance.
        Assert.Equal(2, match[First].Do(() => GameController.Instance.GetPlayerWeapons().Count(weapon => weapon.Id != WeaponId.Bomb)));

        match.Reach(RoundPlaying);
        // This is the win number half + 1, more than the opponent can still reach, so the match
        // ends without playing the remaining rounds.
        match.Kill(First, Second);
        match.Reach(Statistics, 30);
        Assert.Equal(Team.Tr, match[Second].Do(() => PhotonNetwork.room!.GetFinalWinTeam().Team));
        match.Until(() => match.Exit(First) == "finished");

        // Returns what the player has paid.
        int Buy(WeaponId item)
        {
            // The price is the difference between two readings, so 0 means that the purchase was
            // refused.
            var money = match.See(Second, First, player => player.GetMoney());
            match[First]
                .Do(() =>
                {
                    // Armour and weapons are sold through different methods. What isn't found
                    // among the equipment is expected exactly once in the list of weapons, or
                    // Single throws.
                    var (shop, equipment) = (GameController.Instance.Shop!, GameController.Instance.Equipment);
                    if (Array.Find(equipment, one => one.Id == item) is { } armour)
                        shop.SelectEquipment(armour);
                    else
                        shop.SelectWeapon(shop.BuyWeapons.Single(one => one.Id == item));
                });
            // The server has to confirm the purchase before the money is read again.
            match.Rush(0.5);
            return money - match.See(Second, First, player => player.GetMoney());
        }
    }

    [Fact]
    public void Players_who_leave_a_match_and_return_are_paid_for_the_rounds_that_they_missed()
    {
        // An odd number puts the friend on the side of Second, whose account serves as the
        // measure.
        const int friend = 3;
        using var match = new ModeBed(4, "RankedDefuse", "Saltgate");
        for (var i = 0; i < 4; i++)
            match.Join(i);
        match.Reach(RoundPlaying);
        // The friend dies before leaving, so there is one death to remember.
        match.Kill(First, friend);
        match.Leave(friend);
        for (var round = 1; round <= 2; round++)
        {
            match.Reach(RoundPlaying);
            // With the friend gone, Second is the last Raider, and one kill ends the round.
            match.Kill(First, Second);
            match.Reach(RoundEnd);
        }
        match.Join(friend);
        match.Reach(RoundStarting);
        // Second has stayed and lost the same rounds, so equal money means that the absence was
        // paid like presence.
        Assert.Equal(Account(Second), Account(friend));
        // The death from before the absence is kept, and the missed rounds add none.
        Assert.Equal(1, match.See(First, friend, player => player.GetDeaths()));

        (Team, int) Account(int i) => match.See(First, i, player => (player.GetTeam(), player.GetMoney()));
    }

    [Fact]
    public void A_duel_waits_until_a_player_who_starts_the_game_again_is_back_in_the_level()
    {
        const double frame = 1 / 30.0;
        using var match = new MatchBed(2, "RankedDefuse", "Saltgate");
        match.Join(First);
        match.Join(Second);
        match.Until(() => match.State(Second) == RoundPlaying, 200);
        match.Run(1);
        match.Kill(First, Second);
        match.Until(() => match.State(Second) == RoundEnd);
        // First goes away between two rounds, so the next one begins with a player missing.
        match.Restart(First);
        match.Until(() => match.State(Second) == RoundStarting);
        match.Run(16.5);
        match.Enter(First);
        // The level takes some seconds to load.
        for (var time = 0.0; time < 5; time += frame)
        {
            // For 5 seconds only the clock, Second and the server move on. First is left out on
            // purpose, like a client that is busy loading and answers nothing.
            match.Bench.Skip(TimeSpan.FromSeconds(frame));
            match[Second].Step(seconds: frame);
            match.Bench.Rooms.Step();
        }
        Assert.True(
            match[Second].Do(() => GameHud.Instance!.GetView<MatchStateView>().IsVisible),
            "Nothing says what the round waits for."
        );
        match.Until(() => match.State(First) == RoundPlaying);
        // One more second shows that the round really goes on with both players, instead of ending
        // right after it began.
        match.Run(1);
        Assert.Equal((RoundPlaying, true), (match.State(Second), match.Player(First) is { IsDead: false }));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void In_public_matches_the_server_assigns_the_teams_and_knows_who_has_won(bool isGiveUp)
    {
        using var match = new ModeBed(2, "RankedDefuse", "Saltgate");
        match.Join(First);
        match.Join(Second);
        // Nobody has called Choose, so these teams come from the server.
        Assert.Equal((Team.Ct, Team.Tr), (Side(match, First), Side(match, Second)));
        match.Until(() => match.IsAlive(First) && match.IsAlive(Second));
        match.Reach(RoundStarting);
        Assert.True(match[First].Do(() => GameController.Instance.IsVoteSupported && GameController.Instance.CanStartVote));

        // The client's number of rounds must agree with the server's, since the server decides
        // when the match is over.
        var half = match[First].Do(() => GameController.Instance.MaxRounds / 2);
        // The server counts the rounds itself.
        Assert.Equal(new RoomServerOptions().RankedRounds, 2 * half);
        for (var round = 1; round <= half; round++)
        {
            match.Reach(RoundPlaying);
            // A master client that writes other scores would hold up the match: all clients would try to end it, and the server would refuse.
            if (round == 2)
                match[First]
                    .Do(() => PhotonNetwork.room!.SetCustomProperties(new() { [MatchKeys.CtScore] = half, [MatchKeys.TrScore] = half }));
            match.Kill(First, Second);
            match.Reach(RoundEnd);
            // In round 2 this also shows that the forged scores are gone again: it is 2:0, not a
            // draw at half.
            Assert.Equal((round, 0), match.Scores());
        }
        match.Reach(SwapEnd, 30);
        Assert.Equal(((0, half), Team.Tr, Team.Ct), (match.Scores(), Side(match, First), Side(match, Second)));

        // First needs a single win after the change of sides. It comes either from a kill or from
        // the opponent leaving.
        match.Reach(RoundPlaying);
        if (isGiveUp)
            match.Leave(Second);
        else
            match.Kill(First, Second);
        match.Reach(Statistics, 400);
        var result = match[First].Do(() => PhotonNetwork.room!.GetFinalWinTeam());
        // The Raiders win both ways, as First plays for them now. Only the flag tells a surrender
        // from a win in play.
        Assert.Equal((Team.Tr, isGiveUp), (result.Team, result.IsGiveUp));
        match.Reach(RankAssignment, 20);
        match.Until(() => match.Exit(First) == "finished");
    }
}
