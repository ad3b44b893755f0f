/*
 * Plays matches with one to three simulated clients and checks spawn points, scores, results, the
 * vote for the next level, lost connections and leaving. A MatchBed carries each test: Run and
 * Until move the simulation forward, and Do runs code as one client, so that static members such
 * as PhotonNetwork and GameController show that client's view. What one client does reaches
 * another after further steps, which is why a wait stands between most actions and their checks.
 * Client numbers count from 0 and mean the same player throughout a test.
 */
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.World;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class DeathmatchTests
{
    [Fact]
    public void Two_players_choose_their_teams_and_meet()
    {
        using var match = new MatchBed(2);
        match.Join(0);
        Assert.Equal(WaitingForPlayers, match.State(0));
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Until(() => match.Player(0) != null && match.Player(1) != null);
        // Both clients must be in the same state at the same step. Warmup has a wait of its own,
        // so a match that jumped straight to Playing would fail here.
        match.Until(() => match.State(0) == Warmup && match.State(1) == Warmup);
        match.Until(() => match.State(0) == Playing && match.State(1) == Playing);

        match.Kill(0, 1);
        // Waiting until the victim is alive again also gives the score time to reach both clients.
        match.Until(() => match.Player(1) is { IsDead: false }, 10);
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
            {
                var (room, players) = (PhotonNetwork.room!, PhotonNetwork.playerList);
                // Each client must hold the same numbers: one kill gives Ct 1 point, the killer 1
                // kill and 1 score, and the victim 1 death.
                Assert.Equal((1, 0), (room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr)));
                Assert.Equal((1, 1, 0), (players[0].GetKills(), players[0].GetScore(), players[0].GetDeaths()));
                Assert.Equal((0, 0, 1), (players[1].GetKills(), players[1].GetScore(), players[1].GetDeaths()));
            });
    }

    [Theory]
    [InlineData("DeathMatch")]
    [InlineData("Arcade")]
    public void Nobody_appears_inside_a_teammate(string mode)
    {
        using var match = new MatchBed(2, mode);
        for (var i = 0; i < 2; i++)
            match.Join(i);
        for (var i = 0; i < 2; i++)
            match.Choose(i, Team.Ct);
        match.Until(() => match.See(0, 1) != null);
        // Each client draws its own points, because the result depends on which player asks.
        var (own, others) = (DrawPoints(match, 0), DrawPoints(match, 1));
        var teammate = match[0].Do(() => PlayerManager.Instance.RemotePlayers.Single().Transform.Position);
        Assert.All(own, point => Assert.True(Vector3.Distance(teammate, point) > 0.7f));
        // When the match begins, both appear at the same moment.
        Assert.Empty(own.Intersect(others));
        // Until then, the teammate can stand where this player would appear.
        match.Bring(1, own[0]);
        // One of the player's own points is now taken. The new draw must still keep to that
        // player's share and not fall back on a point of the teammate's.
        Assert.Empty(DrawPoints(match, 0).Intersect(others));
    }

    [Fact]
    public void On_a_small_level_players_appear_apart_and_out_of_sight_of_an_enemy_in_the_middle()
    {
        using var match = new MatchBed(2, "Arcade");
        match.Start();
        // The start of the match is over.
        match.Run(6);
        var enemy = new Vector3(18, 0.1f, 18);
        // The enemy is placed before the points are drawn, since the spawner has to take this
        // position into account.
        match.Bring(1, enemy);
        var points = DrawPoints(match, 0);
        // A hit of the line means that the level blocks the view from the enemy's eyes to those of
        // a player at the point. With the floor height of 0.1 the enemy's end lies at 1.7.
        match[0]
            .Do(() =>
                Assert.All(
                    points,
                    point =>
                        Assert.True(Physics.LineCast(enemy + EyeHeight, point + EyeHeight, out _, Layers.DefaultLayerMask, triggers: false))
                )
            );
        Assert.Empty(points.Intersect(DrawPoints(match, 1)));
    }

    /// <summary>
    /// Added to both ends of a line of sight, so that it does not run along the floor, where low
    /// obstacles would count as cover.
    /// </summary>
    private static readonly Vector3 EyeHeight = new(0, 1.6f, 0);

    /// <summary>
    /// Asks the spawner 500 times, so that points which come up seldom are likely to be among the
    /// results. Repeated points stay in the array, and callers compare them by exact position.
    /// </summary>
    private static Vector3[] DrawPoints(MatchBed match, int i) =>
        match[i].Do(() => Enumerable.Range(0, 500).Select(_ => GameController.Instance.Spawner.GetSpawnPoint().Position).ToArray());

    [Fact]
    public void After_a_match_everybody_sees_the_results_and_joins_the_next_one()
    {
        using var match = new MatchBed(2);
        match.Start();
        match.Kill(0, 1);
        match.End();
        match.Until(() => match.State(0) == Statistics && match.State(1) == Statistics);
        // The results belong to the room, so both clients must agree: the one kill makes it 1 to 0
        // for Ct, which is no draw.
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
            {
                Assert.True(FinalHud.Instance!.IsOpened);
                Assert.Null(GameController.Instance.PlayerController);
                var result = PhotonNetwork.room!.GetFinalWinTeam();
                Assert.Equal((false, Team.Ct), (result.IsDraw, result.Team));
            });
        match.Until(() => match.State(0) == Reward && match.State(1) == Reward);
        match[1].Do(() => GameRpcHelper.Instance.SendReward(new RewardMessage { Coins = 25, Reason = ItemGrantReason.DropInGame }));
        match.Run(1);
        // The reward was sent by client 1, so this view shows that it travelled to the other
        // client.
        match[0].Do(() => Assert.Single(Scenes.FindAll<RewardItemView>()));
        match.Until(() => match.State(0) == LevelVoting && match.State(1) == LevelVoting);
        // A player who had no connection until now.
        match[0].Do(() => GameRpcHelper.Instance.SendReward(new RewardMessage { Coins = 40, Reason = ItemGrantReason.GoodGame }));
        match.Run(1);
        // The view of the first reward stays, so the late one makes two.
        match[0].Do(() => Assert.Equal(2, Scenes.FindAll<RewardItemView>().Length));
        var offer = new Hashtable();
        offer.WriteNextLevels([MatchBed.SmallLevel, "Saltgate"]);
        // The list of levels is published as a room property, because votes are checked against
        // it. It must be there before the first vote.
        match[0].Do(() => PhotonNetwork.room!.SetCustomProperties(offer));
        // Votes for maps that are not in the list don't count, and a player can't end the vote.
        match[1]
            .Do(() =>
            {
                var votes = NextLevelVoteRpcHelper.Instance.GetNetworkView();
                // The calls go straight to the network view, past the helper's own methods, as a
                // client that ignores the rules could send them.
                votes.RPC("VoteNextLevelViaServer", PhotonTargets.AllGlobalBuffered, "Atlantis");
                votes.RPC("StopVotingViaServer", PhotonTargets.AllGlobalBuffered);
            });
        match.Run(0.3);
        match[0].Do(() => Assert.Equal((0, true), (Votes("Atlantis"), NextLevelVoteRpcHelper.Instance.IsVotingOpen)));
        // Each client votes once for a listed level, so the count on client 0 goes from 0 to 2.
        foreach (var client in match.Bench.Clients)
            client.Do(() => NextLevelVoteRpcHelper.Instance.Vote(MatchBed.SmallLevel));
        match.Run(0.3);
        match[0].Do(() => Assert.Equal(2, Votes(MatchBed.SmallLevel)));
        // The menu stays open while the next match loads, so the change has to work with a screen
        // in front.
        match[0].Do(() => PauseHud.Instance!.Open());
        match.Until(() => match.State(0) == WaitingForPlayers && match.State(1) == WaitingForPlayers, 90);
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
            {
                // The room goes on with both players, but as session 1, on the level they voted
                // for and with the kills back at 0.
                Assert.Equal((1, MatchBed.SmallLevel), (PhotonNetwork.room!.GetSessionId(), GameController.Instance.GetLevelName()));
                Assert.Equal((2, 0), (PhotonNetwork.playerList.Length, PhotonNetwork.player.GetKills()));
            });
        // The music of the last match must not prevent that of this one.
        match[0]
            .Do(() =>
            {
                PauseHud.Instance!.Open();
                // The trace grows when something is played, so an unchanged count would mean that
                // the call had been ignored.
                var before = Audio.Trace.Count;
                SoundManager.Instance.SetGameModeMusicFinal();
                Assert.NotEqual(before, Audio.Trace.Count);
            });
    }

    private static int Votes(string level) => NextLevelVoteRpcHelper.Instance.GetVotesCount(level);

    [Fact]
    public void A_player_without_a_next_match_is_told_why()
    {
        using var match = new MatchBed(2);
        match.Start();
        match.End();
        match.Until(() => match.State(0) == LevelVoting && match.State(1) == LevelVoting, 90);
        match.Until(() => match.State(0) == NextMatch && match.State(1) == NextMatch, 60);
        // The two clients fail for different reasons: client 0 is sent to a level that does not
        // exist, while client 1 makes its next connection to a port that does not answer. Each
        // expected message is announced before its cause.
        match[0].Expect("Levels/Nowhere not found");
        match[0].Do(() => PhotonNetwork.room!.CustomProperties["next_level"] = "Nowhere");
        match[1].Expect("PhotonConnectionFailed");
        match[1].Do(() => EmbeddedRooms.Port = match.Bench.OpenSilentPort());

        match.Until(() => match.Exits(1).Count > 0, 60);
        Assert.Equal(["Couldn't reach the server. Please check your connection and try again."], match.Exits(1));
        match.Run(5);
        // Client 1 is taken out of the match by itself, but client 0 stays until the player has
        // read the message and left, so no exit may be recorded yet.
        Assert.Empty(match.Exits(0));
        match[0].Do(() => Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.Contains("Something went wrong")));
        // Leaving takes two clicks, the button and then the OK of a dialog. Each button is looked
        // up as the client, and the click is then made through its input.
        match[0]
            .Input.Click(match[0].Do(() => FinalHud.Instance!.GetComponentsInChildren<Button>().First(button => button.Name == "Leave")));
        match.Run(1);
        match[0]
            .Input.Click(match[0].Do(() => Scenes.FindAll<Button>().First(button => button.GetComponentInChildren<Label>()?.Text == "OK")));
        match.Until(() => match.Exits(0).Count > 0);
        Assert.Equal(["finished"], match.Exits(0));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Players_without_a_connection_read_that_and_can_leave(bool isOver)
    {
        using var match = new MatchBed(2);
        // The cable lies between client 1 and the rooms, so client 0 keeps its connection. The
        // port must be set before Start, when the client connects.
        var cable = new Cable(match.Bench, LinkConditions.Clean);
        match[1].Do(() => EmbeddedRooms.Port = cable.Port);
        match.Start();
        if (isOver)
        {
            match.End();
            match.Until(() => match.State(1) == Statistics);
        }
        cable.Unplug(match[1].Do(() => PhotonNetwork.Client));
        match.Until(() => match[1].Do(() => Scenes.FindFirst<ReconnectHud>() is { IsOpened: true }));
        match.Run(1);
        // A card behind another screen could be seen but not clicked, so its place in front is
        // checked, too.
        Assert.True(match[1].Input.IsInFront(match[1].Do(() => Scenes.FindFirst<ReconnectHud>()!.Transform.Find("Card")!)));
        // During play the button for leaving is reached with Escape. After the end no key is
        // needed.
        if (!isOver)
        {
            match[1].Input.Tap(Key.Escape);
            match.Run(1);
        }
        // The moment of the loss decides the button and the reason: "To the menu" gives "finished"
        // after the end, and "Leave match" gives "left" before it.
        match[1].Input.Click(match[1].Do(() => FindButton(isOver ? "To the menu" : "Leave match")));
        match.Run(1);
        match[1].Input.Click(match[1].Do(() => FindButton("OK")));
        match.Until(() => match.Exits(1).Count > 0, 10);
        Assert.Equal([isOver ? "finished" : "left"], match.Exits(1));

        // Searches the scene of the client whose Do calls it. The label must match exactly, and
        // First throws if there is no such button, which fails the test.
        static Button FindButton(string text) =>
            Scenes.FindAll<Button>().First(button => button.GetComponentInChildren<Label>()?.Text == text);
    }

    [Fact]
    public void A_match_continues_for_late_joiners_when_the_first_players_leave()
    {
        using var match = new MatchBed(3);
        match.Join(0);
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Until(() => match.State(0) == Playing);
        match.Kill(0, 1);

        match.Join(2);
        // A late joiner enters the running match directly, without the wait and the warmup of the
        // first players.
        Assert.Equal(Playing, match.State(2));
        match.Until(() => match.See(2, 0) != null && match.See(2, 1) is { IsDead: false });
        match.Choose(2, Team.Ct);
        match.Until(() => match.Player(2) != null && match.See(1, 2) != null);
        // This point was made before client 2 joined, so it must have come with the state of the
        // room.
        match[2].Do(() => Assert.Equal(1, PhotonNetwork.room!.GetTeamScore(Team.Ct)));

        // The player who leaves was the master client.
        match.Leave(0);
        // The next kill has to wait for the new master client, or it could fall into the time
        // without one.
        match.Until(() => match[1].Do(() => PhotonNetwork.isMasterClient));
        match.Kill(2, 1);
        match.Until(() => match.Player(1) is { IsDead: false }, 10);
        // The team's score goes on from 1 to 2, while client 2 has made just one of these kills.
        match[2].Do(() => Assert.Equal((2, 1), (PhotonNetwork.room!.GetTeamScore(Team.Ct), PhotonNetwork.player.GetScore())));
        match.End();
        match.Until(() => match.State(1) == Statistics && match.State(2) == Statistics);
    }

    [Fact]
    public void Everybody_leaves_a_body_in_a_match_of_eight_on_a_side()
    {
        using var match = new MatchBed(1, level: "Saltgate") { GameType = GameType.Private };
        match.Join(0);
        match.Choose(0, Team.Ct);
        match.Until(() => match.Player(0) != null);
        match[0]
            .Do(() =>
            {
                RagdollManager.Instance.LetsFall = false;
                // Half of the team wears the same clothes.
                for (var player = 10; player < 14; player++)
                    RagdollManager.Instance.Spawn(
                        new RagdollSpawnInfo(player, "Ct_Harbour", GameController.Instance.PlayerController!.CharacterBiped, Vector3.Zero),
                        new NetworkMessage(),
                        null
                    );
                // Four bodies with one character name, for the players 10 to 13, must all stay:
                // equal clothes must not make a new body replace an earlier one.
                Assert.Equal(4, RagdollManager.Instance.ActiveRagdolls.Count);
            });
    }

    [Fact]
    public void A_match_begins_for_everybody_if_its_master_client_changes_while_players_load()
    {
        using var match = new MatchBed(2);
        // The server refuses what a former master client creates. Over a line like this, its answer comes some frames later.
        match.Bench.RoomLinks = new LinkConditions { DelayMs = 50 };
        match.Enter(0);
        // With this step client 1 and the server move on while client 0 stands still, so client 0
        // has entered but cannot finish loading.
        match.Enter(1, step: () => StepOnly(1));
        match.Bench.Until(() => match[1].Do(() => PhotonNetwork.player.HasLoaded()), step: () => StepOnly(1));
        // Nobody begins the match, so it is the second player's turn to do that. But now the first one is ready, and the second one is not.
        for (var frame = 0; frame < 25 * 60; frame++)
            StepOnly(null);
        // State 0 means that no state has been set yet. Client 0 runs alone until it has one, and
        // then both run until client 1 has one, too.
        match.Bench.Until(() => match.State(0) != 0, 60, step: () => StepOnly(0));
        match.Until(() => match.State(1) != 0);

        // Takes one frame by hand: first the clock, then at most one client, then the server,
        // which can so handle what the client has just sent. Null steps no client.
        void StepOnly(int? client)
        {
            match.Bench.Skip(TimeSpan.FromSeconds(match.Bench.FrameTime));
            if (client is { } one)
                match[one].Step();
            match.Bench.Rooms.Step();
        }
    }

    [Theory]
    [InlineData("DeathMatch", MatchBed.SmallLevel)]
    [InlineData("CaptureTheFlag", "SaltPans")]
    public void A_player_returns_to_the_match_after_a_lost_connection(string mode, string level)
    {
        using var match = new MatchBed(2, mode, level);
        match.Start();
        match.Run(6);
        match[1].Do(() => Bench.PullCable(PhotonNetwork.Client));
        // The loss must be noticed first. Without this wait the next one could be met at once by
        // the old connection.
        match.Until(() => !match[1].Do(() => PhotonNetwork.inRoom), 20);
        match.Until(() => match[1].Do(() => PhotonNetwork.inRoom));
        match.Run(1);
        match.Until(() => match.See(0, 1) is { IsDead: false });
        Assert.Equal((Playing, Playing), (match.State(0), match.State(1)));
        // Coming back must not count as leaving, so no exit may have been recorded on the way.
        Assert.Empty(match.Exits(1));
        // A kill and a new life show that the returned player takes part again and is not merely
        // visible.
        match.Kill(0, 1);
        match.Until(() => match.Player(1) is { IsDead: false }, 10);
    }

    [Fact]
    public void A_match_waits_if_all_players_have_lost_the_connection()
    {
        using var match = new MatchBed(2);
        match.Start();
        match.Run(6);
        foreach (var client in match.Bench.Clients)
            client.Do(() => Bench.PullCable(PhotonNetwork.Client));
        // All clients must be out of the room at the same moment, so that the match is left
        // without players for a while.
        match.Until(() => !match.Bench.Clients.Any(client => client.Do(() => PhotonNetwork.inRoom)), 20);
        match.Run(1);
        match.Until(() => match.Bench.Clients.All(client => client.Do(() => PhotonNetwork.inRoom)));
        match.Run(1);
        match.Kill(0, 1);
        // Read on the victim's client, so the kill has to be counted by the room and not just by
        // the killer.
        Assert.Equal(1, match[1].Do(() => PhotonNetwork.room!.GetTeamScore(Team.Ct)));
    }

    [Fact]
    public void Several_matches_in_a_row_leave_no_objects_behind()
    {
        using var match = new MatchBed(1);
        var left = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            match.Join(0);
            match.Choose(0, Team.Ct);
            match.Until(() => match.Player(0) != null);
            match.Leave(0);
            // The remains are recorded right after leaving and compared from round to round.
            // Something may stay behind, as long as it does not grow or change.
            left.Add(match.Remains(0));
        }
        Assert.Equal(left[0], left[1]);
        Assert.Equal(left[1], left[2]);
    }
}
