/*
 * Draws one tab of the side bar in its states: selected or not, and with or without a number of
 * notifications. The tab bar code calls the overrides; selection is kept in a field because the
 * icon's colour is worked out separately from the text's.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>A tab of the side bar.</summary>
public sealed class SidebarButton : TabButton
{
    [Field]
    private Image _iconImage = null!;

    [Field]
    private Color _iconColor;

    [Field]
    private Color _selectedIconColor;

    /// <summary>While the player is in this tab's party.</summary>
    [Field]
    private Color _inLobbyColor;

    [Field]
    private Label _text = null!;

    [Field]
    private Color _textColor;

    [Field]
    private Color _selectedTextColor;

    [Field]
    private Label? _notificationText;

    [Field]
    private SceneObject[] _selectedOnly = [];

    private bool _isSelected;
    private bool _isInLobby;

    public override Button ButtonControl => this.GetRequireComponent<Button>();

    public override void SetSelected(bool selected)
    {
        _isSelected = selected;
        _text.Color = selected ? _selectedTextColor : _textColor;
        foreach (var part in _selectedOnly)
            part.SetActive(selected);
        // Must come after the field is set, because the icon's colour is chosen from it and not
        // from the parameter.
        ShowIconColor();
    }

    private void ShowIconColor() =>
        _iconImage.Color =
            _isInLobby ? _inLobbyColor
            : _isSelected ? _selectedIconColor
            : _iconColor;

    public override void SetNotificationCount(int count)
    {
        // The counter is optional: a button without one ignores the number.
        if (_notificationText == null)
            return;
        // Zero hides the label, so 0 is never seen as a number.
        _notificationText.SceneObject.SetActive(count > 0);
        _notificationText.Text = FormatCount(count);
    }
}
