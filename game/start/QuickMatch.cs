using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Start;

/// <summary>The shortest way into a match: all on this machine who want the same mode in the same level meet there.</summary>
public static class QuickMatch
{
    private const string Region = "testfra01";

    /// <param name="exitHandler">Told when the player is out again.</param>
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
        await MatchmakingManager.Instance.CreateOrJoin(Region, match, null, default);
        GameManager.LoadGame(player, exitHandler);
    }
}
