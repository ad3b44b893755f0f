namespace Korvanth.Rooms.Match;

/// <summary>Starts bots on request. The game implements this interface; a server without the game has none.</summary>
public interface IPracticeHost
{
    /// <param name="count">How many more bots should join now.</param>
    void RoomWanted(string name, string gameVersion, int count);
}
