using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Practice;

/// <summary>Fills a place in a room that is known. They need no account for that.</summary>
internal sealed class CasualPracticePlayer(string room) : PracticePlayer
{
    private const string Region = "testfra01";

    protected override async Task<PlayerAttributes> EnterRoom()
    {
        var player = PlayerAttributes.CreateRandom(isBot: true);
        var options = new JoinOptions(room) { UserId = Guid.NewGuid().ToString(), PlayerName = player.Name };
        await MatchmakingManager.Instance.Join(Region, options, null, default);
        return player;
    }
}
