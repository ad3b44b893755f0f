/*
 * Fills a panel with a clan's icon, tag and name, or shows a message when there is no clan. Both
 * Init overloads and SetClan end in Show, which does all the writing to the screen. The click
 * handler is attached in OnCreated and reads _friend at the moment of the click, so the last Init
 * decides whether a click opens anything.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A player's clan, or that there is none. Another player's clan opens with a click.</summary>
public sealed class ClanInfoView : View
{
    [Field]
    private SceneObject _clanInfoObj = null!;

    [Field]
    private AvatarImage _clanIcon = null!;

    [Field]
    private MaskedAvatarImage? _maskedClanIcon;

    [Field]
    private Label _clanTag = null!;

    [Field]
    private Label _clanName = null!;

    [Field]
    private SceneObject _noClanMessage = null!;

    [Field]
    private Button _button = null!;

    /// <summary>
    /// Null for the signed-in player and for a friend without a clan; a click then does nothing and
    /// makes no sound. SetClan leaves it as it was.
    /// </summary>
    private ZenkFriend? _friend;

    protected override void OnCreated() =>
        _button.Clicked += () =>
        {
            if (_friend == null)
                return;
            FriendActions.Run(FriendActionKind.OpenClanProfile, _friend, null);
            SoundManager.Instance.PlayClick();
        };

    public void Init(ZenkFriend friend)
    {
        _friend = friend.IsInClan() ? friend : null;
        Show(friend.IsInClan(), friend.GetClanAvatar(), friend.GetClanTag(), friend.GetClanName());
    }

    /// <summary>The signed-in player's own clan is known better than from their record.</summary>
    public void Init(ZenkPlayer _)
    {
        _friend = null;
        // Without a clan service, or outside a clan, null goes on to SetClan and the message
        // appears.
        SetClan(ZenkClanService.Instance is { } clans && clans.IsInClan() ? clans.GetClan() : null);
    }

    public void SetClan(ZenkClan? clan) => Show(clan != null, clan?.Avatar, clan?.Tag, clan?.Name);

    private void Show(bool isInClan, ZenkAvatar? emblem, string? tag, string? name)
    {
        _clanInfoObj.SetActive(isInClan);
        _noClanMessage.SetActive(!isInClan);
        if (!isInClan)
            return;
        _clanIcon.SetAvatar(emblem);
        _maskedClanIcon.IfAlive()?.SetAvatar(emblem);
        _clanTag.Text = TextUtils.CleanText(tag ?? "");
        _clanName.Text = TextUtils.CleanText(name ?? "");
    }
}
