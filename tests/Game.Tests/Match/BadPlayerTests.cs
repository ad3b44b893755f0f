/*
 * Tests that one client cannot spoil a match for the others, and that players appear only in the
 * right place and team. Each test runs a ModeBed with several clients, brings it to a certain
 * state with Begin and Reach, and lets one client act inside Do. The others are then asked what
 * they see, since their view shows whether wrong messages were accepted. SpawnAs and DropBall are
 * run on a client in the same way.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Modes;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class BadPlayerTests
{
    /// <summary>
    /// Index of the client that misbehaves. The clients 0 and 1 play properly and are compared at
    /// the end.
    /// </summary>
    private const int Bad = 2;

    [Theory]
    [InlineData("DeathMatch", "MerryYard", Playing)]
    [InlineData("Defuse", "Saltgate", RoundPlaying)]
    [InlineData("ArmsRace", "MerryYard", Playing)]
    public void A_match_survives_everything_that_one_player_sends(string mode, string level, byte playing)
    {
        using var match = new ModeBed(3, mode, level);
        // Set before the match begins, so that errors caused by the nonsense do not end the test.
        // They are collected in Errors and checked at the end.
        for (var i = 0; i < 3; i++)
            match[i].ForgivesErrors = true;
        match.Begin(3);
        match.Reach(playing);
        // Lie needs a living player, because it copies the state of the player's controller.
        match.Until(() => match.IsAlive(Bad));
        var bad = new BadPlayer(seed: 1);

        match[Bad].Do(() => bad.Lie(GameController.Instance.PlayerController!));
        for (var frame = 0; frame < 600; frame++)
        {
            match[Bad]
                .Do(() =>
                {
                    // The server may have removed the client by now, and without a room there is
                    // nothing to send to.
                    if (!PhotonNetwork.inRoom)
                        return;
                    bad.CallAnything();
                    // Properties are written in every tenth frame only, which is 60 times in 600
                    // frames.
                    if (frame % 10 == 0)
                        bad.WriteAnything();
                });
            match.Step();
        }
        // Gives messages still under way a second to arrive before the clients are compared.
        match.Rush(1);

        int[] others = [0, 1];
        Assert.All(others, i => Assert.True(match[i].Do(() => PhotonNetwork.inRoom)));
        // Both clients must name the same state, so that only one distinct value is left.
        Assert.Single(others.Select(match.State).Distinct());
        // Compares health and armour of all players as each client sees them, as one line of text
        // per client.
        Assert.Single(
            others
                .Select(i =>
                    match[i]
                        .Do(() => string.Join(' ', PhotonNetwork.playerList.Select(p => $"{p.actorID}: {p.GetHealth()} {p.GetArmor()}")))
                )
                .Distinct()
        );
        // The others can still hurt each other, and dead players fall to the ground.
        for (var seconds = 0; !others.All(match.IsAlive); seconds++)
        {
            Assert.True(seconds < 240, "They do not come back to life.");
            match.Rush(1);
        }
        var ball = match[0].Do(DropBall);
        var height = ball.Position.Y;
        match.Rush(3);
        // Shows that physics still works: the ball has to fall by 1 to 50 within three seconds. A
        // height of NaN sorts below -50 and fails as well.
        Assert.InRange(match[0].Do(() => ball.Position.Y) - height, -50, -1);
        match.Kill(0, 1);

        // Each error is reported once.
        foreach (var i in others)
            Assert.All(match[i].Errors.GroupBy(line => line.ToString().Split('\n')[0]), same => Assert.Single(same));
    }

    [Theory]
    [InlineData("Defuse", "Saltgate")]
    [InlineData("Escalation", "Saltgate")]
    [InlineData("Arcade", "MerryYard")]
    public void Nobody_can_appear_away_from_the_spawn_points(string mode, string level)
    {
        using var match = new ModeBed(1, mode, level);
        match.Join(0);
        match[0]
            .Do(() =>
            {
                var points = GameController.Instance.Spawner.SpawnPoints;
                foreach (var team in (Team[])[Team.Ct, Team.Tr])
                {
                    var place = points.GetSpawnPoint(team).Position;
                    Assert.True(points.Allows(team, new() { place = place }));
                    // The same point moved by 200 is far from the spawn points and must be
                    // refused.
                    Assert.False(points.Allows(team, new() { place = place + new Vector3(200, 0, 0) }));
                }
            });
    }

    [Fact]
    public void Nobody_can_appear_in_the_clothes_of_the_other_team()
    {
        using var match = new ModeBed(2, "DeathMatch", "MerryYard");
        match.Begin(2);
        match.Reach(Playing);
        // Read outside Do, because the number of client 1 is needed on client 0.
        var number = match.Number(1);
        match[1].Do(() => SpawnAs(Team.Ct));
        match.Rush(0.5);
        // Client 0 refuses the player, and client 1 must have noticed that it does not live.
        Assert.False(match[0].Do(() => PlayerManager.Instance.HasRemotePlayer(number)));
        Assert.False(match.IsAlive(1));

        // The game itself does this if the room changes the team in the same moment.
        match.Until(() => match.IsAlive(1));
        // Afterwards the player comes back in the usual way, in the team that the room has for it.
        match.Until(() => match[0].Do(() => PlayerManager.Instance.GetPlayerByActorId(number) is { Team: Team.Tr }));
    }

    [Theory]
    [InlineData("DeathMatch", "MerryYard")]
    [InlineData("Defuse", "Saltgate")]
    public void Players_who_change_teams_while_they_appear_do_so_in_their_new_team(string mode, string level)
    {
        using var match = new ModeBed(2, mode, level);
        match.Begin(2);
        var number = match.Number(1);
        // Varies the frames between the request and the spawn from 0 to 5, since the new team may
        // arrive before, during or after it. Even passes ask for Ct and odd ones for Tr, so each
        // pass after the first really changes the team.
        for (var late = 0; late < 6; late++)
        {
            var team = late % 2 == 0 ? Team.Ct : Team.Tr;
            match[1]
                .Do(() =>
                {
                    GameController.Instance.Teams.RequestTeam(team);
                    GameController.Instance.DestroyPlayer();
                });
            for (var frame = 0; frame < late; frame++)
                match.Step();
            match[1].Do(() => GameController.Instance.SpawnPlayer());
            match.Rush(4);
            match.Until(() => match.IsAlive(1));
            // The player's own client and the other one must agree on the new team.
            foreach (var viewer in (int[])[0, 1])
                Assert.Equal(team, match[viewer].Do(() => PlayerManager.Instance.GetPlayerByActorId(number)!.Team));
        }
    }

    [Fact]
    public void Players_who_change_teams_right_before_a_round_play_it()
    {
        using var match = new ModeBed(4, "Defuse", "Saltgate", GameType.Private);
        match.Begin(4);
        match.Reach(RoundStarting);
        // Waits until 9 seconds of the state have passed, so that the change falls shortly before
        // the round starts.
        while (match[3].Do(() => GameRpcHelper.GetElapsedTime()) < 9)
            match.Step();
        match[3]
            .Do(() =>
            {
                GameController.Instance.Teams.RequestTeam(Team.Ct);
                GameController.Instance.SpawnPlayer();
            });
        match.Reach(RoundPlaying);
        // Checked as soon as the round is being played, so a player who appears only later fails.
        Assert.True(match.IsAlive(3));
        var number = match.Number(3);
        Assert.Equal(Team.Ct, match[0].Do(() => PlayerManager.Instance.GetPlayerByActorId(number)!.Team));
    }

    /// <summary>
    /// Goes past the usual SpawnPlayer and creates the player directly, so the client alone chooses
    /// the team. The place is a proper spawn point of that team, which leaves the team as the only
    /// thing wrong.
    /// </summary>
    private static void SpawnAs(Team team)
    {
        GameController.Instance.DestroyPlayer();
        var place = GameController.Instance.Spawner.SpawnPoints.GetSpawnPoint(team);
        PlayerManager.Instance.InstantiateLocalPlayer(team, place.Position, place.Rotation, 100, 100, true, false, 0);
    }

    /// <summary>
    /// Returns the transform so that the test can read the height again later. The ball starts 2
    /// above the local player, who must therefore be alive.
    /// </summary>
    private static Transform DropBall()
    {
        var ball = new SceneObject("Ball", typeof(SphereCollider), typeof(Body)) { Layer = Layers.Weapon }.Transform;
        ball.Position = GameController.Instance.PlayerController!.Transform.Position + new Vector3(0, 2, 0);
        return ball;
    }
}
