/*
 * Turns what a client knows about its match into lines of text, and finds the lines on which two
 * clients disagree. Compare steps the bench and asks Facts for both clients until their lines
 * match or its patience ends. Facts runs inside Do of the client in question, because
 * PhotonNetwork and the managers are static and answer for the current client.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;

namespace Sim;

/// <summary>What a client knows about a match. It must be the same on all clients.</summary>
internal static class Sight
{
    /// <summary>Messages that are under way can make the clients differ for some frames.</summary>
    private const int Patience = 10;

    /// <summary>Runs some frames if necessary, and returns the differences between clients that remain.</summary>
    public static string[] Compare(MatchBed bed, int viewer, int other)
    {
        string[] differences = [];
        for (var frame = 0; frame < Patience; frame++)
        {
            // At least one frame passes, even if the clients agree already, so a caller must
            // expect the match to move on.
            bed.Bench.Step();
            // Both directions are needed, as Except finds only what the first side has in
            // addition. If a player has 80 health here and 75 there, the result holds two lines,
            // that of the viewer first. The order of the lines does not matter.
            differences = [.. Facts(bed, viewer).Except(Facts(bed, other)), .. Facts(bed, other).Except(Facts(bed, viewer))];
            if (differences.Length == 0)
                return [];
        }
        return differences;
    }

    private static string[] Facts(MatchBed bed, int viewer) =>
        bed[viewer]
            .Do(() =>
            {
                var room = PhotonNetwork.room;
                // Two clients that are both out of the room agree, while one that is out differs
                // from one that is in by this line and all lines of the match.
                if (room == null)
                    return ["is in no room"];
                return (string[])
                    [
                        $"state {room.GetGameStateId()}, round {room.GetRound()}, {room.GetTeamScore(Team.Ct)} : {room.GetTeamScore(Team.Tr)}",
                        $"master client {PhotonNetwork.masterClient?.actorID}",
                        .. PhotonNetwork.playerList.Select(Describe),
                        .. DescribeThings(),
                    ];
            });

    private static string Describe(PhotonPlayer player) =>
        $"player {player.actorID}: {player.GetTeam()}, {DescribeLife(player)}{player.GetMoney()} $, score {player.GetScore()}, {player.GetKills()} kills, {player.GetDeaths()} deaths, away {player.IsInactive}";

    /// <summary>After the match, nobody lives or dies.</summary>
    private static string DescribeLife(PhotonPlayer player) =>
        PhotonNetwork.room!.GetGameStateId() >= MatchStates.Winners
            ? ""
            : $"health {Math.Max(0, player.GetHealth())}, armour {(player.IsDead() ? 0 : player.GetArmor())}, ";

    /// <summary>
    /// A manager that is not ready gives no line. If it is ready on one client only, its line
    /// remains as a difference. The drops are sorted because they share one line, where another
    /// order would look like another fact.
    /// </summary>
    private static IEnumerable<string> DescribeThings()
    {
        if (WeaponDropManager.IsNetworkReady)
            yield return "on the ground: "
                + string.Join(' ', WeaponDropManager.Instance.Drops.Select(drop => $"{drop.DropId} {drop.WeaponId}").Order());
        if (BombManager.IsNetworkReady)
            yield return $"bomb of {BombManager.Instance.Carrier.GetBomberActorId()}, planted {BombManager.Instance.IsPlanted()}";
        if (FlagManager.IsNetworkReady)
            foreach (var team in (Team[])[Team.Ct, Team.Tr])
                yield return $"flag {team}: {FlagManager.Instance.GetFlagState(team).Status} {FlagManager.Instance.GetFlagState(team).CarrierViewId}";
        if (SantaClauseManager.IsNetworkReady)
            yield return $"hat of {SantaClauseManager.Instance.CarrierId}";
    }
}
