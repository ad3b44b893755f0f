using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.UI;

/// <summary>A player's name behind the tag of his clan.</summary>
public sealed class PlayerNameText : Component
{
    [Field]
    private Label? _clanTagText;

    [Field]
    private Label _nameText = null!;

    /// <param name="showYou">Call the local player "you".</param>
    public void SetPlayer(ZenkPlayer player, bool showYou)
    {
        ArgumentNullException.ThrowIfNull(player);
        var isYou = showYou && player.IsLocal();
        _nameText.Text = isYou ? Texts.Get("Common/You") : player.Name;
        if (_clanTagText == null)
            return;
        var tag = isYou ? null : TagOf(player);
        _clanTagText.Text = string.IsNullOrEmpty(tag) ? "" : $"[{tag}] ";
        _clanTagText.Enabled = _clanTagText.Text != "";
    }

    /// <summary>The own clan's tag is known better than what a record says of it.</summary>
    private static string? TagOf(ZenkPlayer player) =>
        ZenkClanService.Instance is { } clans && clans.IsInMyClan(player.Id) ? clans.GetClan().Tag : player.GetClanTag();
}
