/*
 * Draws a tab button from state that arrives in three ways: selection and notification count
 * through method calls, a running search through an event of the play button, and the party by
 * polling in OnFrame. SetTabController decides whether the last two apply, since they need an
 * IPlayTab. ShowIconColor and ShowNotifications both depend on _isInLobby, so they have to run
 * again after it changes.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>A tab button of the side bar. For an <see cref="IPlayTab"/> it also shows a running search and the size of the party.</summary>
public sealed class SidebarButton : TabButton
{
    [Field]
    private Image _iconImage = null!;

    [Field]
    private Color _iconColor;

    [Field]
    private Color _selectedIconColor;

    /// <summary>Used while the player is in this tab's party.</summary>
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

    /// <summary>Visible while this tab searches for a match.</summary>
    [Field]
    private SceneObject _inPlayIndicator = null!;

    [Field]
    private Label _lobbyMembersCountText = null!;

    private IPlayTab? _playTab;
    private bool _isSelected;
    private bool _isInLobby;
    private bool _hasNotifications;
    private int _shownMembers;
    private int _shownMost;

    public override Button ButtonControl => this.GetRequireComponent<Button>();

    public override void SetSelected(bool selected)
    {
        _isSelected = selected;
        _text.Color = selected ? _selectedTextColor : _textColor;
        foreach (var part in _selectedOnly)
            part.SetActive(selected);
        ShowIconColor();
    }

    /// <summary>
    /// The party colour wins over the selected colour. A selected tab in a party is then still
    /// marked by its text colour and the _selectedOnly parts.
    /// </summary>
    private void ShowIconColor() =>
        _iconImage.Color =
            _isInLobby ? _inLobbyColor
            : _isSelected ? _selectedIconColor
            : _iconColor;

    public override void SetNotificationCount(int count)
    {
        if (_notificationText == null)
            return;
        _notificationText.Text = FormatCount(count);
        // Kept in a field so that the badge can return when the party ends, without a new count.
        _hasNotifications = count > 0;
        ShowNotifications();
    }

    /// <summary>In a party, its size is shown instead.</summary>
    private void ShowNotifications()
    {
        if (_notificationText != null)
            _notificationText.SceneObject.SetActive(_hasNotifications && !_isInLobby);
    }

    public override void SetTabController(ITabController controller)
    {
        base.SetTabController(controller);
        _playTab = controller as IPlayTab;
        // The indicator's active flag also serves as the search state that OnFrame reads.
        if (_playTab != null)
            _playTab.PlayButton.SearchingChanged += _inPlayIndicator.SetActive;
    }

    protected override void OnFrame()
    {
        if (_playTab == null)
            return;
        // A running search counts as having no party here, so the party colour and member count
        // give way to the search indicator.
        var lobby = _inPlayIndicator.ActiveSelf ? null : _playTab.Lobby;
        if (_isInLobby != (lobby != null))
        {
            _isInLobby = lobby != null;
            ShowIconColor();
            _lobbyMembersCountText.SceneObject.SetActive(_isInLobby);
            ShowNotifications();
        }
        // The text is rebuilt only when a number changes; 2 members of at most 5 give "2|5". The
        // label keeps its text while hidden, so a later party with the same numbers needs no
        // update.
        if (lobby == null || _shownMembers == lobby.LobbyMembers.Length && _shownMost == lobby.MaxMembers)
            return;
        (_shownMembers, _shownMost) = (lobby.LobbyMembers.Length, lobby.MaxMembers);
        _lobbyMembersCountText.Text = $"{_shownMembers}|{_shownMost}";
    }
}
