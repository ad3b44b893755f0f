using System.Globalization;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>
/// Shows the player's level and a bar that fills with the match's experience. The caller adds the experience to the account.
/// </summary>
public sealed class LevelUpView : View
{
    [Field]
    private Image _iconImage = null!;

    [Field]
    private Label _levelIdText = null!;

    [Field]
    private Label _levelNameText = null!;

    /// <summary>The experience before the match.</summary>
    [Field]
    private CanvasRect _currentXpProgress = null!;

    [Field]
    private CanvasRect _earnedXpProgress = null!;

    [Field]
    private Label _xpText = null!;

    [Field]
    private Label _earnedXpDescriptionText = null!;

    /// <summary>How long the bar takes for a whole level, in seconds.</summary>
    [Field]
    private float _animationSpeed = 3;

    /// <summary>The delay before the animation, in seconds.</summary>
    [Field]
    private float _awakeDuration = 0.5f;

    /// <summary>Visible when the player has reached a new level.</summary>
    [Field]
    private SceneObject _onLevelUp = null!;

    [Field]
    private Animator _animator = null!;

    private float _fullWidth;

    protected override void OnCreated() => _fullWidth = ((CanvasRect)_currentXpProgress.Parent!).Rect.Width;

    /// <param name="earned">The experience from the match.</param>
    public void Show(int earned)
    {
        Show();
        _onLevelUp.SetActive(false);
        var profile = ProfileManager.Instance;
        var (level, held) = (profile.GetLevel(), profile.GetLevelXp());
        ShowLevel(level);
        ShowXp(held, 0, profile.GetLevelUpXp(level));
        _earnedXpDescriptionText.Text = TextUtils.Format(
            Texts.Get("LevelUp/EarnedXp"),
            earned.ToString("N0", CultureInfo.InvariantCulture)
        );
        StopAllRoutines();
        StartRoutine(AnimateXp(earned, level, held));
    }

    private IEnumerator AnimateXp(int earned, int level, int held)
    {
        var profile = ProfileManager.Instance;
        var needed = profile.GetLevelUpXp(level);
        var speed = needed / _animationSpeed;
        yield return new WaitSeconds(_awakeDuration);
        for (float progress = 0; progress < earned; )
        {
            progress = Math.Min(progress + speed * Time.Delta, earned);
            if (held + progress >= needed)
            {
                // The rest of the experience counts for the next level.
                earned -= needed - held;
                progress = held = 0;
                level = Math.Min(level + 1, profile.MaxLevel);
                needed = profile.GetLevelUpXp(level);
                ShowLevelUp(level);
            }
            ShowXp(held, progress, needed);
            yield return null;
        }
    }

    private void ShowXp(int held, float earned, int needed)
    {
        _currentXpProgress.SetWidth(_fullWidth * Math.Min(1, (float)held / needed));
        _earnedXpProgress.SetWidth(_fullWidth * Math.Min(1, earned / needed));
        _xpText.Text = string.Create(CultureInfo.InvariantCulture, $"{held + (int)earned:N0} / {needed:N0}");
    }

    private void ShowLevel(int level)
    {
        var definition = ProfileManager.Instance.GetLevelDefinition(level);
        _iconImage.Sprite = definition.Icon;
        _levelIdText.Text = ProfileManager.GetLevelName(level);
        _levelNameText.Text = definition.Name;
    }

    private void ShowLevelUp(int level)
    {
        ShowLevel(level);
        _onLevelUp.SetActive(true);
        _animator.SetTrigger("Show");
        SoundManager.Instance.PlayLevelUp();
    }
}
