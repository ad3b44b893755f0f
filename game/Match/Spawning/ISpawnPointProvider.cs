namespace Korvanth.Vashmere.Match;

/// <summary>Decides where players spawn. Each game mode has its own provider.</summary>
public interface ISpawnPointProvider
{
    SpawnPoint GetSpawnPoint(Team team);

    /// <summary>Whether the sender's new character stands where players of this team can spawn.</summary>
    bool Allows(Team team, PhotonMessageInfo info) => true;
}
