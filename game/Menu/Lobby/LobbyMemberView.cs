/*
 * Adds to the shared player place what a playing member needs: the leader's glow, a status note, a
 * waiting mark and a button that revokes an invitation. The public Bind lets the base class show
 * the player and then sets these from isOwner and isJoined. Clearing a place reaches ShowPlayer,
 * which also turns off the glow.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The place of a member who plays in the party's matches.</summary>
public sealed class LobbyMemberView : LobbyPlayerView
{
    [Field]
    private Graphic _lobbyLeaderGlowImage = null!;

    [Field]
    private Color _defaultAvatarColor = Color.White;

    [Field]
    private Color _defaultNameColor = Color.White;

    [Field]
    private Label _noteText = null!;

    /// <summary>Visible until the invited player joins.</summary>
    [Field]
    private SceneObject _waiting = null!;

    /// <summary>Withdraws the invitation. Visible only to the party's owner and to the player who has sent it.</summary>
    [Field]
    private Button _revokeButton = null!;

    protected override (Color Avatar, Color Name) JoinedColors => (_defaultAvatarColor, _defaultNameColor);

    protected override void OnCreated() => _revokeButton.Clicked += Revoke;

    public void Bind(ZenkFriend member, int badgeId, bool isOwner, bool isJoined)
    {
        // With three arguments this calls the base class's Bind, which stores Member. Revoke later
        // takes the player's id from there.
        Bind(member, badgeId, isJoined);
        _lobbyLeaderGlowImage.SceneObject.SetActive(isOwner);
        // The owner is tested first, so an owner who has joined gets "Lobby/Leader" and not
        // "Lobby/Joined".
        _noteText.Term =
            isOwner ? "Lobby/Leader"
            : isJoined ? "Lobby/Joined"
            : "Lobby/Invited";
        _waiting.SetActive(!isJoined);
        var service = ZenkLobbyService.Instance!;
        _revokeButton.SceneObject.SetActive(
            !isJoined && (service.IsLobbyOwner() || service.LobbyInvitesOutcoming.Exists(invite => invite.Friend.Id == member.Id))
        );
    }

    protected override void ShowPlayer(bool isShown)
    {
        base.ShowPlayer(isShown);
        if (!isShown)
            _lobbyLeaderGlowImage.SceneObject.SetActive(false);
    }

    private async void Revoke()
    {
        _revokeButton.Interactable = false;
        await AsyncDialogs.AsyncComplete(ZenkLobbyService.Instance!.RevokeInvitationToLobby(Member!.Id));
        // The view may have been destroyed while the request was running.
        if (this != null)
            _revokeButton.Interactable = true;
    }
}
