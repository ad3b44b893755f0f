using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>How lists, chats and parties name a player and say what they are doing.</summary>
public static class PlayerTexts
{
    /// <summary>A room's name begins with its mode. Names that contain another one come first.</summary>
    private static readonly string[] _modes =
    [
        "ClanRankedDefuse",
        "DeathMatch",
        "RankedDefuse",
        "Defuse",
        "ArmsRace",
        "SniperDuel",
        "Arcade",
        "PumpkinMayhem",
        "WinterHat",
        "Training",
        "GiftHunt",
        "SpiritOfChristmas",
    ];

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

    /// <summary>With the clan's tag, as text with marks.</summary>
    public static string GetDisplayName(ZenkPlayer player)
    {
        var clans = ZenkClanService.Instance;
        return FormatName(clans?.IsInMyClan(player.Id) == true ? clans.GetClan().Tag : player.GetClanTag(), player.Name);
    }

    /// <summary>Tag and name come from other players: neither can bring marks of its own.</summary>
    public static string FormatName(string? tag, string name) =>
        string.IsNullOrEmpty(tag)
            ? TextUtils.CleanText(name)
            : $"<color=#ADADAD>[{TextUtils.CleanText(tag)}]</color> {TextUtils.CleanText(name)}";

    private static string Term(string status) => Texts.Get("PlayerStatus/" + status);
}
