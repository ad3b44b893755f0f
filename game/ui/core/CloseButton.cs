namespace Korvanth.Vashmere.UI;

/// <summary>Closes its screen: by a click, or by the back key while the screen is the one that is seen.</summary>
public sealed class CloseButton : View, IPointerClick
{
    private readonly HashSet<object> _blockers = [];
    private IController? _controller;

    /// <summary>What closing means for the owner.</summary>
    public Action? ClickAction { get; set; }

    protected override void OnStarted() => _controller = GetComponentInParents<IController>(inactive: true);

    /// <summary>Something lies over the screen and owns the back key.</summary>
    public void AddBlocker(object blocker) => _blockers.Add(blocker);

    public void RemoveBlocker(object blocker) => _blockers.Remove(blocker);

    public void OnPointerClick(PointerEvent e)
    {
        if (_blockers.Count > 0)
            return;
        ClickAction?.Invoke();
        SoundManager.Instance.PlayClose();
    }

    protected override void OnFrame()
    {
        if (
            Dialogs.AreOpen
            || PopupMenu.IsAnyOpen
            || EscapeButton.IsAnyShown
            || !Input.KeyUp(Key.Escape)
            || _blockers.Count > 0
            || _controller is not { IsVisible: true }
        )
            return;
        // One key, one step back.
        Input.Use(Key.Escape);
        ClickAction?.Invoke();
    }
}
