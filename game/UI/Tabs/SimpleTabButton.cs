/*
 * Shows a tab's state by recolouring and toggling the button's parts. TabBar drives the selection,
 * while the TabButton base class passes in the notification count when the tab is bound and
 * whenever it changes. The image and both labels are optional, and null ones are skipped.
 */
namespace Korvanth.Vashmere.UI;

public sealed class SimpleTabButton : TabButton
{
    [Field]
    private Panel? _image;

    [Field]
    private Color _selectedImageColor = Color.White;

    /// <summary>
    /// Transparent by default, so the image disappears while unselected unless another colour is
    /// set.
    /// </summary>
    [Field]
    private Color _unselectedImageColor = Color.Clear;

    [Field]
    private Label? _text;

    [Field]
    private Color _selectedColor = Color.White;

    [Field]
    private Color _unselectedColor = Color.White;

    [Field]
    private Label? _notificationCountText;

    /// <summary>Visible only while the tab is selected, for example a line below it.</summary>
    [Field]
    private SceneObject[] _selectedOnly = [];

    public override Button ButtonControl => this.GetRequireComponent<Button>();

    public override void SetSelected(bool selected)
    {
        if (_image != null)
            _image.Color = selected ? _selectedImageColor : _unselectedImageColor;
        if (_text != null)
            _text.Color = selected ? _selectedColor : _unselectedColor;
        foreach (var part in _selectedOnly)
            part.SetActive(selected);
    }

    public override void SetNotificationCount(int count)
    {
        if (_notificationCountText == null)
            return;
        // A count of 0 or less hides the label, while 3 shows it with "3".
        _notificationCountText.SceneObject.SetActive(count > 0);
        _notificationCountText.Text = FormatCount(count);
    }
}
