/*
 * Fills one row of the request list for either side of a request. Whether the local player is in a
 * clan decides if the row shows the player or the clan, and also when a request counts as
 * declined. Both action buttons get the same request and listener, and each offers its own
 * configured actions. ClanRequestSenderView names the member behind an invitation that is still
 * open.
 */
using Korvanth.Vashmere.Main.Clan.Find;
using Korvanth.Vashmere.Main.Clan.Requests.Actions;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Clan.Requests;

/// <summary>A request between a player and a clan. Clan members see the player, and players without a clan see the clan.</summary>
public sealed class ClanRequestRowView : View
{
    [Field]
    private PlayerRowView _playerRowView = null!;

    [Field]
    private ClanRowView _clanRow = null!;

    [Field]
    private ClanRequestActionButton _primaryAction = null!;

    [Field]
    private ClanRequestActionButton _secondaryAction = null!;

    [Field]
    private Label _executionStatus = null!;

    [Field]
    private SceneObject _declinedState = null!;

    [Field]
    private ClanRequestSenderView _senderView = null!;

    public void SetListener(IClanRequestActionListener listener)
    {
        _primaryAction.SetListener(listener);
        _secondaryAction.SetListener(listener);
    }

    public void SetRequest(ZenkClanRequest request)
    {
        var isInClan = ZenkClanService.Instance!.IsInClan();
        _primaryAction.SetRequest(request);
        _secondaryAction.SetRequest(request);
        _playerRowView.SetVisible(isInClan);
        _clanRow.SetVisible(!isInClan);
        _declinedState.SetActive(IsDeclined(request, isInClan));
        // Null for players without a clan, for closed invitations and for join requests, whose
        // sender is already the player in the row.
        var inviter =
            isInClan && request is ZenkClanInviteRequest { RequestType: not ZenkClanRequestType.ClosedRequest }
                ? request.RequestSender
                : null;
        _senderView.SetVisible(inviter != null);
        if (inviter != null)
            _senderView.SetSender(inviter);
        // For a player without a clan, request.Clan must be set. For clan members, an invitation
        // shows the invited player, because its sender is the member who sent it.
        if (!isInClan)
            _clanRow.SetClan(request.Clan!);
        else if ((request is ZenkClanInviteRequest invitation ? invitation.InvitedPlayer : request.RequestSender) is { } player)
            _playerRowView.SetPlayer(player);

        _executionStatus.SceneObject.SetActive(request.ExecutionState != ZenkClanRequestExecutionState.None);
        _executionStatus.Text = request.ExecutionState switch
        {
            ZenkClanRequestExecutionState.Canceled => Texts.Get("ClanRequestState/Canceled"),
            ZenkClanRequestExecutionState.Rejected => Texts.Get("ClanRequestState/Rejected"),
            ZenkClanRequestExecutionState.Accepted => Texts.Get("ClanRequestState/Accepted"),
            _ => "",
        };
    }

    /// <summary>True if the request was declined. A closed request of a player who has joined the clan does not count as declined.</summary>
    private static bool IsDeclined(ZenkClanRequest request, bool isInClan)
    {
        if (request.RequestType != ZenkClanRequestType.ClosedRequest)
            return false;
        // In a clan, a closed invitation is declined if the invited player's clan id differs from
        // the clan's, and a closed join request is not marked. Outside a clan it is the other way
        // round: a closed join request is marked, and a closed invitation is not.
        return isInClan
            ? request is ZenkClanInviteRequest { Clan: { } clan, InvitedPlayer: { } player } && player.GetClanId() != clan.Id
            : request is ZenkClanJoinRequest;
    }
}

/// <summary>Shows which clan member has sent an invitation.</summary>
public sealed class ClanRequestSenderView : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _text = null!;

    public void SetSender(ZenkPlayer player)
    {
        _avatarImage.SetAvatar(player.Avatar);
        _text.Text = TextUtils.Format(Texts.Get("Clan/ClanOutgoingRequest"), player.Name);
    }
}
