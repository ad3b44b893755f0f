using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

public static class PlayerNameFormatter
{
    private const string ClanTagColor = "#ADADAD";

    /// <summary>His name, after his clan's tag if he has one. Names are strangers' words, so nothing in them is read as a style.</summary>
    public static string GetDisplayName(PhotonPlayer player)
    {
        var (name, tag) = (TextUtils.CleanText(player.NickName), player.GetClanTag());
        return string.IsNullOrEmpty(tag) ? name : $"<color={ClanTagColor}>[{TextUtils.CleanText(tag)}]</color> {name}";
    }
}
