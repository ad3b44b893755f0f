using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerNameFormatter
{
    private const string ClanTagColor = "#ADADAD";

    /// <summary>Shows the player's clan tag and name in a label.</summary>
    /// <param name="isDead">The tag has no colour of its own, because it would be brighter than the name.</param>
    /// <param name="separator">Between the tag and the name. A line break leaves more room for both.</param>
    public static void ShowName(this Label label, PhotonPlayer player, string prefix = "", bool isDead = false, string separator = " ")
    {
        label.Markup = true;
        label.Text = prefix + Format(player, isTagColored: !isDead, separator);
    }

    /// <summary>
    /// Returns the player's clan tag and name. Markup in names is not applied, because players choose their names freely.
    /// </summary>
    public static string GetDisplayName(PhotonPlayer player) => Format(player, isTagColored: true);

    private static string Format(PhotonPlayer player, bool isTagColored, string separator = " ")
    {
        var name = TextUtils.CleanText(player.NickName);
        if (player.GetClanTag() is not { Length: > 0 } clan)
            return name;
        var tag = $"[{TextUtils.CleanText(clan)}]";
        return isTagColored ? $"<color={ClanTagColor}>{tag}</color>{separator}{name}" : $"{tag}{separator}{name}";
    }
}
