using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Practice;

/// <summary>Fills a place in a room, as one of the people whom the backend knows, or as nobody in particular.</summary>
/// <param name="room">null for a new one</param>
/// <param name="getLatestRoom">Returns the room that has called for a bot last. If the bot's own room has gone, it joins that one.</param>
internal sealed class CasualPracticePlayer(string? room, Func<PracticeAccount?> getPerson, Func<string>? getLatestRoom = null)
    : PracticePlayer
{
    /// <summary>How long a bot looks for another room, in seconds. It covers the time between two rooms of a search.</summary>
    private const double Patience = 15;
    private static readonly TimeSpan _pause = TimeSpan.FromSeconds(0.5);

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
        if (person != null)
            PhotonNetwork.Client.Ticket = () => person.Ticket;
        var id = person?.Id ?? Guid.NewGuid().ToString();
        if (Room != null)
        {
            await JoinRoom(id, player.Name);
            return player;
        }
        var match = new CreateOptions(GameModeLoader.LoadGameMode(ModeNames.DeathMatch))
        {
            UserId = id,
            PlayerName = player.Name,
            GameType = GameType.Public,
        };
        var region = person?.Region ?? Regions.Test;
        Regions.UseOnly(region);
        Room = (await MatchmakingManager.Instance.Create(region, match, null, default)).RoomName;
        return player;
    }

    /// <summary>
    /// A player who searches opens a new room every few seconds while nobody joins. On a slow computer, a bot starts too slowly for the room
    /// that has called it. If it gave up then, the search would never end.
    /// </summary>
    private async Task JoinRoom(string id, string name)
    {
        var end = Time.UnscaledNow + Patience;
        while (true)
            try
            {
                await MatchmakingManager.Instance.Join(
                    Regions.Test,
                    new JoinOptions(Room!) { UserId = id, PlayerName = name },
                    null,
                    default
                );
                return;
            }
            catch (PhotonJoinRoomException refusal)
                when (refusal.Code == (short)RefusalCode.RoomNotFound && getLatestRoom != null && Time.UnscaledNow < end)
            {
                await Task.Delay(_pause, App.Current.Clock);
                Room = getLatestRoom();
            }
    }
}
