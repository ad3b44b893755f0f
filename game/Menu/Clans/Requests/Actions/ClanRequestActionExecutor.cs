/*
 * Keeps one registry of the accept, cancel, decline and delete actions, each in a form for
 * invitations and one for join requests. Buttons get an action by its id through GetAction, and
 * report to an IClanRequestActionListener once it has run.
 */
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Requests.Actions;

/// <summary>All actions for requests between players and clans.</summary>
public static class ClanRequestActionExecutor
{
    /// <summary>
    /// A new action must be added here before GetAction can find it.
    /// </summary>
    private static readonly PerApp<ActionRegistry<ClanRequestActionType, ZenkClanRequest>> _actions = new(() =>
        new(
            new AcceptInviteRequestAction(),
            new AcceptJoinRequestAction(),
            new CancelInviteRequestAction(),
            new CancelJoinRequestAction(),
            new DeclineInviteRequestAction(),
            new DeclineJoinRequestAction(),
            new DeleteInviteRequestAction(),
            new DeleteJoinRequestAction()
        )
    );

    public static IItemAction<ClanRequestActionType, ZenkClanRequest> GetAction(ClanRequestActionType id) => _actions.Value.Get(id);
}

/// <summary>A screen that updates after an action for a request has ended.</summary>
public interface IClanRequestActionListener
{
    void OnActionExecuted(ClanRequestActionType id, ZenkClanRequest request);
}
