using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A view of the <see cref="GameHud"/>. While it is hidden, it is transparent, its object stays active and its animation pauses.
/// </summary>
public class GameHudView : View
{
    private CanvasGroup _canvasGroup = null!;
    private bool _isShown;
    private bool _isInitialized;

    public override bool IsVisible => _isShown;

    /// <summary>The animator, or null if the view has none.</summary>
    protected Animator? Animator { get; private set; }

    /// <summary>Called once by the <see cref="GameHud"/>.</summary>
    public void Init()
    {
        if (_isInitialized)
            throw new InvalidOperationException($"{Name} already initialized");
        _canvasGroup = SceneObject.GetOrAdd<CanvasGroup>();
        Animator = GetComponent<Animator>();
        SceneObject.SetActive(true);
        _canvasGroup.Alpha = 0;
        (_isShown, _isInitialized) = (false, true);
        OnInit();
    }

    protected virtual void OnInit() => SetAnimatorEnabled(false);

    public override void Show() => SetShown(true);

    public override void Hide() => SetShown(false);

    private void SetShown(bool isShown)
    {
        if (!_isInitialized)
            throw new InvalidOperationException($"{Name} is not initialized");
        if (_isShown == isShown)
            return;
        SetAnimatorEnabled(isShown);
        _isShown = isShown;
        _canvasGroup.Alpha = isShown ? 1 : 0;
        OnVisibilityChanged(isShown);
    }

    public void SetAnimatorEnabled(bool isEnabled)
    {
        if (Animator != null)
            Animator.Enabled = isEnabled;
    }
}
