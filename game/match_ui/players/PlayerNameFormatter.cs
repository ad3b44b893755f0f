using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerNameFormatter
{
    private const string ClanTagColor = "#ADADAD";

    /// <summary>Shows the player's name after their clan's tag. The label does not apply any formatting in it.</summary>
    public static void ShowName(this Label label, PhotonPlayer player, string prefix = "")
    {
        label.Markup = true;
        label.Text = prefix + GetDisplayName(player);
    }

    /// <summary>The player's name after their clan's tag. Formatting in names is not applied, since anybody can choose a name.</summary>
    public static string GetDisplayName(PhotonPlayer player)
    {
        var (name, tag) = (TextUtils.CleanText(player.NickName), player.GetClanTag());
        return string.IsNullOrEmpty(tag) ? name : $"<color={ClanTagColor}>[{TextUtils.CleanText(tag)}]</color> {name}";
    }
}
