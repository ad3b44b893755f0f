namespace Korvanth.Vashmere.Match;

/// <summary>Decides where players spawn. Each game mode has its own implementation.</summary>
public interface ISpawnPointProvider
{
    SpawnPoint GetSpawnPoint(Team team);
}
