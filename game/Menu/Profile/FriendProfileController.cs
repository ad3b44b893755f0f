/*
 * Shows another player's clan, statistics and profile in an overlay tab, and keeps the friend
 * button in step with the relationship. Data enters through ShowPlayerInfo, which the
 * PlayerInfoLoaded event of ProfileManager also triggers; it stores the info in _info and opens
 * the tab. OnOpen then fills the views from that field without a null check, so _info must be set
 * before the tab opens. Initialize and Deinitialize add and remove the same two event handlers.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>The profile of another player. Call <see cref="ProfileManager.ShowPlayerProfileAsync"/> to open it from anywhere.</summary>
public sealed class FriendProfileController : OverlayTabController<FriendProfileController>, IFriendActionListener
{
    [Field]
    private StatsMainController _statsMainController = null!;

    [Field]
    private PlayerProfileView _profileView = null!;

    [Field]
    private ClanInfoView _clanInfoView = null!;

    [Field]
    private FriendActionButton _addFriendButton = null!;

    [Field]
    private Button _openPopupButton = null!;

    [Field]
    private FriendActionPopupMenu _friendPopup = null!;

    private FriendProfileInfo? _info;

    public override void Initialize()
    {
        base.Initialize();
        _statsMainController.Initialize();
        _addFriendButton.Listener = _friendPopup.Listener = this;
        // The lambda reads _info at the click, so the popup gets the player who is shown then.
        _openPopupButton.Clicked += () => _friendPopup.Show(_info!.Friend, _openPopupButton.CanvasRect.Position.AsVector2());
        ProfileManager.Instance.PlayerInfoLoaded += ShowPlayerInfo;
        ZenkFriendsService.Instance?.RelationshipChangedEvent.AddListener(OnRelationshipChanged);
    }

    public override void Deinitialize()
    {
        // Instance is touched only while the manager still exists, because this can run when it is
        // already gone.
        if (ProfileManager.HasInstance)
            ProfileManager.Instance.PlayerInfoLoaded -= ShowPlayerInfo;
        ZenkFriendsService.Instance?.RelationshipChangedEvent.RemoveListener(OnRelationshipChanged);
        base.Deinitialize();
    }

    public void ShowPlayerInfo(FriendProfileInfo info)
    {
        CloseForNext();
        _info = info;
        _addFriendButton.SetFriend(info.Friend);
        Open();
    }

    protected override void OnOpen()
    {
        _clanInfoView.Init(_info!.Friend);
        // PlayerProfile throws ArgumentNullException if the friend or the statistics are null, so
        // both must be loaded by now.
        _statsMainController.SetProfile(new PlayerProfile(_info.Friend, _info.Stats));
        _statsMainController.Open();
        _profileView.SetPlayer(_info.Friend, _info.Stats, _info.Items);
    }

    protected override void OnClose() => _statsMainController.Close();

    private void OnRelationshipChanged(RelationshipChangedArgs e)
    {
        // Drops events about other players, and events that arrive before a profile was ever
        // shown, when _info is still null.
        if (_info?.Friend is not { } friend || friend.Id != e.PlayerId)
            return;
        // Changes the friend object held in _info, so a popup opened later gets the new
        // relationship too.
        friend.Relationship = e.Relationship;
        _addFriendButton.SetFriend(friend);
    }

    public void OnActionCompleted(FriendActionKind kind, ZenkFriend friend) => _addFriendButton.SetFriend(friend);
}
