using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Friends.Actions;

/// <summary>A button for the first action in its list that is possible for the player. It is hidden if none is.</summary>
public sealed class FriendActionButton : Component
{
    /// <summary>The possible actions, most important first.</summary>
    [Field]
    private FriendActionKind[] _ids = [];

    /// <summary>A shorter text for invitations to a party, for narrow buttons.</summary>
    [Field]
    private string _inviteTerm = "";

    [Field]
    private bool _isConditionTrue;

    [Field]
    private RelationshipStatus _conditionStatus;

    /// <summary>
    /// Visible if the relationship equals <see cref="_conditionStatus"/>, or if it differs, depending on <see cref="_isConditionTrue"/>.
    /// </summary>
    [Field]
    private SceneObject? _conditionObject;

    private Label? _label;
    private ZenkFriend _friend = null!;
    private IFriendAction? _action;

    public IFriendActionListener? Listener { get; set; }

    protected override void OnCreated()
    {
        _label = GetComponentInChildren<Label>(inactive: true);
        this.GetRequireComponent<Button>().Clicked += () => FriendActions.Run(_action!.Kind, _friend, Listener);
    }

    public void SetFriend(ZenkFriend friend)
    {
        _friend = friend;
        SetAction(_ids.Where(IsUseful).Select(FriendActions.GetAction).FirstOrDefault(action => action?.IsAvailable(friend) == true));
        if (_conditionObject != null)
            _conditionObject.SetActive(friend.Relationship == _conditionStatus == _isConditionTrue);
    }

    /// <summary>Players who are away or already invited can still be invited in their context menu.</summary>
    private bool IsUseful(FriendActionKind kind) =>
        kind != FriendActionKind.InviteFriendToLobby
        || _friend.OnlineStatus == OnlineStatus.StateOnline && ZenkLobbyService.Instance?.PresentLobby?.IsMemberInvited(_friend) != true;

    private void SetAction(IFriendAction? action)
    {
        _action = action;
        SceneObject.SetActive(action != null);
        if (action != null && _label != null)
            _label.Text = action.Kind switch
            {
                FriendActionKind.InviteFriendToLobby when _inviteTerm != "" => Texts.Get(_inviteTerm),
                FriendActionKind.AddFriend when _friend.Relationship == RelationshipStatus.RequestInitiator => Texts.Get("Friends/Accept"),
                _ => action.LocalizedText,
            };
    }
}
