using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>The context menu of a request on the marketplace.</summary>
public sealed class MarketplaceActionPopupMenu : ActionPopupMenu<IMarketplaceAction>
{
    /// <summary>The actions, in the order of the menu.</summary>
    [Field]
    private MarketplaceActionId[] _ids = [];

    private ZenkMarketplaceRequest _request = null!;

    protected override void AddActions()
    {
        foreach (var action in _ids.Select(MarketplaceActions.GetAction))
            AddAction(action, action.LocalizedText);
    }

    /// <param name="position">The position on the screen, in pixels.</param>
    public void Show(ZenkMarketplaceRequest request, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(request);
        _request = request;
        ShowAvailable(position, action => action.IsAvailable(request));
    }

    protected override void Run(IMarketplaceAction action) => action.Execute(_request);
}
