/*
 * Looks up clan details under fixed keys in a player's attribute dictionary. The avatar is the
 * exception: it is built from its id on first request, then stored among the same attributes.
 */
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Clans;

/// <summary>Reads the clan from a player's attributes. Also works for strangers.</summary>
public static class ZenkClanExtension
{
    private const string IdKey = "CLAN_ID";
    private const string NameKey = "CLAN_NAME";
    private const string TagKey = "CLAN_TAG";
    private const string AvatarIdKey = "CLAN_AVATAR_ID";
    private const string AvatarKey = "CLAN_AVATAR";

    /// <summary>
    /// Only the key's presence counts; its value is not examined.
    /// </summary>
    public static bool IsInClan(this ZenkPlayer player) => player.Attributes.ContainsKey(IdKey);

    public static string? GetClanId(this ZenkPlayer player) => player.Attributes.GetString(IdKey);

    public static string? GetClanName(this ZenkPlayer player) => player.Attributes.GetString(NameKey);

    public static string? GetClanTag(this ZenkPlayer player) => player.Attributes.GetString(TagKey);

    public static string? GetClanAvatarId(this ZenkPlayer player) => player.Attributes.GetString(AvatarIdKey);

    /// <summary>Always returns the same object, so that a loaded picture is visible everywhere.</summary>
    public static ZenkAvatar? GetClanAvatar(this ZenkPlayer player)
    {
        // A stored picture is returned without reading the avatar id again.
        if (player.Attributes.GetValueOrDefault(AvatarKey)?.AvatarValue is { } known)
            return known;
        // A null or empty id yields no picture and stores nothing, so a later call tries again.
        if (ZenkAvatar.Create(player.GetClanAvatarId(), null) is not { } avatar)
            return null;
        // Stored with null `Data`; bytes set later on this object reach everyone already holding
        // it.
        player.Attributes[AvatarKey] = new Player.Attribute(avatar);
        return avatar;
    }

    /// <inheritdoc cref="ZenkFriendExtension.SetAttributes"/>
    public static void SetAttributes(ZenkPlayer player, PlayerAttributes attributes) =>
        ZenkFriendExtension.SetAttributes(player, attributes);
}
