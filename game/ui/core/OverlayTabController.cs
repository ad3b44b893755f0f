namespace Korvanth.Vashmere.UI;

/// <summary>A page that is pushed over the current one and closed by its back button.</summary>
public abstract class OverlayTabController<T> : TabController<T>, IOverlayTabController
    where T : OverlayTabController<T>
{
    [Field]
    private CloseButton _backButton = null!;

    public virtual CloseButton? CloseButton => _backButton;

    public override void Initialize()
    {
        SetTabBar(TabBar.RootTab!);
        base.Initialize();
        _backButton.ClickAction = RequestClose;
    }

    public virtual void RequestClose() =>
        CanClose(canClose =>
        {
            if (canClose)
                Close();
        });

    /// <summary>Through the root tab bar, which hides what lies below and calls again.</summary>
    public override void Open()
    {
        var bar = TabBar.RootTab!;
        if (ReferenceEquals(bar.TopOverlay, this))
            base.Open();
        else
            bar.Select(this);
    }

    /// <summary>A page may be reached from itself, by way of others: then all of them give way to what it shows next.</summary>
    protected void CloseForNext()
    {
        while (IsOpened && TabBar!.TopOverlay is { } above)
            above.Close();
    }

    protected override void PlayVisibilityAnimation(bool visible, bool initial)
    {
        if (initial)
            return;
        RestartAnimator();
        Animator!.SetTrigger(visible ? OpenTrigger : CloseTrigger);
    }
}
