using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The texts for a player's name and status in lists, chats and parties.</summary>
public static class PlayerTexts
{
    /// <summary>The longest names come first, because "RankedDefuse" contains "Defuse".</summary>
    private static readonly string[] _modes = [.. ModeNames.All.OrderByDescending(mode => mode.Length)];

    public static string GetStatusText(ZenkPlayer player) =>
        (player.OnlineStatus, player.PlayInGame) switch
        {
            (OnlineStatus.StateOffline, _) => Term("Offline"),
            (OnlineStatus.StateAway, _) => Term("Away"),
            (_, null) => Term("Online"),
            (_, { PhotonGame: { } room }) => GetPlayingText(room.RoomId),
            (_, { LobbyId: null or "" }) => Term("InGame"),
            _ => Term("InLobby"),
        };

    public static string GetPlayingText(string roomId)
    {
        var mode = Array.Find(_modes, mode => roomId.Contains(mode, StringComparison.Ordinal));
        return mode == null ? Term("Playing") : $"{Term("Playing")} \"{Texts.Get("GameMode/" + mode)}\"";
    }

    /// <summary>Fills the counter of a list of friends.</summary>
    /// <param name="format">{0} is the number of friends online, {1} the number of all friends, {2} the word "online".</param>
    public static string FormatOnlineCount(string format, ZenkFriend[] friends) =>
        TextUtils.Format(format, friends.Count(friend => friend.OnlineStatus == OnlineStatus.StateOnline), friends.Length, Term("Online"));

    /// <summary>The name with the clan's tag in front of it, as rich text.</summary>
    public static string GetDisplayName(ZenkPlayer player)
    {
        var clans = ZenkClanService.Instance;
        return FormatName(clans?.IsInMyClan(player.Id) == true ? clans.GetClan().Tag : player.GetClanTag(), player.Name);
    }

    /// <summary>Removes rich-text markup from tag and name, because other players have chosen them.</summary>
    public static string FormatName(string? tag, string name) =>
        string.IsNullOrEmpty(tag)
            ? TextUtils.CleanText(name)
            : $"<color=#ADADAD>[{TextUtils.CleanText(tag)}]</color> {TextUtils.CleanText(name)}";

    private static string Term(string status) => Texts.Get("PlayerStatus/" + status);
}
