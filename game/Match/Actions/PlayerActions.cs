/*
 * Keeps the list of player actions, finds them by id and runs them. The list is filled with the
 * built-in actions on first access, whether that comes from Add, GetAction or Run. Run does not
 * ask IsAvailable, so that check is left to the caller.
 */
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Match;

/// <summary>All actions for other players.</summary>
public static class PlayerActions
{
    private static readonly Log _log = Log.GetLogger(nameof(PlayerActions));
    private static readonly PerApp<List<IPlayerAction>?> _actions = new();

    private static List<IPlayerAction> Actions
    {
        get
        {
            if (_actions.Value == null)
            {
                // Must be set before the calls to Add, which read Actions again: with null still
                // here, they would recurse without end.
                _actions.Value = [];
                Add(new MutePlayerAction());
                Add(new UnmutePlayerAction());
                Add(new KickPlayerAction());
            }
            return _actions.Value!;
        }
    }

    /// <summary>Adds an action. It must have a name for the menu.</summary>
    public static void Add(IPlayerAction action)
    {
        if (string.IsNullOrEmpty(action.LocalizedText))
            _log.Error($"Action {action.Id} is invalid (LocalizedText is null or empty)");
        else
            Actions.Add(action);
    }

    /// <summary>
    /// Null if no action has this id; the first added wins if several do.
    /// </summary>
    public static IPlayerAction? GetAction(PlayerActionId id) => Actions.Find(action => action.Id == id);

    /// <summary>Runs an action in the background. Exceptions are logged.</summary>
    public static async void Run(PlayerActionId id, PhotonPlayer player)
    {
        try
        {
            await GetAction(id)!.Execute(player);
        }
        catch (Exception e)
        {
            _log.Error(e);
        }
    }
}
