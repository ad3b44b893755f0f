/*
 * Checks the extension methods that keep match data in the properties of a Photon room and its
 * players. Client 0 enters first and writes, then client 1 reads after a short run. Values that
 * were never set are covered as well: some fall back to a default, while the game mode throws. The
 * second test follows the damage log from which assists are worked out.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Tests.Foundations;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class SharedPropertyTests
{
    [Fact]
    public void Everybody_can_read_the_properties_that_the_master_sets()
    {
        using var bench = new Bench(clients: 3);
        foreach (var client in bench.Clients)
            ServiceTests.Enter(bench, client);
        bench[0]
            .Do(() =>
            {
                var room = PhotonNetwork.room!;
                Assert.Equal("GameMode is null", Assert.Throws<InvalidOperationException>(() => room.GetGameMode()).Message);
                Assert.Equal((GameType.Public, 0, false), (room.GetGameType(), room.GetTeamScore(Team.Ct), room.HasWinTeam()));
                for (var i = 0; i < 2; i++)
                    room.AddTeamScore(Team.Ct, 1);

                var players = PhotonNetwork.playerList;
                players[2].AddScore(5);
                players[1].AddScore(5);
                players[1].AddDeath();
                // Actors 3 and 2 both have 5 points, and the death puts 2 behind. Actor 1 has no
                // points and comes last. Actor numbers are one above the indexes in playerList.
                Assert.Equal([3, 2, 1], players.OrderByScore().Select(player => player.actorID));

                // The values are collected in one table and sent with a single call, so they
                // arrive together.
                var table = new Hashtable();
                table.SetTime(PhotonNetwork.time);
                table.AddTeamLoss(Team.Tr);
                table.SetFinalPlayers(players);
                table.SetWinPlayers(new PodiumPlayers(players[2], players[0], null));
                table.SetFinalWinTeam(MatchResult.ForTeam(Team.Ct));
                table.SetWinTeam(new RoundResult(Team.Ct, players[1], MvpReason.MostEliminations));
                table.SetMvpPlayer(players[1]);
                room.SetCustomProperties(table);
            });
        // Client 2 holds first place and leaves before client 1 reads. Its number and score must
        // still come out of the room, so the results may not depend on who is present.
        bench[2].Do(() => PhotonNetwork.LeaveRoom(false));
        bench.Run(0.5);
        bench[1]
            .Do(() =>
            {
                var room = PhotonNetwork.room!;
                Assert.Equal((2, 1, 0), (room.GetTeamScore(Team.Ct), room.GetTeamLosses(Team.Tr), room.GetTeamLosses(Team.Ct)));
                Assert.True(PhaseClock.StartedRecently);
                Assert.Equal(3, room.GetFinalPlayers().Length);
                Assert.Equal([false, true, false], room.GetFinalPlayers().Select(player => player.IsLocal));
                Assert.Equal((3, 5), (room.GetWinPlayers().FirstPlace.actorID, room.GetWinPlayers().FirstPlace.GetScore()));
                Assert.Equal((Team.Ct, false), (room.GetFinalWinTeam().Team, room.GetFinalWinTeam().IsDraw));
                Assert.Equal(
                    (Team.Ct, PhotonNetwork.player, MvpReason.MostEliminations),
                    (room.GetWinTeam().Team, room.GetWinTeam().MvpPlayer!, room.GetWinTeam().MvpReason)
                );
                Assert.Equal(PhotonNetwork.player, room.GetMvpPlayer());
            });
        // Half a second after the time was set it counted as recent; another 5 s later it must
        // not.
        bench.Run(5);
        bench[1].Do(() => Assert.False(PhaseClock.StartedRecently));
    }

    [Fact]
    public void A_player_who_did_enough_damage_gets_an_assist()
    {
        using var bench = new Bench(clients: 3);
        foreach (var client in bench.Clients)
            ServiceTests.Enter(bench, client);
        bench[0]
            .Do(() =>
            {
                var (victim, killer, helper) = (PhotonNetwork.playerList[0], PhotonNetwork.playerList[1], PhotonNetwork.playerList[2]);
                // The limit is 41 and the helper has 30. The killer's 60 and the victim's own 50
                // would be enough but must not count.
                victim.AddHitDamage(helper, 30);
                victim.AddHitDamage(killer, 60);
                victim.AddHitDamage(victim, 50);
                Assert.Null(victim.GetAssistsPlayer(killer, 41));
                // 30 + 11 is exactly 41, so hits add up and reaching the limit is enough.
                victim.AddHitDamage(helper, 11);
                Assert.Equal(helper, victim.GetAssistsPlayer(killer, 41));
                victim.ClearHitsLog();
                Assert.Equal(0, victim.GetHitDamage(killer));
                Assert.Equal(
                    (MatchTeam.None, Team.None, "", -1),
                    (victim.GetMatchTeam(), victim.GetTeam(), victim.GetUid(), victim.GetRankOld())
                );
            });
        bench.Run(0.2);
        // The other client's copy of the victim must not carry the log.
        bench[1].Do(() => Assert.False(PhotonNetwork.playerList[0].CustomProperties.ContainsKey(MatchKeys.HitsLogs)));
    }
}
