/*
 * Defines the answers to clan invitations and join requests. ClanRequestAction holds all of the
 * logic, and each sealed class only passes it a type, a text, the side that may answer, the state
 * of the request and the service call. An open invitation can be accepted or declined by a player
 * without a clan and cancelled by one in a clan; for join requests the sides are swapped. A closed
 * request can only be acknowledged, by the side that made it. Callers ask IsAvailable before
 * Execute, which relies on the kind of request.
 */
using Korvanth.Zenk.Clans;

namespace Korvanth.Zenk.Actions;

/// <summary>
/// Each value belongs to one class below, which hands it to the base constructor.
/// </summary>
public enum ClanRequestActionType
{
    AcceptInviteRequest = 0,
    DeclineInviteRequest = 1,
    CancelInviteRequest = 2,
    DeleteInviteRequest = 3,
    AcceptJoinRequest = 4,
    DeclineJoinRequest = 5,
    CancelJoinRequest = 6,
    DeleteJoinRequest = 7,
}

/// <summary>An answer to a request between a player and a clan.</summary>
public interface IClanRequestAction : IItemAction<ClanRequestActionType, ZenkClanRequest>;

/// <typeparam name="T">The kind of request.</typeparam>
/// <param name="term">The key of its text. A key without a slash is the text itself.</param>
/// <param name="inClan">True if the player must have a clan, false if they must have none.</param>
public abstract class ClanRequestAction<T>(
    ClanRequestActionType type,
    string term,
    bool inClan,
    ZenkClanRequestType requestType,
    Func<ZenkClanService, T, Task> answer
) : IClanRequestAction
    where T : ZenkClanRequest
{
    public ClanRequestActionType ActionType => type;

    /// <summary>
    /// The text is looked up on each read, so an action can be created before ActionScreens.Current
    /// is set. "Common/Cancel" is looked up, while "Ok" is returned as it is.
    /// </summary>
    public string LocalizedText => term.Contains('/') ? ActionScreens.Current.GetText(term) : term;

    /// <summary>
    /// All three conditions must hold: the player's side, a request of kind T that has no execution
    /// state yet, and the open or closed type. For example, an open invitation offers Accept and
    /// Decline without a clan, but only Cancel with one. Null matches no pattern and gives false.
    /// </summary>
    public bool IsAvailable(ZenkClanRequest request) =>
        ZenkClanService.Instance!.IsInClan() == inClan
        && request is T { ExecutionState: ZenkClanRequestExecutionState.None }
        && request.RequestType == requestType;

    /// <summary>
    /// The cast throws for the other kind of request, which IsAvailable rules out. The service is
    /// fetched at this moment and passed to the answer, so the lambdas below need no state of their
    /// own.
    /// </summary>
    public Task Execute(ZenkClanRequest request) => ActionScreens.Current.AwaitWithProgress(answer(ZenkClanService.Instance!, (T)request));
}

// Invitations: accepted or declined by the player, or withdrawn by the clan

public sealed class AcceptInviteRequestAction()
    : ClanRequestAction<ZenkClanInviteRequest>(
        ClanRequestActionType.AcceptInviteRequest,
        "ClanRequestAction/JoinToClan",
        false,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.AcceptInviteRequestAsync(request)
    );

/// <summary>
/// Shares its text with DeclineJoinRequestAction, so only ActionType and the service call tell them
/// apart.
/// </summary>
public sealed class DeclineInviteRequestAction()
    : ClanRequestAction<ZenkClanInviteRequest>(
        ClanRequestActionType.DeclineInviteRequest,
        "ClanRequestAction/Decline",
        false,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.RejectInviteRequestAsync(request)
    );

/// <summary>
/// Needs a clan, as the clan's side withdraws the invitation here. The invited player declines it
/// instead.
/// </summary>
public sealed class CancelInviteRequestAction()
    : ClanRequestAction<ZenkClanInviteRequest>(
        ClanRequestActionType.CancelInviteRequest,
        "Common/Cancel",
        true,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.CancelInviteRequestAsync(request)
    );

/// <summary>
/// Works on closed invitations only, and marks them as read through ReadClosedInviteRequestAsync.
/// That is why the button says "Ok".
/// </summary>
public sealed class DeleteInviteRequestAction()
    : ClanRequestAction<ZenkClanInviteRequest>(
        ClanRequestActionType.DeleteInviteRequest,
        "Ok",
        true,
        ZenkClanRequestType.ClosedRequest,
        (clans, request) => clans.ReadClosedInviteRequestAsync(request)
    );

// Join requests: accepted or declined by the clan, or withdrawn by the player

public sealed class AcceptJoinRequestAction()
    : ClanRequestAction<ZenkClanJoinRequest>(
        ClanRequestActionType.AcceptJoinRequest,
        "ClanRequestAction/AcceptToClan",
        true,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.AcceptJoinRequestAsync(request)
    );

/// <summary>
/// Needs a clan, unlike DeclineInviteRequestAction, because here the clan receives the request.
/// </summary>
public sealed class DeclineJoinRequestAction()
    : ClanRequestAction<ZenkClanJoinRequest>(
        ClanRequestActionType.DeclineJoinRequest,
        "ClanRequestAction/Decline",
        true,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.RejectJoinRequestAsync(request)
    );

/// <summary>
/// Once the player has joined a clan, this is no longer offered.
/// </summary>
public sealed class CancelJoinRequestAction()
    : ClanRequestAction<ZenkClanJoinRequest>(
        ClanRequestActionType.CancelJoinRequest,
        "Common/Cancel",
        false,
        ZenkClanRequestType.OpenRequest,
        (clans, request) => clans.CancelJoinRequestAsync(request)
    );

/// <summary>
/// The counterpart of DeleteInviteRequestAction for the player who asked to join, so it requires
/// that they have no clan.
/// </summary>
public sealed class DeleteJoinRequestAction()
    : ClanRequestAction<ZenkClanJoinRequest>(
        ClanRequestActionType.DeleteJoinRequest,
        "Ok",
        false,
        ZenkClanRequestType.ClosedRequest,
        (clans, request) => clans.ReadClosedJoinRequestAsync(request)
    );
