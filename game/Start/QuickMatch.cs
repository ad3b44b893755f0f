using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Start;

/// <summary>Joins or creates a match on this machine. Players who choose the same mode and level meet in it.</summary>
public static class QuickMatch
{
    /// <param name="exitHandler">Called when the player has left the match.</param>
    public static async Task Play(string gameMode, LevelDefinition level, GameExitHandler exitHandler)
    {
        var player = PlayerAttributes.CreateRandom(isBot: false);
        var match = new CreateOptions(GameModeLoader.LoadGameMode(gameMode))
        {
            RoomName = level.Name,
            Levels = [level],
            UserId = Guid.NewGuid().ToString(),
            PlayerName = player.Name,
        };
        await MatchmakingManager.Instance.CreateOrJoin(Regions.Test, match, null, default);
        GameManager.LoadGame(player, exitHandler);
    }
}
