/*
 * Shows one party invitation at a time and passes the player's answer to the lobby service. Show
 * stores the invite with its callback, and a click on accept or reject runs Answer. An answer, the
 * close button and a withdrawn invite all end in Hide, which forgets the invite and then runs the
 * callback.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>
/// Asks the player whether they accept an invitation to a party. When it closes it runs a callback, which can show the next one.
/// </summary>
public sealed class LobbyInviteDialog : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Button _applyButton = null!;

    [Field]
    private Button _rejectButton = null!;

    [Field]
    private CloseButton _closeButton = null!;

    private ZenkLobbyInvite? _invite;
    private Action? _onDone;
    /// <summary>
    /// Set by OnCreated. Show reads it before base.Show, so a dialog that has not been created yet
    /// is first placed under the scene's canvas.
    /// </summary>
    private bool _awake;

    protected override void OnCreated()
    {
        _applyButton.Clicked += () => Answer(LobbyActions.JoinLobby);
        _rejectButton.Clicked += () => Answer(LobbyActions.RefuseInvitation);
        _closeButton.ClickAction = Hide;
        _awake = true;
    }

    protected override void OnEnabled() => ZenkLobbyService.Instance?.IncomingInvitesChangedEvent.AddListener(HideIfWithdrawn);

    protected override void OnDisabled() => ZenkLobbyService.Instance?.IncomingInvitesChangedEvent.RemoveListener(HideIfWithdrawn);

    private void HideIfWithdrawn()
    {
        // Once the player has answered, the dialog waits for the result.
        if (
            _applyButton.Interactable
            && _invite is { } invite
            && !ZenkLobbyService.Instance!.LobbyInvitesIncoming.Exists(open => open.LobbyId == invite.LobbyId)
        )
            Hide();
    }

    public void Show(ZenkLobbyInvite lobbyInvite, Action callback)
    {
        ArgumentNullException.ThrowIfNull(lobbyInvite);
        ArgumentNullException.ThrowIfNull(callback);
        (_invite, _onDone) = (lobbyInvite, callback);
        if (!_awake)
            Transform.SetParent(CanvasLookup.FindSceneCanvas().Transform, false);
        base.Show();
        SetInteractable(true);
        _avatarImage.SetAvatar(lobbyInvite.Friend.Avatar);
        _nameText.Text = lobbyInvite.Friend.Name;
    }

    public override void Show() => throw new NotSupportedException("An invitation is needed");

    public override void Hide()
    {
        base.Hide();
        // The fields are cleared before the callback runs, because the callback may call Show for
        // the next invitation. Clearing them afterwards would erase that new invite and its
        // callback.
        var onDone = _onDone;
        (_invite, _onDone) = (null, null);
        onDone?.Invoke();
    }

    private async void Answer(Func<string, Task> answer)
    {
        var answered = _invite!;
        // A second click would answer the next invitation.
        SetInteractable(false);
        await answer(answered.LobbyId);
        // During the wait the dialog may have been destroyed, or closed and shown again for
        // another invite. Hide would then close the wrong invitation.
        if (this != null && _invite == answered)
            Hide();
    }

    private void SetInteractable(bool value) => _applyButton.Interactable = _rejectButton.Interactable = value;
}
