namespace Korvanth.Vashmere.Settings;

/// <summary>A page of settings that covers the whole screen.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class SettingsPopupController<T> : SettingsTabController<T>
    where T : SettingsPopupController<T>
{
    private CanvasGroup? _outerCanvasGroup;

    protected override void SetupCanvasGroup()
    {
        base.SetupCanvasGroup();
        CanvasGroup!.IgnoreParents = true;
        // A screen that ignores its parents, such as the pause screen of a match, counts as the outermost one.
        var above = GetComponentsInParents<CanvasGroup>(inactive: true).Where(group => group != CanvasGroup).ToArray();
        _outerCanvasGroup = above.FirstOrDefault(group => group.IgnoreParents) ?? above.LastOrDefault();
    }

    public override void Open()
    {
        base.Open();
        if (_outerCanvasGroup == null)
            return;
        Transform.SetParent(_outerCanvasGroup.Transform, keepWorld: false);
        Transform.SetLast();
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (_outerCanvasGroup != null)
            _outerCanvasGroup.Alpha = visible ? 0 : 1;
    }

    protected override void PlayVisibilityAnimation(bool visible, bool initial)
    {
        if (initial)
            return;
        RestartAnimator();
        Animator!.SetTrigger(visible ? OpenTrigger : CloseTrigger);
    }

    /// <summary>Closes the page. If there are unapplied changes, the player is asked first.</summary>
    public void CloseIfAllowed() =>
        CanClose(canClose =>
        {
            if (canClose)
                Close();
        });
}
