using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match;

/// <summary>The local player's identity in a match: name, clan, badge and party.</summary>
public sealed class PlayerAttributes(
    string uid,
    string name,
    byte[]? avatar,
    InventoryId badgeId,
    string? clanTag,
    string? clanName,
    bool isBot
)
{
    private static readonly string[] _nicknames = ["Pelican", "Marlin", "Cormorant", "Urchin"];

    public string Uid { get; } = uid;
    public string Name { get; } = TextUtils.CleanText(name);

    /// <summary>The avatar as an image file.</summary>
    public byte[]? Avatar { get; } = avatar;
    public InventoryId BadgeId { get; } = badgeId;
    public string? ClanTag { get; } = clanTag;
    public string? ClanName { get; } = clanName;
    public bool IsBot { get; } = isBot;

    /// <summary>Whether the player has joined with their party.</summary>
    public bool FromLobby { get; init; }

    /// <summary>Creates the attributes of a player without an account.</summary>
    public static PlayerAttributes CreateRandom(bool isBot)
    {
        var name = $"{(isBot ? "BOT_" : "")}{_nicknames.RandomElement()}{Rand.Range(0, 100)}";
        return new PlayerAttributes("Unknown", name, null, InventoryId.None, "", "", isBot);
    }
}
