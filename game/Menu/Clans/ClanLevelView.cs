using System.Globalization;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>Shows a clan's level and the progress to the next one. For the player's own clan, it also shows their part of the experience.</summary>
public sealed class ClanLevelView : View
{
    [Field]
    private Label _levelText = null!;

    /// <summary>Its text in the content is a format: {0} is the experience in this level, {1} the experience for the next one.</summary>
    [Field]
    private Label? _xpText;

    [Field]
    private Label? _totalXpText;

    /// <summary>Contains the player's own experience and its caption.</summary>
    [Field]
    private SceneObject? _localXp;

    [Field]
    private Label? _localXpText;

    [Field]
    private CanvasRect? _progressImage;

    private string? _xpFormat;

    public void SetStats(ZenkClanStats stats)
    {
        var (xp, needed) = (ClanStatKeys.GetLevelProgressXp(stats), ClanProfileManager.Instance.XpPerLevel);
        _levelText.Text = Number(ClanStatKeys.GetLevel(stats));
        if (_xpText != null)
            _xpText.Text = TextUtils.Format(_xpFormat ??= _xpText.Text, xp, needed);
        if (_totalXpText != null)
            _totalXpText.Text = Number(ClanStatKeys.GetXp(stats));
        if (_progressImage != null)
            _progressImage.AnchorMax = _progressImage.AnchorMax with { X = xp / (float)needed };
        if (_localXpText == null)
            return;
        var own = LocalClanStats.FindLocalMemberStats(stats);
        _localXp.IfAlive()?.SetActive(own != null);
        if (own != null)
            _localXpText.Text = Number(ClanStatKeys.GetMemberXp(own));
    }

    private static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}
