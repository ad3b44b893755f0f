using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.UI;

/// <summary>Shows a player's clan tag and name.</summary>
public sealed class PlayerNameText : Component
{
    [Field]
    private Label? _clanTagText;

    [Field]
    private Label _nameText = null!;

    /// <param name="showYou">Shows "You" instead of the local player's name.</param>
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

    /// <summary>Uses the clan service for members of the local player's clan, because their player record may be outdated.</summary>
    private static string? TagOf(ZenkPlayer player) =>
        ZenkClanService.Instance is { } clans && clans.IsInMyClan(player.Id) ? clans.GetClan().Tag : player.GetClanTag();
}
