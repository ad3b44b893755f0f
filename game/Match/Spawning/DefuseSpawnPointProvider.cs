namespace Korvanth.Vashmere.Match;

/// <summary>Gives each player of a team a different spawn point, and a new one in every round.</summary>
public sealed class DefuseSpawnPointProvider : SpawnZonePicker
{
    public override SpawnPoint GetSpawnPoint(Team team)
    {
        var zones = GetZones(team);
        // The list is sorted by number, so all clients have the same order.
        var place = Array.IndexOf(PhotonNetwork.playerList, PhotonNetwork.player);
        return FreePoints.Find(zones[Rand.Range(0, zones.Length)], PhotonNetwork.room!.GetRound() + place);
    }
}
