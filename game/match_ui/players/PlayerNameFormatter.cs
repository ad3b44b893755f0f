using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerNameFormatter
{
    private const string ClanTagColor = "#ADADAD";

    /// <summary>Shows the player's clan tag and name in a label.</summary>
    public static void ShowName(this Label label, PhotonPlayer player, string prefix = "")
    {
        label.Markup = true;
        label.Text = prefix + GetDisplayName(player);
    }

    /// <summary>
    /// Returns the player's clan tag and name. Markup in names is not applied, because players choose their names freely.
    /// </summary>
    public static string GetDisplayName(PhotonPlayer player)
    {
        var (name, tag) = (TextUtils.CleanText(player.NickName), player.GetClanTag());
        return string.IsNullOrEmpty(tag) ? name : $"<color={ClanTagColor}>[{TextUtils.CleanText(tag)}]</color> {name}";
    }
}
