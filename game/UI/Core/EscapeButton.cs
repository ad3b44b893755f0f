namespace Korvanth.Vashmere.UI;

/// <summary>
/// Marks a button that goes back within a screen. While it is visible, the Escape key clicks it instead of closing the screen.
/// </summary>
public sealed class EscapeButton : Component
{
    private static readonly PerApp<List<EscapeButton>> _shown = new(() => []);

    public static bool IsAnyShown => _shown.Value.Count > 0;

    protected override void OnEnabled() => _shown.Value.Add(this);

    protected override void OnDisabled() => _shown.Value.Remove(this);

    protected override void OnFrame()
    {
        if (_shown.Value[^1] != this || Dialogs.AreOpen || PopupMenu.IsAnyOpen || !Input.KeyUp(Key.Escape))
            return;
        Input.Use(Key.Escape);
        this.GetRequireComponent<Button>().Click();
    }
}
