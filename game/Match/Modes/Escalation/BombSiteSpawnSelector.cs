using Korvanth.Vashmere.LevelDesign;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Spawns both teams at the bomb site of the round.</summary>
public sealed class BombSiteSpawnSelector : ISpawnPointProvider
{
    private readonly ILookup<(Team Team, BombSiteType Site), BombSiteSpawnZone> _zones = Scenes
        .FindAll<BombSiteSpawnZone>()
        .ToLookup(zone => (zone.Team, zone.Type));

    public BombSiteType CurrentSite { get; set; }

    /// <param name="team">A player without a team spawns with the raiders.</param>
    public SpawnPoint GetSpawnPoint(Team team)
    {
        if (team == Team.None)
            throw new ArgumentException("Nobody without a side comes into the level.", nameof(team));
        var zones = _zones[(team == Team.Ct ? Team.Ct : Team.Tr, CurrentSite)].ToArray();
        if (zones.Length == 0)
            throw new InvalidOperationException($"The level has no place for {team} to begin at site {CurrentSite}.");
        // All clients use the same list, so each player gets a different spawn point.
        var place = Array.IndexOf(PhotonNetwork.playerList, PhotonNetwork.player);
        return FreePoints.Find(zones[Rand.Range(0, zones.Length)], PhotonNetwork.room!.GetRound() + Math.Max(0, place));
    }

    /// <summary>At either site, because this client may not know yet which one it is.</summary>
    public bool Allows(Team team, PhotonMessageInfo info) =>
        _zones.Any(zones => zones.Key.Team == team && zones.Any(zone => zone.IsSpawnOf(info)));
}
