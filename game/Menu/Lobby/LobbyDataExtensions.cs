using System.Globalization;
using System.Text.Json;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// Reads and writes the data that a party shares through the backend: the owner's choices, and each member's badge and ranked status.
/// Members who have not sent their data yet have no badge and can't play ranked matches. Each member can send anything, so data that can't be
/// read counts as missing.
/// </summary>
public static class LobbyDataExtensions
{
    public static bool HasPlayOptions(this ZenkLobby lobby) => lobby.Data.ContainsKey(LobbyKeys.Options);

    /// <summary>Fails if the owner has not chosen anything yet. Check <see cref="HasPlayOptions"/> first.</summary>
    public static PlayOptions GetPlayOptions(this ZenkLobby lobby)
    {
        var text = lobby.Data[LobbyKeys.Options];
        try
        {
            return Json.Read<PlayOptions>(text) ?? new PlayOptions();
        }
        catch (JsonException)
        {
            return new PlayOptions();
        }
    }

    public static Task SetPlayOptions(this ZenkLobbyService service, PlayOptions options) =>
        Set(service, (LobbyKeys.Options, Json.Write(options)));

    public static Task SetPlayOptionsAndRegion(this ZenkLobbyService service, PlayOptions options, PhotonServer server) =>
        Set(service, (LobbyKeys.Options, Json.Write(options)), (LobbyKeys.SearchingRegion, server.Location));

    public static Task SetSearchingRegion(this ZenkLobbyService service, PhotonServer server)
    {
        ArgumentNullException.ThrowIfNull(server);
        return Set(service, (LobbyKeys.SearchingRegion, server.Location));
    }

    /// <summary>Null until the owner has chosen a region. One that this client does not know has a name, but no address.</summary>
    public static PhotonServer? GetSearchingRegion(this ZenkLobby lobby) =>
        !lobby.Data.TryGetValue(LobbyKeys.SearchingRegion, out var location)
            ? null
            : Regions.TryGetRegion(location) ?? new PhotonServer(location, TextUtils.CleanText(location), dns: "", ip: "");

    /// <summary>Sends the local player's data to the other members.</summary>
    public static Task SetMemberData(this ZenkLobbyService service, int badgeId, bool isBanned, bool isAvailable, int mmr)
    {
        var id = ZenkPlayerService.Instance!.Player!.Id;
        return Set(
            service,
            (LobbyKeys.BadgeId + id, badgeId.ToString(CultureInfo.InvariantCulture)),
            (LobbyKeys.IsRankedBanned + id, isBanned.ToString()),
            (LobbyKeys.RankedAvailability + id, isAvailable.ToString()),
            (LobbyKeys.Mmr + id, mmr.ToString(CultureInfo.InvariantCulture))
        );
    }

    public static int GetMemberBadgeId(this ZenkLobby lobby, string playerId) => GetNumber(lobby, LobbyKeys.BadgeId + playerId);

    public static bool IsRankedBanned(this ZenkLobby lobby, string playerId) => IsTrue(lobby, LobbyKeys.IsRankedBanned + playerId);

    public static bool IsRankedAvailable(this ZenkLobby lobby, string playerId) => IsTrue(lobby, LobbyKeys.RankedAvailability + playerId);

    public static int GetPlayerMmr(this ZenkLobby lobby, string playerId) => GetNumber(lobby, LobbyKeys.Mmr + playerId);

    public static bool IsPlayOptionsChanged(this LobbyDataChangedEventArgs e) => e.LobbyData.ContainsKey(LobbyKeys.Options);

    public static bool IsSearchingRegionChanged(this LobbyDataChangedEventArgs e) => e.LobbyData.ContainsKey(LobbyKeys.SearchingRegion);

    public static bool IsSomeMemberBadgeIdChanged(this LobbyDataChangedEventArgs e) =>
        e.LobbyData.Keys.Any(key => key.StartsWith(LobbyKeys.BadgeId, StringComparison.Ordinal));

    public static ZenkLobbyInvite? GetLobbyInvite(this ZenkLobbyService service, string friendId) =>
        service.LobbyInvitesIncoming.Find(invite => invite.Friend.Id == friendId);

    private static Task Set(ZenkLobbyService service, params (string Key, string Value)[] entries) =>
        service.SetLobbyData(new OrderedDictionary<string, string>(entries.Select(entry => KeyValuePair.Create(entry.Key, entry.Value))));

    private static int GetNumber(ZenkLobby lobby, string key) =>
        int.TryParse(lobby.Data.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static bool IsTrue(ZenkLobby lobby, string key) => bool.TryParse(lobby.Data.GetValueOrDefault(key), out var value) && value;
}
