/*
 * Reads clan data from the attributes that a player object already carries, so no clan has to be
 * loaded. The getters look up one key each, while GetClanAvatar also writes: it stores the avatar
 * it has created among the same attributes and finds it there on the next call.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Clans;

/// <summary>Reads the clan from a player's attributes. Also works for strangers.</summary>
public static class ZenkClanExtension
{
    /// <summary>
    /// Holds the avatar object itself, next to the avatar's id under ClanKeys.AvatarId.
    /// </summary>
    private const string AvatarKey = "CLAN_AVATAR";

    public static bool IsInClan(this ZenkPlayer player) => player.Attributes.ContainsKey(ClanKeys.Id);

    public static string? GetClanId(this ZenkPlayer player) => player.Attributes.GetString(ClanKeys.Id);

    public static string? GetClanName(this ZenkPlayer player) => player.Attributes.GetString(ClanKeys.Name);

    public static string? GetClanTag(this ZenkPlayer player) => player.Attributes.GetString(ClanKeys.Tag);

    public static string? GetClanAvatarId(this ZenkPlayer player) => player.Attributes.GetString(ClanKeys.AvatarId);

    /// <summary>Always returns the same object, so that a loaded picture is visible everywhere.</summary>
    public static ZenkAvatar? GetClanAvatar(this ZenkPlayer player)
    {
        if (player.Attributes.GetValueOrDefault(AvatarKey)?.AvatarValue is { } known)
            return known;
        // Without an avatar nothing is stored, so a later call tries again with the id the player
        // has then.
        if (ZenkAvatar.Create(player.GetClanAvatarId(), null) is not { } avatar)
            return null;
        player.Attributes[AvatarKey] = new Player.Attribute(avatar);
        return avatar;
    }

    /// <inheritdoc cref="ZenkFriendExtension.SetAttributes"/>
    public static void SetAttributes(ZenkPlayer player, PlayerAttributes attributes) =>
        ZenkFriendExtension.SetAttributes(player, attributes);
}
