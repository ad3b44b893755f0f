namespace Korvanth.Rooms.Match;

/// <summary>Starts bots on demand. The game implements it; a server without the game has none.</summary>
public interface IPracticeHost
{
    /// <param name="count">How many more should join now.</param>
    void RoomWanted(string name, string gameVersion, int count);
}
