/*
 * Finds the action that carries out an answer to a clan request. The registry holds accepting,
 * cancelling, declining and deleting, each once for invites and once for join requests, and
 * GetAction picks one by its id. IClanRequestActionListener is the contract for being told which
 * answer was executed on which request.
 */
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Requests.Actions;

/// <summary>All answers to requests between players and clans.</summary>
public static class ClanRequestActionExecutor
{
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

    /// <summary>
    /// A new kind of answer must be added to the registry above before its id can be looked up
    /// here.
    /// </summary>
    public static IItemAction<ClanRequestActionType, ZenkClanRequest> GetAction(ClanRequestActionType id) => _actions.Value.Get(id);
}

/// <summary>Hears of every answer that was given from a row.</summary>
public interface IClanRequestActionListener
{
    void OnActionExecuted(ClanRequestActionType id, ZenkClanRequest request);
}
