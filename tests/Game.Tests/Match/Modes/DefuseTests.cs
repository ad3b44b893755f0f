/*
 * Plays Defuse with two to six complete clients and checks rounds, money, the bomb, the HUD and
 * lost connections. A test usually begins a match, reaches a state such as RoundPlaying, acts
 * through ModeBed and then compares what the clients report. Time only passes while the bed runs,
 * so the order of Reach, Rush and Until decides what has already happened at an assertion. Money
 * and scores build up from round to round, which means that a step added in the middle of a test
 * shifts the later numbers.
 */
using Korvanth.Rooms.Links;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.Statistics;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play Defuse. Even numbers are Guards, odd ones Raiders.</summary>
public sealed class DefuseTests
{
    /// <summary>The same values as in content/GameModes/Defuse.xml.</summary>
    private const int StartMoney = 800,
        MostMoney = 6000,
        KillReward = 300,
        WinReward = 2000,
        BombWinReward = 2200,
        LossReward = 2000,
        FurtherLossReward = 500,
        PlantReward = 300,
        TeamPlantReward = 200,
        DefuseReward = 300;

    /// <summary>
    /// These are client numbers and not teams. They fit the teams because an even client becomes a
    /// Guard and an odd one a Raider.
    /// </summary>
    private const int Guard = 0;
    private const int Raider = 1;

    /// <summary>
    /// Reads the money of player i on the viewer's client. With another player as the viewer, the
    /// check also covers the way over the network.
    /// </summary>
    private static int Money(ModeBed match, int i, int viewer) => match.See(viewer, i, player => player.GetMoney());

    private static MvpReason Reason(ModeBed match) => match[Guard].Do(() => PhotonNetwork.room!.GetWinTeam().MvpReason);

    /// <summary>
    /// Only works while a round is being fought and the raider is alive, because it waits at most 5
    /// seconds for BombPlanted.
    /// </summary>
    private static void Plant(ModeBed match, int raider)
    {
        match.Plant(raider, BombSiteType.A);
        match.Reach(BombPlanted, 5);
    }

    [Fact]
    public void A_newcomer_gets_a_spawn_point_where_nobody_stands()
    {
        using var match = new ModeBed(4, "Defuse", "Saltgate", GameType.Private);
        match.Begin(3);
        // The others move up in the list of players, so the newcomer has the number that the last one had.
        match.Leave(1);
        match.Join(3);
        // The newcomer must know both remaining players before choosing a team, or there would be
        // nobody to keep away from.
        match.Until(() => match[3].Do(() => PlayerManager.Instance.RemotePlayers.Count) == 2);
        match.Choose(3, Team.Ct);
        match.Until(() => match.IsAlive(3));

        // Each client reports its own position, so the result does not depend on how far the
        // others have caught up.
        var places = new[] { 0, 2, 3 }
            .Select(i => match[i].Do(() => GameController.Instance.PlayerController!.Transform.Position))
            .ToArray();
        Assert.True(Vector3.Distance(places[2], places[0]) > 0.8f, "The newcomer stands inside the first player.");
        Assert.True(Vector3.Distance(places[2], places[1]) > 0.8f, "The newcomer stands inside the last player.");
    }

    [Fact]
    public void A_spectator_who_joins_a_team_during_a_round_does_not_count_as_alive()
    {
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        match.Begin(3);
        match.Reach(RoundPlaying);
        match.Choose(2, Team.Spectator);
        match.Until(() => !match.IsAlive(2));
        // Client 2 is a Guard again, but without a character. The death of client 0 must therefore
        // end the round for the Raiders, which gives 0 to 1.
        match.Choose(2, Team.Ct);
        match.Kill(Raider, Guard);
        match.Reach(RoundEnd, 5);
        Assert.Equal((0, 1), match.Scores());
    }

    [Fact]
    public void Who_changes_the_team_between_rounds_sees_the_new_team_and_its_task()
    {
        const int dead = 2;
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        match.Begin(3);
        match.Reach(RoundPlaying);
        match.Kill(Raider, dead);
        match[dead].Do(() => TeamSelectHud.Instance!.Open());
        // The menu has to stay open for a dead player while the round goes on.
        match.Rush(5);
        Assert.True(match[dead].Do(() => TeamSelectHud.Instance!.IsOpened));
        match[dead].Do(() => TeamSelectHud.Instance!.Close());
        // The other Guard is still alive, so the round is not over, and the dead player sees the
        // names of both Guards.
        match.Until(() => Names().SequenceEqual([Name(Guard), Name(dead)]));
        match.Kill(Guard, Raider);
        match.Reach(RoundEnd, 5);
        match.Choose(dead, Team.Tr);
        match.Rush(0.5);
        // After the change, the Raider's name takes the place of the Guard's name. A list that
        // still follows the old team would fail here.
        Assert.Equal([Name(Raider), Name(dead)], Names());
        match.Reach(RoundStarting);
        // Changing back in the next phase must show the task of the new team within 2 seconds.
        match.Choose(dead, Team.Ct);
        match.Until(() => match[dead].Do(() => Scenes.FindAll<Label>().Any(label => label.Text == Texts.Get("Defuse/YouAreGuard"))), 2);

        string Name(int i) => match[i].Do(() => PhotonNetwork.player.NickName);

        // Only teammates have their names on their tiles.
        string[] Names() =>
            match[dead]
                .Do(() =>
                    Scenes
                        .FindAll<PlayerNavigateView>()
                        .Select(tile => tile.Transform.Find("Name")!)
                        .Where(name => name.SceneObject.Active)
                        .Select(name => name.GetComponent<Label>()!.Text)
                        .ToArray()
                );
    }

    [Fact]
    public void Newcomers_read_where_the_bomb_is_and_after_the_round_the_clock_is_back_although_it_still_beeps()
    {
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        match.Begin(2);
        match.Reach(RoundPlaying);
        Plant(match, Raider);
        // The third client comes after the planting, so it has to learn the site from the state of
        // the room.
        match.Join(2);
        match.Until(() => match[2].Do(() => Sign().Active));
        Assert.Equal("PLANTED AT A", match[2].Do(() => Sign().Transform.Find("Site")!.GetComponent<Label>()!.Text));
        // The round ends by a kill and not by the bomb, which is still planted when the sign has
        // to disappear.
        match.Kill(Raider, Guard);
        match.Reach(RoundEnd, 5);
        match.Rush(2);
        Assert.All([Guard, 2], viewer => Assert.False(match[viewer].Do(() => Sign().Active)));

        static SceneObject Sign() => GameController.Instance.Display.TeamGameStatsView.Transform.Find("Clock/Bombed")!.SceneObject;
    }

    [Fact]
    public void A_guard_who_defuses_the_bomb_keeps_their_gun_even_if_others_lie_beside_it()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate", GameType.Private);
        match.Begin(2);
        match.Reach(RoundPlaying);
        Plant(match, Raider);
        var bomb = match[Guard].Do(() => BombManager.Instance.GetBombPosition());
        // A small step to the side keeps the Guard in reach of the bomb and of the gun that is
        // dropped above it.
        match.Bring(Guard, bomb + new Vector3(0.4f, 0.1f, 0));
        match[Guard].Do(() => GameController.Instance.SetPlayerWeapon(WeaponId.M4));
        match[Raider]
            .Do(() =>
                WeaponDropManager.Instance.DropImmediately(
                    new WeaponDropMessage { WeaponId = WeaponId.AKR, Position = bomb + Vector3.UnitY }
                )
            );
        // Otherwise the Raider would take the gun.
        match.Kill(Guard, Raider);
        // The key E must have two possible meanings, picking up and defusing, before it is
        // pressed. Otherwise the test would prove nothing.
        match.Until(() => match[Guard].Do(() => GameController.Instance.PlayerController!.Weaponry.PickupController.HasNearbyDrop));

        match[Guard].Input.Press(Key.E);
        match.Until(() => match[Guard].Do(() => BombManager.Instance.Fuse.IsDefused), 15);
        // Players don't let go of the key at once.
        match.Rush(0.3);
        // The key is still held after the defusal, so this fails if it then swaps the M4 for the
        // AKR on the ground.
        Assert.True(match[Guard].Do(() => GameController.Instance.PlayerController!.Weaponry.HasWeapon(WeaponId.M4)));
    }

    [Fact]
    public void The_button_that_has_planted_the_bomb_fires_no_gun_until_it_is_pressed_again()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate", GameType.Private);
        match.Begin(2);
        match.Reach(RoundPlaying);
        match.Bring(Raider, match[Raider].Do(() => BombManager.Instance.GetBombSite(BombSiteType.A).GetRandomPoint()));
        BeginPlanting();
        // Somebody attacks the raider, who takes a gun instead. It fires although the button was held all the time.
        match[Raider].Input.Tap(Key.D2);
        match.Rush(3);
        // The switch interrupts the planting, and the held button now belongs to the gun, so its
        // magazine is no longer full.
        Assert.True(HasFired());
        match[Raider].Input.ReleaseMouse(0);

        // HasFired only looks at the weapon in hand, and the gun in the second slot has already
        // fired. The AKR brings a full magazine for the second half.
        match[Raider].Do(() => GameController.Instance.SetPlayerWeapon(WeaponId.AKR));
        BeginPlanting();
        match.Reach(BombPlanted, 6);
        match[Raider].Input.Tap(Key.D2);
        match.Rush(1);
        match[Raider].Input.Tap(Key.D1);
        match.Rush(2);
        // The button has been held since before the planting ended. Neither changing to the second
        // slot nor to the first may turn that into a shot.
        Assert.False(HasFired());

        match[Raider].Input.ReleaseMouse(0);
        match.Rush(0.2);
        // A new press must work again, which shows that the block ends with the release.
        match[Raider].Input.PressMouse(0);
        match.Until(HasFired);

        void BeginPlanting()
        {
            match[Raider].Input.Tap(Key.D4);
            match.Rush(0.2);
            match[Raider].Input.PressMouse(0);
            // Waiting for the Planting state makes sure that the button has really started the
            // planting before the test goes on.
            match.Until(() => match[Raider].Do(() => Weapon() is BombController { State: BombState.Planting }), 3);
            match.Rush(1);
        }

        // Also false if the weapon in hand is no gun, for example while the bomb is held.
        bool HasFired() => match[Raider].Do(() => Weapon() is GunController { Rounds.IsMagazineFull: false });

        static WeaponController? Weapon() => GameController.Instance.PlayerController!.Weaponry.CurrentWeapon;
    }

    [Fact]
    public void A_round_can_be_won_in_four_ways_and_the_majority_wins_the_match()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate", GameType.Private);
        match.Begin(2);
        // Before the first round, players have the maximum of 6000. RoundStarting then sets them
        // to 800.
        Assert.Equal((MostMoney, MostMoney), (Money(match, Guard, Raider), Money(match, Raider, Guard)));
        match.Reach(RoundStarting);
        Assert.Equal((StartMoney, StartMoney), (Money(match, Guard, Raider), Money(match, Raider, Guard)));
        // A newcomer would not know what to do with the bomb.
        match.Until(() => match[Raider].Do(() => Scenes.FindAll<Label>().Any(label => label.Text == Texts.Get("Alert/BombArea"))));

        // The Raider is killed.
        match.Reach(RoundPlaying);
        match[Guard].Do(() => GameController.Instance.SetPlayerWeapon(WeaponId.M4));
        match.Kill(Guard, Raider, WeaponId.USP);
        match.Reach(RoundEnd);
        Assert.Equal((1, 0), match.Scores());
        Assert.Equal(MvpReason.MostEliminations, Reason(match));
        // The Guard has 800 + 300 + 2000 = 3100, the Raider 800 + 2000 = 2800.
        var (guard, raider) = (StartMoney + KillReward + WinReward, StartMoney + LossReward);
        Assert.Equal((guard, raider), (Money(match, Guard, Raider), Money(match, Raider, Guard)));

        // The bomb explodes. The Guard is far away.
        match.Reach(RoundPlaying);
        Assert.True(match.IsAlive(Raider));
        // The Guard survived the first round and keeps the gun that was given to them there.
        Assert.True(match[Guard].Do(() => GameController.Instance.PlayerController!.Weaponry.HasWeapon(WeaponId.M4)));
        Plant(match, Raider);
        match.Reach(RoundEnd);
        Assert.Equal((1, 1), match.Scores());
        Assert.Equal(MvpReason.PlantingBomb, Reason(match));
        (guard, raider) = (guard + LossReward, raider + PlantReward + TeamPlantReward + BombWinReward);
        // The Guard has 3100 + 2000 = 5100. The Raider has 2800 + 300 + 200 + 2200 = 5500, the
        // planting being paid on top of the win.
        Assert.Equal((guard, raider), (Money(match, Guard, Raider), Money(match, Raider, Guard)));

        // The Guard defuses the bomb.
        match.Reach(RoundPlaying);
        Plant(match, Raider);
        match.Bring(Guard, match[Guard].Do(() => BombManager.Instance.GetBombPosition()));
        match[Guard].Input.Press(Key.E);
        TryEverythingElse(match);
        // The round goes on until the announcement is over.
        match.Until(() => match[Raider].Do(() => Scenes.FindAll<Label>().Any(label => label.Text == Texts.Get("Hud/Defused"))));
        // The defusal is already announced, but the state only changes to RoundEnd afterwards.
        Assert.Equal(BombPlanted, match.State(Raider));
        match.Reach(RoundEnd, 20);
        match[Guard].Input.Release(Key.E);
        Assert.Equal((2, 1), match.Scores());
        Assert.Equal(MvpReason.DefusingBomb, Reason(match));
        (guard, raider) = (guard + DefuseReward + BombWinReward, raider + PlantReward + TeamPlantReward + LossReward);
        (guard, raider) = (Math.Min(MostMoney, guard), Math.Min(MostMoney, raider));
        // The sums would be 5100 + 300 + 2200 = 7600 and 5500 + 300 + 200 + 2000 = 8000, so both
        // are cut to 6000.
        Assert.Equal((guard, raider), (Money(match, Guard, Raider), Money(match, Raider, Guard)));

        // Nothing happens. Raiders who only hide get no money.
        match.Reach(RoundPlaying);
        // At the maximum, a missing reward could not be told from a capped one. From 800, any
        // payment would show.
        match[Raider].Do(() => PhotonNetwork.player.SetMoney(StartMoney));
        match.Reach(RoundEnd);
        Assert.Equal((3, 1), match.Scores());
        Assert.Equal((Math.Min(MostMoney, guard + WinReward), StartMoney), (Money(match, Guard, Raider), Money(match, Raider, Guard)));

        // The score is 3 to 1 here, so five more wins bring the Guards to 8 to 1, which ends the
        // match.
        for (var round = 4; round <= 8; round++)
        {
            match.Reach(RoundPlaying);
            // The Raider dies by their own grenade, so this win contains no kill by the Guard.
            if (round == 4)
                match.Kill(Raider, Raider, WeaponId.GrenadeHE);
            else
                match.Kill(Guard, Raider);
            match.Reach(RoundEnd);
            // In the first pass this is the Raiders' third loss in a row, which makes 800 + 2000 +
            // 2 * 500 = 3800. The unpaid round before it still counts for the row.
            Assert.Equal((round, 1), match.Scores());
            // Each further loss in a row brings more, but players get nothing for killing themselves.
            if (round == 4)
                Assert.Equal(StartMoney + LossReward + 2 * FurtherLossReward, Money(match, Raider, Guard));
            // Nobody gets more than the maximum.
            Assert.Equal(MostMoney, Money(match, Guard, Raider));
        }
        match.Reach(Statistics);
        Assert.Equal(Team.Ct, match[Raider].Do(() => PhotonNetwork.room!.GetFinalWinTeam().Team));
        // The final table must not show money, so no label may begin with a dollar sign.
        var table = match[Guard]
            .Do(() => Scenes.FindAll<StatisticsPlayersView>().SelectMany(side => side.GetComponentsInChildren<Label>()));
        Assert.DoesNotContain(table, label => label.Text.StartsWith('$'));
        match.Until(() => match.Exit(Guard) == "finished" && match.Exit(Raider) == "finished");
    }

    /// <summary>A player who defuses can't move or do anything else.</summary>
    private static void TryEverythingElse(ModeBed match)
    {
        // The caller already holds E. The pause lets the defusal begin before the state is
        // recorded.
        match.Rush(0.5);
        var before = match[Guard].Do(State);
        Key[] keys = [Key.W, Key.Space, Key.G];
        foreach (var key in keys)
            match[Guard].Input.Press(key);
        match[Guard].Input.PressMouse(0);
        match.Rush(1);
        foreach (var key in keys)
            match[Guard].Input.Release(key);
        match[Guard].Input.ReleaseMouse(0);
        // A step, a jump, a lost weapon or a spent round would change the position or the list of
        // weapons and magazines.
        Assert.Equal(before, match[Guard].Do(State));

        static (Vector3, string) State()
        {
            var player = GameController.Instance.PlayerController!;
            var weapons = player.Weaponry.GetWeapons().Select(weapon => $"{weapon.WeaponId} {(weapon as GunController)?.Rounds.Magazine}");
            return (player.Transform.Position, string.Join(", ", weapons));
        }
    }

    [Fact]
    public void A_lost_connection_neither_costs_nor_brings_money()
    {
        const int friend = 2;
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        match.Begin(3);
        match.Reach(RoundPlaying);
        match.Rush(1);
        match.PullCable(friend);
        match.Kill(Guard, Raider);
        // The friend is away when the round is won and comes back while the next one is starting.
        Return(friend);
        Assert.Equal(RoundStarting, match.State(friend));
        // The team's win is paid to the absent player too: 800 + 2000 = 2800.
        Assert.Equal(StartMoney + WinReward, Money(match, friend, Guard));

        match.Reach(RoundPlaying);
        match.PullCable(friend);
        match.Kill(Guard, Raider);
        // The round has to end before the loop, because the state is still RoundPlaying just after
        // the kill and the loop would stop at once.
        match.Until(() => match.State(Guard) == RoundEnd);
        // This time, the way back is only free when the next round is being fought.
        for (; match.State(Guard) != RoundPlaying; match.Rush(1))
            match.PullCable(friend);
        Return(friend);
        Assert.Equal(RoundPlaying, match.State(friend));
        // Two wins make 800 + 2 * 2000 = 4800. Missing the start of a round must not cost the
        // reward of the last one.
        Assert.Equal(StartMoney + 2 * WinReward, Money(match, friend, Guard));

        match.Reach(RoundPlaying);
        Plant(match, Raider);
        match.Rush(1);
        // Recorded after the planting has been paid, so a second payment or a loss on the way back
        // would show.
        var before = match.See(Guard, Raider, player => (player.GetMoney(), player.GetScore()));
        match.PullCable(Raider);
        Return(Raider);
        Assert.Equal(BombPlanted, match.State(Raider));
        Assert.Equal(before, match.See(Guard, Raider, player => (player.GetMoney(), player.GetScore())));

        void Return(int i)
        {
            match.AwaitReturn(i);
            match.Rush(3);
        }
    }

    [Fact]
    public void Players_without_a_connection_stand_still_and_do_not_hear_later_what_they_have_missed()
    {
        const int friend = 2;
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        match.Begin(3);
        match.Reach(RoundPlaying);
        match.Rush(1);
        match.PullCable(friend);
        match.Kill(Guard, Raider);
        match.Until(() => !match.IsInRoom(friend));
        // One more step lets the client react to leaving the room before its controls are checked.
        match.Step();
        Assert.False(match[friend].Do(() => PlayerControls.Instance!.CanMove));
        match.Until(() => match.IsInRoom(friend));
        match.Rush(1);
        // The Guard shows that the sound was played at all. Without that, the silence of the
        // friend would mean nothing.
        Assert.Equal((true, false), (Hears(Guard), Hears(friend)));
        match.Until(() => match[friend].Do(() => PlayerControls.Instance!.CanMove));

        bool Hears(int i) =>
            match[i].Do(() => Audio.Trace.Any(sound => sound is { Path: "event:/Match/CtWin", Moment: AudioMoment.Start }));
    }

    [Theory, InlineData(Team.Ct), InlineData(Team.Tr)]
    public void A_round_that_begins_without_a_player_goes_on_without_them(Team nextTeam)
    {
        const int friend = 2;
        using var match = new ModeBed(3, "Defuse", "Saltgate", GameType.Private);
        // The cable must be in place before Begin, because the client connects through the port
        // that is set here.
        var cable = new Cable(match.Bench, LinkConditions.Clean);
        match[friend].Do(() => EmbeddedRooms.Port = cable.Port);
        match.Begin(3);
        match.Reach(RoundPlaying);
        match.Rush(1);
        match[friend].Do(() => GameController.Instance.PlayerController!.Weaponry.AddWeaponById(WeaponId.M40));
        cable.Unplug(match[friend].Do(() => PhotonNetwork.Client));
        match.Kill(Guard, Raider);
        match.Until(() => match.State(Guard) == RoundStarting);
        match.Until(() => match.State(Guard) == RoundPlaying);
        // The next round is well under way when the cable is plugged in, so the friend has missed
        // its whole start.
        match.Rush(4);
        cable.PlugIn(match[friend].Do(() => PhotonNetwork.Client));
        match.Until(() => match.IsInRoom(friend));
        match.Rush(1);
        Assert.Equal((RoundPlaying, true), match[friend].Do(() => (match.State(friend), SpectatorHud.Instance!.IsOpened)));
        // Being absent is not a death, although the client comes back as a spectator.
        Assert.Equal(0, match.See(Guard, friend, player => player.GetDeaths()));

        match.Choose(friend, nextTeam);
        // The friend has no character in this round, so killing the only living Guard ends it
        // whichever team they chose.
        match.Kill(Raider, Guard);
        match.Reach(RoundEnd, 5);
        match.Reach(RoundPlaying);
        // They did not die, so they still have their gun, unless they have changed the team.
        var hasGun = match[friend].Do(() => GameController.Instance.GetPlayerWeapons().Any(weapon => weapon.Id == WeaponId.M40));
        // Client 2 was a Guard, so the gun stays with Team.Ct and is gone with Team.Tr.
        Assert.Equal(nextTeam == Team.Ct, hasGun);
    }

    [Fact]
    public void A_duel_waits_for_a_player_without_a_connection_and_its_round_is_as_long_as_any_other()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate", GameType.Private);
        var cable = new Cable(match.Bench, LinkConditions.Clean);
        match[Guard].Do(() => EmbeddedRooms.Port = cable.Port);
        match.Begin(2);
        match.Reach(RoundPlaying);
        match.Rush(1);
        cable.Unplug(match[Guard].Do(() => PhotonNetwork.Client));
        match.Hit(Raider, Guard, WeaponId.AKR, new BulletHitData { bone = BipedBone.Head, damage = 500 });
        match.Until(() => match.State(Raider) == RoundStarting);
        // With one of two players missing, the next round must not begin, even after 20 seconds.
        match.Rush(20);
        Assert.Equal(RoundStarting, match.State(Raider));
        cable.PlugIn(match[Guard].Do(() => PhotonNetwork.Client));
        match.Reach(RoundPlaying);
        match.Rush(8);
        Assert.Equal((RoundPlaying, true), (match.State(Raider), match.IsAlive(Guard)));
        // The time for buying must also start with the delayed round, so it is still open after 8
        // seconds.
        Assert.True(match[Guard].Do(() => GameController.Instance.Shop!.CanBuyWeapons));
        // Together with the 8 seconds before, 88 seconds have passed. The planting only succeeds
        // if the long wait has not shortened the round.
        match.Rush(80);
        Plant(match, Raider);
    }

    [Fact]
    public void The_master_can_leave_at_any_time_and_late_joiners_see_the_score()
    {
        using var match = new ModeBed(6, "Defuse", "Saltgate");
        match.Begin(5);
        match.Reach(RoundStarting);
        // Clients 0, 1 and 2 leave one after another, each time the lowest number that is left,
        // and the match has to go on without them.
        match.Leave(0);
        match.Reach(RoundPlaying, 20);

        Assert.Equal([true, true, true, true], new[] { 1, 2, 3, 4 }.Select(match.IsAlive));
        // The Raiders are clients 1 and 3, and either can carry the bomb.
        var bomber = match[1].Do(() => BombManager.Instance.Carrier.IsLocalBomber()) ? 1 : 3;
        Plant(match, bomber);
        match.Leave(1);
        match.Join(5);
        match.Choose(5, Team.Tr);
        match.Rush(1);
        Assert.Equal((BombPlanted, false), (match.State(5), match.IsAlive(5)));
        Assert.True(match[5].Do(() => BombManager.Instance.IsPlanted()));
        Assert.Equal(800, Money(match, 5, 2));

        match.Reach(RoundEnd, 60);
        // Nobody defuses, so the round goes to the Raiders.
        Assert.Equal((0, 1), match.Scores());
        match.Leave(2);
        match.Reach(RoundStarting);
        Assert.Equal((0, 1), match.Scores());
        Assert.Equal([true, true, true], new[] { 3, 4, 5 }.Select(match.IsAlive));
        match.Reach(RoundPlaying);
        // Client 4 is the only Guard left and has to kill both Raiders, 3 and the late joiner 5,
        // to make it 1 to 1.
        match.Kill(4, 3);
        match.Kill(4, 5);
        match.Reach(RoundEnd);
        Assert.Equal((1, 1), match.Scores());
    }
}
