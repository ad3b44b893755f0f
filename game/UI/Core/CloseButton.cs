namespace Korvanth.Vashmere.UI;

/// <summary>Closes its screen when it is clicked, or when Escape is pressed while the screen is visible.</summary>
public sealed class CloseButton : View, IPointerClick
{
    private readonly HashSet<object> _blockers = [];
    private IController? _controller;

    /// <summary>Closes the screen. The screen sets it.</summary>
    public Action? ClickAction { get; set; }

    protected override void OnStarted() => _controller = GetComponentInParents<IController>(inactive: true);

    /// <summary>Disables the button while something else, such as a popup, covers the screen.</summary>
    public void AddBlocker(object blocker) => _blockers.Add(blocker);

    public void RemoveBlocker(object blocker) => _blockers.Remove(blocker);

    public void OnPointerClick(PointerEvent e)
    {
        if (_blockers.Count > 0)
            return;
        ClickAction?.Invoke();
        SoundManager.Instance.PlayClose();
    }

    /// <summary>Another page covers this one, so Escape must not close it.</summary>
    private bool IsCovered()
    {
        foreach (var group in GetComponentsInParents<CanvasGroup>())
            if (!group.BlocksPointer)
                return true;
            else if (group.IgnoreParents)
                return false;
        return false;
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
            || IsCovered()
        )
            return;
        // Only one screen may close for each press.
        Input.Use(Key.Escape);
        ClickAction?.Invoke();
    }
}
