/*
 * Shows either a clan's emblem, tag and name or a message that there is no clan. Both Init methods
 * and SetClan end in Show, which switches between the two. The Init methods also set _friend,
 * which decides whether a click does anything, whereas SetClan changes just the display.
 */
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows a player's clan, or that they have none. A click opens the clan of another player.</summary>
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
    /// The player whose clan a click opens. While it is null, a click does nothing and plays no
    /// sound.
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
        // A friend without a clan is not kept, so the click has nothing to open.
        _friend = friend.IsInClan() ? friend : null;
        Show(friend.IsInClan(), friend.GetClanAvatar(), friend.GetClanTag(), friend.GetClanName());
    }

    /// <summary>Shows the local player's clan. It is read from the clan service, because the player's record may be outdated.</summary>
    public void Init(ZenkPlayer _)
    {
        // Drops a friend shown earlier, otherwise a click would still open that friend's clan.
        _friend = null;
        // A missing clan service is treated like having no clan.
        SetClan(ZenkClanService.Instance is { } clans && clans.IsInClan() ? clans.GetClan() : null);
    }

    public void SetClan(ZenkClan? clan) => Show(clan != null, clan?.Avatar, clan?.Tag, clan?.Name);

    private void Show(bool isInClan, ZenkAvatar? emblem, string? tag, string? name)
    {
        _clanInfoObj.SetActive(isInClan);
        _noClanMessage.SetActive(!isInClan);
        // The old emblem and texts stay in the hidden object, and the next clan overwrites them.
        if (!isInClan)
            return;
        _clanIcon.SetAvatar(emblem);
        // The masked icon is optional, so it is skipped where it is not set.
        _maskedClanIcon.IfAlive()?.SetAvatar(emblem);
        _clanTag.Text = TextUtils.CleanText(tag ?? "");
        _clanName.Text = TextUtils.CleanText(name ?? "");
    }
}
