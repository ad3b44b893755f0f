/*
 * Plays matches on simulated clients and checks which missions the backend counts and pays. Three
 * tests use Play, which rewrites Ada's open missions before the match; the theory builds its own
 * ModeBed, because Ada has to come back on a fourth client. The order matters: missions are
 * changed at the backend, then Ada reconnects or signs in, and only then does the match begin.
 * Results are mostly read from the backend, so the tests wait until the clients have reported. The
 * first three missions in the list pay 100 points each and the later ones 300, and the expected
 * sums are built on that.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Modes;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Server;
using static Korvanth.Rooms.Match.MatchStates;
using static Korvanth.Vashmere.Missions.Configuration.GameMissionTime;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Tests that events in matches count for missions.</summary>
public sealed class MissionTests
{
    /// <summary>
    /// These numbers index the clients of a ModeBed as well as the list of names, so the names have
    /// to be passed in this order.
    /// </summary>
    private const int Ada = 0;
    private const int Ben = 1;
    private const int Cem = 2;
    private const int GoldPass = 606;
    /// <summary>
    /// Paid for a finished mission at one of the first three places, while WeeklyPoints is paid at
    /// the places after them. Five finished missions give 3 * 100 + 2 * 300 = 900.
    /// </summary>
    private const int DailyPoints = 100;
    private const int WeeklyPoints = 300;

    /// <summary>A player wounds Ben, and Cem kills him.</summary>
    private static void HelpCem(ModeBed match, int helper)
    {
        // This hit has to leave Ben alive, because the helper only gets an assist if Cem finishes
        // him.
        var hit = new BulletHitData
        {
            bone = BipedBone.Spine2,
            damage = 60,
            armorPenetration = 100,
        };
        match.Hit(helper, Ben, WeaponId.AKR, hit);
        match.Rush(0.5);
        match.Kill(Cem, Ben);
    }

    /// <summary>A match of two players. Ada has the missions that the test needs, with small targets.</summary>
    private sealed class Play : IDisposable
    {
        private readonly Residents _residents;
        private readonly string _ada;

        /// <summary>
        /// The missions replace the open ones by position, so the first three entries become daily
        /// missions and the rest weekly ones. The same code may be used more than once, with
        /// different targets or durations.
        /// </summary>
        public Play(string mode, string level, string[] names, params (string Code, int Target, GameMissionTime Lasts)[] missions)
        {
            Match = new ModeBed(names.Length, mode, level);
            _residents = new Residents(Match.Bench, names);
            var ada = _ada = _residents.IdOf(Ada);
            _residents.Backend.Do(backend =>
            {
                backend.Belongings.Give(ada, GoldPass);
                // Looks through 56 days, because a mission that a test names need not be open
                // today. Only the action is taken over; the place keeps its own code.
                var all = backend
                    .Challenges.GetAll(ada, days: 56)
                    .DistinctBy(task => task.Code)
                    .ToDictionary(task => task.Code, task => task.Action);
                // The list is copied before the loop, since Change alters what is being read. Zip
                // stops at the shorter side, so places without an entry keep the missions they
                // had. The duration is replaced within the text of the action, which works only
                // where that text holds a MissionTime of 0.
                foreach (var (today, (code, target, lasts)) in backend.Challenges.Get(ada, today: 1).ToArray().Zip(missions))
                    backend.Challenges.Change(today.Code, all[code].Replace("\"MissionTime\":0", $"\"MissionTime\":{(int)lasts}"), target);
                return 0;
            });
            // Reconnecting after the change lets Ada's client enter the match with the new
            // missions instead of those it got when it signed in.
            _residents.Await(Ada, () => ZenkPlayerApi.Instance.ReconnectAsync());
            Match.Bench.HavePlayed();
            Match.Begin(names.Length);
        }

        public ModeBed Match { get; }

        /// <summary>The progress of today's missions, as stored at the backend.</summary>
        public int[] Points() =>
            _residents.Backend.Do(backend => backend.Challenges.Get(_ada, today: 1).Select(task => task.CurrentPoints).ToArray());

        /// <summary>
        /// Reads what the backend has paid, not what the client has counted, so a finished mission
        /// shows up here only after it was reported.
        /// </summary>
        public int EventPoints() => _residents.Backend.Do(backend => backend.Pass.GetPoints(_ada));

        public void Dispose() => Match.Dispose();
    }

    [Fact]
    public void Missions_of_a_deathmatch_are_rewarded_once()
    {
        using var play = new Play(
            "DeathMatch",
            "MerryYard",
            ["ada", "ben"],
            ("first_blood", 1, Infinity),
            ("sharp_eye", 1, Infinity),
            ("deagle", 1, Infinity),
            ("damage", 200, Infinity),
            ("through", 1, Infinity),
            ("revenge", 1, Infinity),
            ("score", 1, Infinity),
            ("distance", 1, Infinity),
            ("finish", 1, Infinity)
        );
        var match = play.Match;
        match.Reach(Playing);
        match.Rush(4);
        // Ada has to be killed by Ben first, or her shot at him would not be a revenge.
        match.Kill(Ben, Ada);
        match.Until(() => match.IsAlive(Ada));
        match.Rush(4);
        // One shot has to satisfy several missions together: it hits the head, went through
        // something, does more than the 200 damage that is asked for, and comes with a point 31
        // units away on one axis.
        var bullet = new BulletHitData
        {
            bone = BipedBone.Head,
            damage = 500,
            penetrated = true,
            point = new(0, 0, 31),
        };
        match.Kill(Ada, Ben, WeaponId.Deagle, bullet);
        // Eight of the nine missions are done by now: 3 * 100 + 5 * 300 = 1800. The last one needs
        // the end of the match.
        match.Until(() => play.EventPoints() == 3 * DailyPoints + 5 * WeeklyPoints);

        match.Reach(Winners, 900);
        match.Until(() => play.EventPoints() == 3 * DailyPoints + 6 * WeeklyPoints);
        // Leaving must not pay anything a second time, so the sum is compared again a second
        // later.
        match.Leave(Ada);
        match.Rush(1);
        Assert.Equal(3 * DailyPoints + 6 * WeeklyPoints, play.EventPoints());
    }

    [Fact]
    public void Rounds_money_assists_and_victories_count_for_missions_in_defusal()
    {
        using var play = new Play(
            "Defuse",
            "Saltgate",
            ["ada", "ben", "cem"],
            ("helping_hand", 1, Infinity),
            ("rounds", 1, Infinity),
            ("saver", 1500, Infinity),
            ("rifles", 2, Infinity),
            ("winner", 1, Infinity)
        );
        var match = play.Match;
        match.Reach(RoundPlaying);
        HelpCem(match, Ada);
        match.Reach(RoundEnd);
        // This one round, with an assist and no kill by Ada, completes the three daily missions.
        // The two weekly ones stay open.
        match.Until(() => play.EventPoints() == 3 * DailyPoints);

        // The kills of both rounds are added.
        for (var kills = 1; match.Scores().Ct < 8; kills++)
        {
            match.Reach(RoundPlaying);
            match.Kill(Ada, Ben);
            match.Reach(RoundEnd);
            // The rifle mission needs two kills. After the first the sum is still 300, and from
            // the second on it is 300 + 300 = 600.
            match.Until(() => play.EventPoints() == 3 * DailyPoints + (kills < 2 ? 0 : WeeklyPoints));
        }
        // The victory pays the last 300, which makes 900.
        match.Reach(Statistics);
        match.Until(() => play.EventPoints() == 3 * DailyPoints + 2 * WeeklyPoints);
    }

    [Fact]
    public void Mission_progress_survives_a_lost_connection_a_death_and_an_early_end()
    {
        using var play = new Play(
            "DeathMatch",
            "MerryYard",
            ["ada", "ben"],
            ("first_blood", 1, Infinity),
            ("first_blood", 3, Infinity),
            ("first_blood", 3, PlayerTime)
        );
        var match = play.Match;
        match.Reach(Playing);
        match.Rush(4);
        // The kill happens while Ada is offline. Nothing may be paid at first, and the point has
        // to be delivered once her client has reconnected by itself.
        match[Ada].Do(() => ZenkPlayerApi.Instance.ClientService.Disconnect());
        match.Kill(Ada, Ben);
        match.Rush(1);
        Assert.Equal(0, play.EventPoints());
        match.Until(() => play.EventPoints() == DailyPoints, 60);

        // Ada's death ends the life in which the third mission had its first point.
        match.Kill(Ben, Ada);
        match.Until(() => match.IsAlive(Ada) && match.IsAlive(Ben));
        match.Rush(4);
        match.Kill(Ada, Ben);
        // The client has counted two kills. The first mission stops at its target of 1, the second
        // has both kills, and the third has only the kill since Ada's death.
        match[Ada].Do(() => Assert.Equal([1, 2, 1], GameMissionManager.Instance.Challenges.Take(3).Select(GetPoints)));
        match.Leave(Ada);
        // Points that have to be reached in one life are not kept.
        match.Until(() => play.Points() is [1, 2, 0, ..], 5);

        static int GetPoints(ZenkGameChallenge challenge) => GameMissionManager.Instance.GetGameMission(challenge.Id)!.CurrentPoints;
    }

    /// <summary>
    /// Plays all kinds of missions that the season has for a mode. Ada does a part of each mission and closes the game during the match.
    /// Then she returns and does the rest while the backend can't be reached.
    /// </summary>
    [Theory]
    [InlineData("DeathMatch", "MerryYard")]
    [InlineData("Defuse", "Saltgate")]
    [InlineData("ArmsRace", "MerryYard")]
    public void Every_kind_of_mission_is_played_in_two_parts_and_paid_once(string mode, string level)
    {
        // The fourth client takes no part in the first half. Later it gets Ada's key and plays on
        // as her.
        const int adaAgain = 3;
        using var match = new ModeBed(4, mode, level);
        var residents = new Residents(match.Bench, "ada", "ben", "cem", "somebody");
        // On the eighth day of the season, two weeks are open, which include all kinds of missions.
        match.Bench.Skip(TimeSpan.FromDays(7));
        for (var i = 0; i < 4; i++)
            residents.SignIn(i);
        var ada = residents.IdOf(Ada);
        var places = residents.Backend.Do(backend =>
        {
            backend.Belongings.Give(ada, GoldPass);
            var all = backend.Challenges.GetAll(ada, days: 56).DistinctBy(task => task.Code).ToArray();
            // Keeps the missions whose action names this mode, one for each different action, so
            // missions that differ only in code or target are played once.
            var kinds = all.Where(task => task.Action.Contains($"\"{mode}\"")).DistinctBy(task => task.Action).ToArray();
            // Each kind needs a place of its own. With too few places, Zip would drop some kinds
            // without a word.
            Assert.True(kinds.Length <= Open(backend).Count(), "Some kinds have no place on this day.");
            // The remaining missions are out of reach.
            foreach (var other in Open(backend).Skip(kinds.Length).ToArray())
                backend.Challenges.Change(other.Code, other.Action, 1_000_000);
            // Puts the kinds on the open places in order. Points and SetTargets rely on the same
            // order later.
            return Open(backend).Zip(kinds, (place, kind) => (place.Code, kind.Action, kind.TargetPoints)).ToArray();
        });
        // The targets are too high for the first part.
        SetTargets(places.Select(place => place.TargetPoints * 20));
        // Ada signs in once more after the targets have changed, so that her client plays with the
        // new ones.
        residents.SignIn(Ada);
        match.Bench.HavePlayed();

        match.Begin(3);
        match.Reach(mode == "Defuse" ? RoundPlaying : Playing);
        PlayAll(Ada);
        match.Quit(Ada);
        var points = Points();
        // Each mission must have progressed before Ada quit, or the second half would prove
        // nothing about kept progress. Missions for a finished game are excepted, because she left
        // before the end.
        Assert.All(places.Zip(points), place => Assert.True(place.Second > 0 || place.First.Action.Contains("GameFinished"), $"{place}"));
        Assert.Equal(0, Paid());

        // One more point completes each mission: after 4 points, the target is 5. This works only
        // if the points of the first part were kept.
        SetTargets(points.Select(done => done + 1));
        // Whoever holds the key file is signed in as its owner. The client already has a key from
        // its own sign-in, hence the overwriting.
        File.Copy(KeyOf(Ada), KeyOf(adaAgain), overwrite: true);
        residents.SignIn(adaAgain);
        match.Join(adaAgain);
        match.Choose(adaAgain, Team.Ct);
        match.Until(() => match.IsAlive(adaAgain), 300);
        match[adaAgain].Do(() => ZenkPlayerApi.Instance.ClientService.Disconnect());
        PlayAll(adaAgain);
        // The states are compared as numbers, so this also ends if the match has already gone past
        // Winners. A deathmatch gets there by waiting, the other modes by further kills.
        for (var kills = 0; match.State(adaAgain) < Winners; kills++)
        {
            Assert.True(kills < 100, "The match does not end.");
            if (mode == "DeathMatch")
            {
                // Nobody moves any more, so long frames are enough for the rest of the match.
                match.Bench.FrameTime = 0.5;
                match.Until(() => match.State(adaAgain) >= Winners, 900);
                match.Bench.FrameTime = 1 / 60.0;
            }
            else
                Hunt(adaAgain, WeaponId.Knife);
        }
        match.Reach(Statistics);
        var earned = places.Select((_, i) => i < 3 ? DailyPoints : WeeklyPoints).Sum();
        match.Until(() => Paid() == earned, 60);
        match.Leave(adaAgain);
        match.Rush(1);
        Assert.Equal(earned, Paid());
        // The stored progress stops exactly at the target, although further kills were made after
        // it was reached.
        Assert.Equal(points.Select(done => done + 1), Points());

        IEnumerable<CurrentChallenge> Open(Backend backend) => backend.Challenges.Get(ada, backend.GameEvents.Today);

        // Only the places that got a kind are read. The ones after them hold the missions that are
        // out of reach.
        int[] Points() => residents.Backend.Do(backend => Open(backend).Take(places.Length).Select(task => task.CurrentPoints).ToArray());

        int Paid() => residents.Backend.Do(backend => backend.Pass.GetPoints(ada));

        string KeyOf(int i) => Path.Combine(match[i].App.DataFolder, "account.pem");

        void SetTargets(IEnumerable<int> targets) =>
            residents.Backend.Do(backend =>
            {
                foreach (var (place, target) in places.Zip(targets))
                    backend.Challenges.Change(place.Code, place.Action, target);
                return 0;
            });

        // Does something for each kind of mission of the mode. It runs once for each of Ada's
        // clients, so it has to leave the match in a state in which it can be played again.
        void PlayAll(int i)
        {
            Await(i);
            if (mode == "Defuse")
            {
                HelpCem(match, i);
                match.Reach(RoundEnd);
                Hunt(i, WeaponId.AKR);
                return;
            }
            // Gives the player something to take revenge for before the hunts begin.
            if (mode == "DeathMatch")
                match.Kill(Ben, i);
            foreach (var weapon in (WeaponId[])[WeaponId.Deagle, WeaponId.MP5, WeaponId.AWM, WeaponId.FabM, WeaponId.Knife])
                Hunt(i, weapon);
        }

        // Waits until both players can be hit.
        void Await(int i)
        {
            if (mode == "Defuse")
                match.Reach(RoundPlaying);
            match.Until(() => match.IsAlive(i) && match.IsAlive(Ben), 60);
            // Being alive is not enough to be hit, so some seconds pass after a spawn.
            match.Rush(4);
        }

        void Hunt(int i, WeaponId weapon)
        {
            Await(i);
            match.Kill(
                i,
                Ben,
                weapon,
                new BulletHitData
                {
                    bone = BipedBone.Head,
                    damage = 500,
                    penetrated = true,
                    point = new(0, 0, 31),
                }
            );
            match.Rush(1);
            // In defusal a kill can end the round, so this waits for the next round or the end of
            // the match. In the other modes the condition is false at once.
            for (var seconds = 0; mode == "Defuse" && match.State(i) is not (RoundPlaying or >= Winners); seconds++)
            {
                Assert.True(seconds < 200, "The next round does not begin.");
                match.Rush(1);
            }
        }
    }
}
