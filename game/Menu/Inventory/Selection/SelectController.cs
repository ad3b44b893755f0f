/*
 * Shows the player's items that pass a filter and runs the caller's callback with the chosen one.
 * Callers use an Open overload with a filter and a callback, which stores both before the screen
 * opens and OnOpen reads them. A click on an item moves the selection, and the button awaits the
 * callback. Success closes the screen, while a failure is reported and leaves it open.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory.ItemSelect;

/// <summary>Lets the player select one of their items, and runs an action with it.</summary>
public sealed class SelectController : OverlayTabController<SelectController>
{
    [Field]
    private SelectItemScrollView _scrollView = null!;

    [Field]
    private StatTrackValuePanel _statTrackValuePanel = null!;

    [Field]
    private ButtonWithProgress _selectButton = null!;

    private SelectableItem? _selectedItem;
    private IItemSelectFilter _filter = null!;
    /// <summary>
    /// Set by Open and cleared by OnClose. OnSelectClicked also compares it to learn whether the
    /// screen still serves the same request.
    /// </summary>
    private Func<ZenkInventoryItem, Task>? _callback;
    /// <summary>
    /// True while a callback runs. It outlasts closing the screen, so a second callback cannot
    /// start before the first has ended.
    /// </summary>
    private bool _isBusy;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _scrollView.RowClicked = OnItemClicked;
        _selectButton.Clicked = OnSelectClicked;
        _statTrackValuePanel.Hide();
    }

    /// <param name="filter">Decides which items are shown.</param>
    /// <param name="callback">Runs with the selected item. The screen closes when it succeeds.</param>
    public void Open(IItemSelectFilter filter, Func<ZenkInventoryItem, Task> callback)
    {
        // Both checks come before the fields are written, so a refused call leaves the earlier
        // request as it was.
        ArgumentNullException.ThrowIfNull(filter);
        ArgumentNullException.ThrowIfNull(callback);
        (_filter, _callback) = (filter, callback);
        Open();
    }

    /// <summary>
    /// Wraps a synchronous callback in a completed task. If the callback throws, the exception
    /// still reaches the catch in OnSelectClicked.
    /// </summary>
    public void Open(IItemSelectFilter filter, Action<ZenkInventoryItem> callback) =>
        Open(
            filter,
            item =>
            {
                callback(item);
                return Task.CompletedTask;
            }
        );

    protected override void OnOpen()
    {
        _scrollView.SetItems([.. GetInventoryItems().Select(item => new SelectableItem(item))]);
        // Nothing is selected yet. The first click on an item enables the button.
        _selectButton.Interactable = false;
    }

    protected override void OnClose()
    {
        (_selectedItem, _callback) = (null, null);
        _statTrackValuePanel.Hide();
    }

    /// <summary>
    /// Needs a filter from Open. OnClose keeps the filter, so the last one still applies after
    /// closing.
    /// </summary>
    public IEnumerable<ZenkInventoryItem> GetInventoryItems() =>
        InventoryManager.Instance.GetItems().Where(_filter.Matches).OrderDescending(new InventoryItemComparer(flaggedFirst: false));

    private void OnItemClicked(SelectItemView view, SelectableItem item, PointerEvent e)
    {
        if (_isBusy)
            return;
        if (_selectedItem is { } before)
        {
            // Deselecting comes first. If the player clicks the selected item again, it is cleared
            // here and set again below, and so stays selected.
            before.Selected = false;
            // After scrolling, the item may be in another cell or in none.
            _scrollView.UpdateView(before);
        }
        item.Selected = true;
        view.Bind(item);
        _selectedItem = item;
        _selectButton.Interactable = true;
        _statTrackValuePanel.SetItem(item.Item);
    }

    private async void OnSelectClicked()
    {
        if (_isBusy || _selectedItem is not { } selected || _callback is not { } callback)
            return;
        _isBusy = true;
        _selectButton.SetInProgress(true);
        try
        {
            await callback(selected.Item);
            // The player may have closed the screen meanwhile, or even opened it for another purpose.
            if (ReferenceEquals(_callback, callback))
                Close();
        }
        catch (Exception failure)
        {
            // Close was skipped, so the selection is still there and the player can try again.
            AsyncDialogs.Report(failure);
        }
        finally
        {
            _isBusy = false;
            // The screen may have been destroyed during the await, and then its button must not be
            // touched.
            if (this != null)
                _selectButton.SetInProgress(false);
        }
    }
}
