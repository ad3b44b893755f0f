using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// Keeps players from beginning in one place. Each client chooses the spawn point of its own player, and often several players appear at the
/// same moment, before anybody knows where the others are. So no two players choose among the same points.
/// </summary>
public static class FreePoints
{
    /// <summary>Within this distance of a spawn point, in metres, a player occupies it.</summary>
    private const float OccupiedDistance = 0.8f;

    /// <summary>At the start of a round, the characters of the last one can still be there for a moment.</summary>
    private const double RoundStartSeconds = 1;

    /// <summary>Returns the indices of the spawn points that the local player can take, in random order. There is at least one.</summary>
    public static int[] Draw(IReadOnlyList<Vector3> points)
    {
        // The list is sorted by number, so all clients have the same order.
        var players = PhotonNetwork.playerList;
        var place = Array.IndexOf(players, PhotonNetwork.player);
        int[] all = [.. Enumerable.Range(0, points.Count)];
        all.Shuffle();
        var free = Array.FindAll(all, i => !IsOccupied(points[i]));
        var own = Array.FindAll(free, i => place >= 0 && i % players.Length == place);
        return own.Length > 0 ? own
            : free.Length > 0 ? free
            : all;
    }

    /// <summary>
    /// Returns the spawn point with this index, or the next free one. Players who join later can have the index of somebody who is already
    /// there, because the list of players has changed.
    /// </summary>
    public static SpawnPoint Find(TeamSpawnZone zone, int index)
    {
        if (PhotonNetwork.room is { } room && room.GetRound() > 0 && PhotonNetwork.time - room.GetRoundStartTime() < RoundStartSeconds)
            return zone.GetSpawnPointAt(index);
        var count = zone.Points.Count;
        var free = Enumerable.Range(index, count).FirstOrDefault(i => !IsOccupied(zone.Points[i % count]), index);
        return zone.GetSpawnPointAt(free);
    }

    private static bool IsOccupied(Vector3 point) =>
        PlayerManager.Instance.RemotePlayers.Any(player =>
            !player.IsDead && Vector3.DistanceSquared(player.Transform.Position, point) < OccupiedDistance * OccupiedDistance
        );
}
