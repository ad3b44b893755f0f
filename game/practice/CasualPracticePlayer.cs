/*
 * Enters a matchmaking room as a bot, under the identity that getPerson supplies or under random
 * attributes when it returns null. EnterRoom joins the room named in Room, or creates a public one
 * when that is null. The attributes it returns are marked as a bot's in both cases.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Practice;

/// <summary>Fills a place in a room, as one of the people whom the backend knows, or as nobody in particular.</summary>
/// <param name="room">null for a new one</param>
internal sealed class CasualPracticePlayer(string? room, Func<PracticeAccount?> getPerson) : PracticePlayer
{
    private const string Region = "testfra01";
    private const string OwnMode = "DeathMatch";

    public string? Room { get; private set; } = room;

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
        // The ticket is read from the person at each call of the delegate, not copied here.
        if (person != null)
            PhotonNetwork.Client.Ticket = () => person.Ticket;
        // Without a person, every entry gets a new user id.
        var id = person?.Id ?? Guid.NewGuid().ToString();
        if (Room != null)
        {
            await MatchmakingManager.Instance.Join(Region, new JoinOptions(Room) { UserId = id, PlayerName = player.Name }, null, default);
            return player;
        }
        var match = new CreateOptions(GameModeLoader.LoadGameMode(OwnMode))
        {
            UserId = id,
            PlayerName = player.Name,
            GameType = GameType.Public,
        };
        // Only creating a room follows the person's region; joining uses the constant.
        var region = person?.Region ?? Region;
        Regions.UseOnly(region);
        // Set only once creation succeeds, so a failed attempt leaves Room null, and a later call
        // after success joins this room.
        Room = (await MatchmakingManager.Instance.Create(region, match, null, default)).RoomName;
        return player;
    }
}
