namespace Korvanth.Vashmere.UI;

/// <summary>A page that covers the current one until its back button closes it.</summary>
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

    /// <summary>Opens the page through the root tab bar. The bar hides the page below and then calls this method again.</summary>
    public override void Open()
    {
        var bar = TabBar.RootTab!;
        if (ReferenceEquals(bar.TopOverlay, this))
            base.Open();
        else
            bar.Select(this);
    }

    /// <summary>Closes this page and all pages above it, so that it can open again with other content.</summary>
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
