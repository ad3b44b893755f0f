namespace Korvanth.Vashmere.Match;

/// <summary>Decides where players spawn. Each game mode has its own provider.</summary>
public interface ISpawnPointProvider
{
    SpawnPoint GetSpawnPoint(Team team);
}
