using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Practice;

/// <summary>A bot for a public match. It is one of the backend's own players, or has no account.</summary>
internal sealed class CasualPracticePlayer(string room, Func<PracticeAccount?> getPerson) : PracticePlayer
{
    private const string Region = "testfra01";

    protected override async Task<PlayerAttributes> EnterRoom()
    {
        var person = getPerson();
        var player =
            person == null
                ? PlayerAttributes.CreateRandom(isBot: true)
                : new PlayerAttributes(
                    person.Uid,
                    person.Name,
                    person.Picture,
                    InventoryId.None,
                    person.ClanTag,
                    person.ClanName,
                    isBot: true
                );
        if (person != null)
            PhotonNetwork.Client.Ticket = () => person.Ticket;
        var options = new JoinOptions(room) { UserId = person?.Id ?? Guid.NewGuid().ToString(), PlayerName = player.Name };
        await MatchmakingManager.Instance.Join(Region, options, null, default);
        return player;
    }
}
