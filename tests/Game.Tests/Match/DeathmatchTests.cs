using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class DeathmatchTests
{
    [Fact]
    public void Two_players_choose_their_sides_and_meet()
    {
        using var match = new MatchBed(2);
        match.Join(0);
        Assert.Equal(10, match.State(0));
        match.Join(1);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Until(() => match.Player(0) != null && match.Player(1) != null);
        match.Until(() => match.State(0) == 11 && match.State(1) == 11);
        match.Until(() => match.State(0) == 30 && match.State(1) == 30);

        match.Kill(0, 1);
        match.Until(() => match.Player(1) is { IsDead: false }, 10);
        foreach (var client in match.Bench.Clients)
            client.Do(() =>
            {
                var (room, players) = (PhotonNetwork.room!, PhotonNetwork.playerList);
                Assert.Equal((1, 0), (room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr)));
                Assert.Equal((1, 1, 0), (players[0].GetKills(), players[0].GetScore(), players[0].GetDeaths()));
                Assert.Equal((0, 0, 1), (players[1].GetKills(), players[1].GetScore(), players[1].GetDeaths()));
            });
    }
}
