/*
 * Builds one menu item for each configured action id at the first showing, then reuses those items
 * and switches their visibility to suit the request at hand. The last request shown is kept in a
 * field, because a click brings only the item. The click looks up that item's action and runs it
 * by id on the kept request.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>Offers what can be done with a request.</summary>
public sealed class MarketplaceActionPopupMenu : PopupMenu
{
    [Field]
    private MarketplaceActionId[] _ids = [];

    private readonly Dictionary<PopupMenuItem, IMarketplaceAction> _itemActions = [];
    private ZenkMarketplaceRequest? _request;

    /// <param name="position">On the screen, in pixels.</param>
    public void Show(ZenkMarketplaceRequest request, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(request);
        // An empty map means that nothing is built yet. Building again would add the same actions
        // a second time.
        if (_itemActions.Count == 0)
            AddActions();
        Show(position.X, position.Y, preferRight: true);
        _request = request;
        var isAnyAvailable = false;
        foreach (var (item, action) in _itemActions)
        {
            var isAvailable = action.IsAvailable(request);
            SetItemVisible(item, isAvailable);
            isAnyAvailable |= isAvailable;
        }
        ApplyChanges();
        // With every item hidden there is nothing to choose.
        if (!isAnyAvailable)
            Hide();
    }

    // Not before the first showing: the actions read their texts, which a menu can be older than.
    private void AddActions()
    {
        foreach (var id in _ids)
        {
            var action = MarketplaceActions.GetAction(id);
            var item = new PopupMenuItem { Text = action.LocalizedText };
            AddItem(item);
            _itemActions[item] = action;
        }
        ItemSelected = OnItemClick;
    }

    private void OnItemClick(PopupMenuItem item)
    {
        if (_request != null)
            MarketplaceActions.Run(_itemActions[item].Id, _request);
    }
}
