/*
 * Holds the actions that menus look up by id. CreateActions builds the list and leaves out an
 * action without text, and both GetAction and Run search that list.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>All actions for requests on the marketplace. Their texts have to be loaded before the first use.</summary>
public static class MarketplaceActions
{
    private static readonly Log _log = Log.GetLogger(nameof(MarketplaceActions));
    private static readonly PerApp<List<IMarketplaceAction>> _actions = new(CreateActions);

    private static List<IMarketplaceAction> CreateActions()
    {
        var actions = new List<IMarketplaceAction>();
        // The text is read here, so an action whose text is missing at this moment is logged and
        // stays out of the list.
        foreach (
            var action in (IMarketplaceAction[])
                [new CancelRequestAction(), new FindRequestOnMarketplaceAction(), new InspectRequestAction()]
        )
            if (string.IsNullOrEmpty(action.LocalizedText))
                _log.Error($"Action {action.Id} is invalid (LocalizedText is null or empty)");
            else
                actions.Add(action);
        return actions;
    }

    /// <summary>
    /// First throws if no action has the id, which is also the case for an action that
    /// CreateActions has left out.
    /// </summary>
    public static IMarketplaceAction GetAction(MarketplaceActionId id) => _actions.Value.First(action => action.Id == id);

    public static void Run(MarketplaceActionId id, ZenkMarketplaceRequest request) => GetAction(id).Execute(request);
}
