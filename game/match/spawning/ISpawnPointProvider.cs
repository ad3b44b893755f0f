namespace Korvanth.Vashmere.Match;

/// <summary>Decides where players come into the level. Each game mode has its own.</summary>
public interface ISpawnPointProvider
{
    SpawnPoint GetSpawnPoint(Team team);
}
