using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Match;

/// <summary>Spawns each team in its own zones.</summary>
public class SpawnZonePicker : ISpawnPointProvider
{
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
        return zone.GetSpawnPointAt(FreePoints.Draw(zone.Points)[0]);
    }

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
