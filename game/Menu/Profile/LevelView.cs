using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>
/// Shows a player's level and the progress to the next one. At the highest level, the player can exchange all levels for a medal.
/// </summary>
public sealed class LevelView : View
{
    [Field]
    private Image _iconImage = null!;

    [Field]
    private Label _levelIdText = null!;

    [Field]
    private Label _levelNameText = null!;

    /// <summary>Its text in the content is a format: {0} is the experience in this level, {1} the experience for the next one.</summary>
    [Field]
    private Label _xpText = null!;

    [Field]
    private CanvasRect _progressImage = null!;

    [Field]
    private SceneObject _progressLayout = null!;

    [Field]
    private Button? _getVeteranMedalButton;

    private string? _xpFormat;

    public Action? GetVeteranMedalClicked { get; set; }

    protected override void OnCreated()
    {
        if (_getVeteranMedalButton == null)
            return;
        _getVeteranMedalButton.SceneObject.SetActive(false);
        _getVeteranMedalButton.Clicked += () =>
        {
            _getVeteranMedalButton.Interactable = false;
            GetVeteranMedalClicked?.Invoke();
        };
    }

    public void SetPlayer(ZenkPlayer player, ZenkPlayerStats stats)
    {
        _xpFormat ??= _xpText.Text;
        var profile = ProfileManager.Instance;
        var (level, xp) = (stats.GetLevelId(), stats.GetLevelXp());
        var (definition, needed) = (profile.GetLevelDefinition(level), profile.GetLevelUpXp(level));
        _iconImage.Sprite = definition.Icon;
        _levelNameText.Text = definition.Name;
        _levelIdText.Text = ProfileManager.GetLevelName(level);
        _xpText.Text = TextUtils.Format(_xpFormat, xp, needed);
        _progressImage.AnchorMax = _progressImage.AnchorMax with { X = xp / (float)needed };
        if (!player.IsLocal())
            return;
        var canUpgrade = profile.CanUpgradeMedal && _getVeteranMedalButton != null;
        _getVeteranMedalButton.IfAlive()?.SceneObject.SetActive(canUpgrade);
        _levelIdText.SceneObject.SetActive(!canUpgrade);
        _xpText.SceneObject.SetActive(!canUpgrade);
        _progressLayout.SetActive(!profile.IsMaxLevel);
    }
}
