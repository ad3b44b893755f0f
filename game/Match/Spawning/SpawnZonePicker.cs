using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>Spawns each team in its own zones.</summary>
public class SpawnZonePicker : ISpawnPointProvider
{
    /// <summary>Within this distance of a spawn point, in metres, a player occupies it.</summary>
    private const float OccupiedDistance = 0.8f;

    /// <summary>At the start of a round, the characters of the last one can still be there for a moment.</summary>
    private const double RoundStartSeconds = 1;

    private readonly TeamSpawnZone[] _trZones = ZonesOf(Team.Tr);
    private readonly TeamSpawnZone[] _ctZones = ZonesOf(Team.Ct);

    public SpawnZonePicker()
    {
        if (_trZones.Length == 0 || _ctZones.Length == 0)
            throw new InvalidOperationException("SpawnZone's not found");
        // Create the points now. Otherwise all clients would put their first player on the same one.
        foreach (var zone in _trZones.Concat(_ctZones))
            zone.GeneratePoints();
    }

    public virtual SpawnPoint GetSpawnPoint(Team team)
    {
        var zones = GetZones(team);
        var zone = zones[Rand.Range(0, zones.Length)];
        return GetFreePoint(zone, DrawOwn(zone.Points.Count));
    }

    /// <summary>
    /// Returns a random index that no other player can draw. When a match begins, all players appear at once, and no client knows yet where the
    /// others are.
    /// </summary>
    public static int DrawOwn(int count)
    {
        // The list is sorted by number, so all clients have the same order.
        var players = PhotonNetwork.playerList;
        var place = Array.IndexOf(players, PhotonNetwork.player);
        return place < 0 ? Rand.Range(0, count) : (place + players.Length * Rand.Range(0, Math.Max(1, count / players.Length))) % count;
    }

    /// <summary>
    /// Returns the spawn point with this index, or the next free one. Players who join later can have the index of somebody who is already
    /// there, because the list of players has changed.
    /// </summary>
    public static SpawnPoint GetFreePoint(TeamSpawnZone zone, int index)
    {
        if (PhotonNetwork.room is { } room && room.GetRound() > 0 && PhotonNetwork.time - room.GetRoundStartTime() < RoundStartSeconds)
            return zone.GetSpawnPointAt(index);
        var count = zone.Points.Count;
        var free = Enumerable.Range(index, count).FirstOrDefault(i => !IsOccupied(zone.Points[i % count]), index);
        return zone.GetSpawnPointAt(free);
    }

    public static bool IsOccupied(Vector3 point) =>
        PlayerManager.Instance.RemotePlayers.Any(player =>
            !player.IsDead && Vector3.DistanceSquared(player.Transform.Position, point) < OccupiedDistance * OccupiedDistance
        );

    public bool Allows(Team team, PhotonMessageInfo info) => Array.Exists(GetZones(team), zone => zone.IsSpawnOf(info));

    /// <param name="team">Players without a team spawn with the raiders.</param>
    protected TeamSpawnZone[] GetZones(Team team)
    {
        if (team == Team.None)
            throw new ArgumentException("Nobody without a side comes into the level.", nameof(team));
        return team == Team.Ct ? _ctZones : _trZones;
    }

    private static TeamSpawnZone[] ZonesOf(Team team) => [.. Scenes.FindAll<TeamSpawnZone>().Where(zone => zone.Team == team)];
}
