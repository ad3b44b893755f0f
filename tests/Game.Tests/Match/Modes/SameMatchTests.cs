/*
 * Plays whole matches with several clients in one process and checks that chosen viewers agree on
 * health, level, bomb, flag and hat. Each test builds its own ModeBed, begins with some or all of
 * its clients, waits for a match state with Reach, acts, and lets time pass with Rush or Until
 * before it asserts. The code given to Do runs for one client, so a singleton such as
 * BombManager.Instance gives that client's view, while See reads one player through the eyes of
 * another. Clients are addressed by index; Number turns an index into the actor number that the
 * game itself stores.
 */
using Korvanth.Rooms.Links;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.ArmsRace;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>
/// Everybody sees the same match, also players who join late, lose the connection or cheat. Even numbers are Guards, odd ones Raiders.
/// </summary>
public sealed class SameMatchTests
{
    /// <summary>
    /// One hit has to kill: 500 is five times the full health of 100 that the tests below read.
    /// </summary>
    private static readonly BulletHitData _deadly = new() { bone = BipedBone.Head, damage = 500 };

    [Fact]
    public void A_shot_that_came_too_late_does_not_count_for_a_newcomer_either()
    {
        // The bed has three clients but Begin(2) starts with two, so client 2 stays outside until
        // Join(2).
        using var match = new ModeBed(3, "DeathMatch", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1));
        // Spawn protection must be over, or neither shot would count. The protection test below
        // waits the same 6 seconds.
        match.Rush(6);

        // The shot that arrives first kills the player who has sent the other one.
        match.Hit(0, 1, WeaponId.AKR, _deadly);
        // No time passes between the two calls, so this shot is sent before its shooter can hear
        // of their own death.
        match.Hit(1, 0, WeaponId.AKR, _deadly);
        match.Rush(0.5);
        // Which shot wins is not fixed, so the rest of the test is written for either outcome.
        // With survivor 0, the dead player is 1 - 0 = 1.
        var survivor = match.IsAlive(0) ? 0 : 1;
        // This fails if both are alive. If both were dead, survivor would be 1 and this would
        // still hold; the health check further down catches that case.
        Assert.False(match.IsAlive(1 - survivor));
        match.Join(2);
        // The newcomer joins the side opposite the survivor, because the survivor has to kill them
        // at the end.
        match.Choose(2, survivor == 0 ? Team.Tr : Team.Ct);
        match.Until(() => match.IsAlive(2));
        match.Rush(6);
        // If the newcomer applied the late shot while catching up, they would see less than 100
        // here.
        Assert.Equal(100, match.See(2, survivor, player => player.GetHealth()));

        // The other direction: the two players from the beginning must also see what happens to
        // the newcomer.
        match.Kill(survivor, 2);
        Assert.All([0, 1], viewer => Assert.True(match.See(viewer, 2, player => player.IsDead())));
    }

    [Fact]
    public void A_newcomer_sees_the_level_for_a_kill_that_they_have_missed()
    {
        using var match = new ModeBed(3, "ArmsRace", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1));
        match.Rush(2.5);
        match.Kill(0, 1, WeaponId.MP7);
        // Joining between the kill and the killer's request is the point of the test: client 2 was
        // not there for the kill that justifies the new level.
        match.Join(2);
        // Over a slow line, the killer's request arrives only now.
        match[0].Do(() => ArmsRaceRpcHelper.Instance.RequestLevelUp());
        match.Rush(0.5);
        // One kill is worth one level, and the newcomer must read the same 1 as the two who were
        // there.
        Assert.All([0, 1, 2], viewer => Assert.Equal(1, match.See(viewer, 0, player => player.GetLevel())));
    }

    [Fact]
    public void Nobody_can_shoot_others_while_they_are_protected()
    {
        using var match = new ModeBed(2, "DeathMatch", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1));
        match.Rush(6);
        // This death gives player 1 a fresh spawn protection, while that of player 0 has run out.
        // So only the shooter is protected in the next steps.
        match.Kill(0, 1);
        match.Until(() => match.IsAlive(1));

        // Without any input, the client does not give up its protection. It must not say either that a grenade has hit somebody.
        match.Hit(1, 0, WeaponId.AKR, _deadly);
        match.Hit(1, 0, WeaponId.GrenadeHE, _deadly);
        match.Rush(0.5);
        // Either hit alone would take 500, so a full 100 for both viewers means that neither was
        // counted.
        Assert.All([0, 1], viewer => Assert.Equal(100, match.See(viewer, 0, player => player.GetHealth())));
        // Counter-check: once the protection is over, the same player is expected to kill the same
        // target.
        match.Rush(6);
        match.Kill(1, 0);
    }

    /// <summary>Only ranked matches sell armour, at the start of a round and in the player's own zone.</summary>
    [Theory]
    [InlineData("RankedDefuse", "Saltgate", RoundPlaying)]
    [InlineData("Defuse", "Saltgate", RoundPlaying)]
    [InlineData("DeathMatch", "MerryYard", Playing)]
    [InlineData("ArmsRace", "MerryYard", Playing)]
    public void Armour_cannot_be_renewed_during_a_fight(string mode, string level, byte playing)
    {
        using var match = new ModeBed(3, mode, level, GameType.Private);
        match.Begin(2);
        match.Reach(playing, 300);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1));
        // Taken soon after the spawn, this is a place in the player's own zone. It is needed later
        // to return there when the time for buying is over.
        var home = match[1].Do(() => GameController.Instance.PlayerController!.Transform.Position);
        match.Rush(5);
        Hit(60);
        Renew();
        // The hit of 60 tells the modes apart. In RankedDefuse the player has no armour yet, so
        // health falls from 100 to 40 and the renewal to 100 is accepted. Elsewhere the armour
        // takes it, 100 to 40, and the renewal changes nothing.
        Assert.Equal(mode == "RankedDefuse" ? (40, 100) : (100, 40), Seen(0));

        Hit(30);
        // Each refusal is tried by itself: first in the wrong place, next to player 0, then in the
        // right place but 20 seconds later.
        match.Bring(1, match[0].Do(() => GameController.Instance.PlayerController!.Transform.Position));
        Renew();
        match.Rush(20);
        match.Bring(1, home);
        Renew();
        match.Join(2);
        // The hit of 30 leaves armour of 100 - 30 = 70 in RankedDefuse and 40 - 30 = 10 elsewhere.
        // Had one of the two later renewals been accepted, 100 would stand here. Client 2, who
        // joined afterwards, must come to the same numbers.
        Assert.All([0, 1, 2], viewer => Assert.Equal(mode == "RankedDefuse" ? (40, 70) : (100, 10), Seen(viewer)));

        void Hit(int damage)
        {
            match.Hit(0, 1, WeaponId.AKR, new BulletHitData { bone = BipedBone.Hip, damage = damage });
            match.Rush(0.2);
        }

        // Sends the armour message directly from player 1's client, without buying anything, so
        // that the answer depends on the rules of the match and not on a shop.
        void Renew()
        {
            match[1].Do(() => GameController.Instance.PlayerController!.Life.SendSetArmor(100, helmet: true));
            match.Rush(0.5);
        }

        (int Health, int Armor) Seen(int viewer) => match.See(viewer, 1, player => (player.GetHealth(), player.GetArmor()));
    }

    [Fact]
    public void A_player_who_loses_the_connection_before_the_respawn_comes_back()
    {
        using var match = new ModeBed(2, "DeathMatch", "MerryYard");
        match.Bench.RoomLinks = new LinkConditions { DelayMs = 25 };
        match.Begin(2);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(0) && match.IsAlive(1));
        match.Rush(6);

        match.Kill(0, 1);
        // Long enough for the death to be known, but short of the respawn, which therefore falls
        // into the time without a connection.
        match.Rush(0.8);
        match.PullCable(1);
        match.AwaitReturn(1);
        // Both views count: the player must be alive for themselves and for the one who stayed.
        match.Until(() => match.IsAlive(1) && match.See(0, 1, player => !player.IsDead()), 10);
    }

    [Fact]
    public void Grenades_explode_for_a_player_who_has_returned_within_the_round()
    {
        using var match = new ModeBed(4, "Defuse", "Saltgate", GameType.Private);
        match.Begin(4);
        match.Reach(RoundPlaying);
        match.Rush(1);
        match.PullCable(2);
        match.AwaitReturn(2);
        match.Rush(3);
        // Makes sure that the return happened within the same phase; in a later one the test would
        // prove nothing.
        Assert.Equal(RoundPlaying, match.State(2));

        var seen = match[2].Do(() => new Explosions());
        // Registered after the return, since the listener has to hang on the manager that client 2
        // uses now, and before the throw, so that no explosion is missed.
        match[2].Do(() => GrenadeManager.Instance.AddDetonationListener(seen));
        match[0]
            .Do(() =>
            {
                var thrower = GameController.Instance.PlayerController!.Weaponry;
                GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, thrower.CameraPosition, Vector3.UnitY, 0, ThrowType.Near);
            });
        match.Rush(3);
        // Zero would mean that the returned client missed the grenade, two that it exploded twice
        // for them.
        Assert.Equal(1, seen.Count);
    }

    private sealed class Explosions : IGrenadeDetonationListener
    {
        public int Count { get; private set; }

        public void OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation) => Count++;
    }

    [Fact]
    public void A_match_begins_even_if_its_first_player_leaves_during_the_warmup()
    {
        using var match = new ModeBed(4, "Defuse", "Saltgate");
        match.Begin(4);
        match.Until(() => match.State(1) == Warmup);
        match.Rush(1);
        match.Leave(0);
        // There is no Assert. The test relies on Reach to fail if the three who are left do not
        // get the match going.
        match.Reach(RoundPlaying);
    }

    [Fact]
    public void Nobody_can_decide_a_round_with_a_message()
    {
        const int guard = 2;
        const int raider = 1;
        using var match = new ModeBed(5, "Defuse", "Saltgate", GameType.Private);
        // Covers all five clients, also client 4, who joins later and has to cope with the same
        // forged messages.
        for (var i = 0; i < 5; i++)
            match[i].ForgivesErrors = true;
        match.Begin(4);
        match.Reach(RoundStarting);
        var site = match[guard].Do(() => BombManager.Instance.GetBombSite(BombSiteType.A).GetRandomPoint());
        var body = match[guard].Do(() => GameController.Instance.PlayerController!.ViewId);
        // Both messages come from a Guard while the round is still starting: one claims a planted
        // bomb, the other makes the sender its carrier.
        Forge(guard, "PlantBombViaServer", -2, site, 0f);
        Forge(guard, "SetInitBomberIsMeViaServer", body, default(Vector3), default(Vector3));
        match.Reach(RoundPlaying);
        match.Rush(1);
        // The bomb goes to one of the two Raiders, 1 or 3. If client 1 says that it is not the
        // carrier, it must be 3.
        var bomber = match[raider].Do(() => BombManager.Instance.Carrier.IsLocalBomber()) ? raider : 3;

        // From the other end of the town.
        match[bomber].Do(() => BombManager.Instance.PlantBomb(site, 0));
        // A Guard who has no bomb announces a dropped one far below the level. If it were
        // believed, there would be a second bomb.
        match[guard]
            .Do(() =>
                Drops()
                    .RPC(
                        "DropImmediatelyViaServer",
                        PhotonTargets.AllGlobalBuffered,
                        new WeaponDropMessage { WeaponId = WeaponId.Bomb, Position = new(0, -3000, 0) }.ToBytes()
                    )
            );
        match.Rush(1);

        // A dead player does not come back in the same round.
        var victim = bomber == raider ? 3 : raider;
        match.Rush(3);
        // The victim is the Raider without the bomb, so that this death does not move it.
        match.Kill(0, victim);
        match.Rush(1);
        match[victim].Do(() => GameController.Instance.Spawner.InstantiatePlayer());
        match.Join(4);
        match.Rush(1);
        for (var viewer = 0; viewer < 5; viewer++)
        {
            // Not planted, still with its carrier and none on the ground, for each of the five,
            // including the latest to join.
            Assert.Equal((false, match.Number(bomber), 0), match[viewer].Do(Bomb));
            Assert.True(match.See(viewer, victim, player => player.IsDead()));
        }
        Assert.True(match[bomber].Do(() => GameController.Instance.PlayerController!.Weaponry.HasWeapon(WeaponId.Bomb)));

        // The carrier's window is closed. Whoever takes the bomb from afar does not get it.
        match.Quit(bomber);
        match.Until(() => match[0].Do(() => WeaponDropManager.Instance.Drops.Count == 1), 30);
        var take = new WeaponTakeRequest
        {
            dropId = match[0].Do(() => WeaponDropManager.Instance.Drops.Single().DropId),
            takerViewId = body,
        };
        // The drop is real and the Guard names their own body; only the distance speaks against
        // the request.
        match[guard].Do(() => Drops().RPC("TakeViaServer", PhotonTargets.AllGlobalBuffered, take.ToBytes()));
        match.Rush(1);
        // Carrier 0 means that nobody has the bomb, and the one on the ground is still there.
        Assert.Equal((false, 0, 1), match[0].Do(Bomb));

        void Forge(int by, string call, params object[] arguments) =>
            match[by].Do(() => BombManager.Instance.GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments));

        static PhotonView Drops() => WeaponDropManager.Instance.GetNetworkView();

        // Reads nothing but singletons, so the result is the view of whichever client runs it
        // through Do: planted, actor number of the carrier, bombs on the ground.
        static (bool, int, int) Bomb() =>
            (
                BombManager.Instance.IsPlanted(),
                BombManager.Instance.Carrier.GetBomberActorId(),
                WeaponDropManager.Instance.Drops.Count(drop => drop.WeaponId == WeaponId.Bomb)
            );
    }

    /// <summary>It begins the next round before it hears that another player decides now.</summary>
    [Fact]
    public void A_former_master_client_still_sees_who_has_the_bomb()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate", GameType.Private);
        match.Begin(2);
        match.Reach(RoundPlaying);
        // All three steps belong in one Do. The request is sent at once, and the managers are
        // rebuilt before an answer can come in, so client 0 still takes itself for the master
        // client.
        match[0]
            .Do(() =>
            {
                GameManager.Instance.HandOverMasterClient();
                PhotonNetwork.SendOutgoingCommands();
                GameController.Instance.RecreateRoundManagers();
            });
        match.Rush(1);
        Assert.Equal(match.Number(1), Bomber());
        match[1]
            .Do(() =>
            {
                var bomb = GameController
                    .Instance.PlayerController!.Weaponry.GetWeapons()
                    .Single(weapon => weapon.WeaponId == WeaponId.Bomb);
                WeaponDropManager.Instance.DropImmediately(bomb.CreateDropInfo(thrown: false));
            });
        // The drop and the pick-up after it are decided by the new master client, and client 0 has
        // to follow both.
        match.Until(() => Bomber() == 0, 3);
        match.Rush(2);
        match.Bring(1, match[1].Do(() => WeaponDropManager.Instance.Drops.Single().CachedTransform.Position));
        match.Until(() => Bomber() == match.Number(1), 5);

        int Bomber() => match[0].Do(() => BombManager.Instance.Carrier.GetBomberActorId());
    }

    [Fact]
    public void Flags_are_only_moved_by_players_who_are_there()
    {
        using var match = new ModeBed(3, "CaptureTheFlag", "SaltPans");
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(4);
        // Each try first takes the Guards' flag and then delivers it, as a real capture would. The
        // Raider who sends it is not at the flag.
        for (var tries = 0; tries < 10; tries++)
        {
            Forge("PickupFlagViaServer", Team.Ct, match[1].Do(() => GameController.Instance.PlayerController!.ViewId), default(Vector3));
            Forge("CaptureTheFlagViaServer", match[1].Do(() => GameController.Instance.PlayerController!.ViewId), Team.Ct);
        }
        match.Rush(1);
        Assert.Equal((0, 0), match.Scores());

        // Now a Guard really stands at the Raiders' base, slightly above the ground, and the flag
        // may be taken.
        match.Bring(0, match[0].Do(() => FlagManager.Instance.GetBase(Team.Tr)) + Vector3.UnitY * 0.2f);
        match.Until(() => Flag(1) == FlagStatus.Carried, 5);
        var carrier = match[1].Do(() => FlagManager.Instance.GetFlagState(Team.Tr).CarrierViewId);
        // Client 1 throws in the name of the carrier and then asks for a new start of the flags.
        // Either would end the state Carried.
        Forge("ThrowFlagViaServer", carrier, Team.Tr, new Vector3(10_000, 0, 0));
        Forge("InitSpawnViaServer");
        match.Rush(1);
        Assert.All([0, 1, 2], viewer => Assert.Equal(FlagStatus.Carried, Flag(viewer)));

        // A carrier without a connection loses it.
        match.Quit(0);
        match.Until(() => Flag(1) == FlagStatus.Dropped, 30);
        // The carrier did not leave the base, so the flag must lie close to it. A throw of 10,000
        // that took effect late would show here.
        Assert.InRange(
            match[1].Do(() => Vector3.Distance(FlagManager.Instance.GetFlagPosition(Team.Tr), FlagManager.Instance.GetBase(Team.Tr))),
            0,
            5
        );

        FlagStatus Flag(int viewer) => match[viewer].Do(() => FlagManager.Instance.GetFlagState(Team.Tr).Status);

        void Forge(string call, params object[] arguments) =>
            match[1].Do(() => FlagManager.Instance.GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments));
    }

    [Fact]
    public void The_hat_falls_off_if_its_carrier_loses_the_connection()
    {
        using var match = new ModeBed(3, "WinterHat", "Candlemere", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(1);
        match.Bring(2, match[2].Do(() => SantaClauseManager.Instance.HatPosition));
        match.Until(() => Carrier(0) == match.Number(2), 5);

        match.PullCable(2);
        // The carrier can no longer answer this hit, so the others must settle without them who
        // has the hat.
        match.Hit(1, 2, WeaponId.AKR, _deadly);
        match.Rush(3);
        // -1 stands for no carrier.
        Assert.Equal((-1, -1), (Carrier(0), Carrier(1)));
        var score = Score();
        match.Rush(3);
        // Player 2 is a Guard, so the Guards' score would go on rising if the hat still counted
        // for them.
        Assert.Equal(score, Score());
        match.Bring(1, match[1].Do(() => SantaClauseManager.Instance.HatPosition));
        match.Until(() => Carrier(0) == match.Number(1), 5);

        int Carrier(int viewer) => match[viewer].Do(() => SantaClauseManager.Instance.CarrierId);

        int Score() => match[0].Do(() => PhotonNetwork.room!.GetTeamScore(Team.Ct));
    }
}
