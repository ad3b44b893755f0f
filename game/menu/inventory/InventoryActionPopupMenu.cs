using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The context menu of an item. It lists only the actions that are possible at the moment.</summary>
public sealed class InventoryActionPopupMenu : PopupMenu
{
    /// <summary>The actions, in the order of the menu.</summary>
    [Field]
    private InventoryActionId[] _ids = [];

    /// <summary>One icon for each action.</summary>
    [Field]
    private Sprite[] _icons = [];

    [Field]
    private Label _headText = null!;

    private readonly Dictionary<PopupMenuItem, IInventoryAction> _entryActions = [];
    private ZenkInventoryItem? _item;
    private ZenkInventoryItemDefinition? _definition;

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < _ids.Length; i++)
        {
            if (InventoryActions.GetAction(_ids[i]) is not { } action)
                continue;
            var entry = new PopupMenuItem { Text = action.LocalizedText, Icon = i < _icons.Length ? _icons[i] : null };
            AddItem(entry);
            _entryActions[entry] = action;
        }
        ItemSelected = Run;
    }

    /// <param name="position">The position on the screen.</param>
    public void Show(ZenkInventoryItem item, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(item);
        (_item, _definition) = (item, null);
        ShowAvailable(item.Definition!, position, action => action.IsAvailable(item));
    }

    /// <summary>Shows the menu for an item that the player does not own.</summary>
    public void Show(ZenkInventoryItemDefinition definition, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(definition);
        (_item, _definition) = (null, definition);
        ShowAvailable(definition, position, action => action.IsAvailable(definition));
    }

    private void ShowAvailable(ZenkInventoryItemDefinition definition, Vector2 position, Predicate<IInventoryAction> isAvailable)
    {
        SceneObject.SetActive(true);
        _headText.Text = InventoryManager.Instance.GetFullDisplayName(definition);
        var isAnyAvailable = false;
        foreach (var (entry, action) in _entryActions)
        {
            var available = isAvailable(action);
            SetItemVisible(entry, available);
            isAnyAvailable |= available;
        }
        // The menu's position depends on its size, so hide the unavailable entries first.
        ApplyChanges();
        if (isAnyAvailable)
            Show(position.X, position.Y, preferRight: true);
        else
            Hide();
    }

    private void Run(PopupMenuItem entry)
    {
        var id = _entryActions[entry].Id;
        if (_item != null)
            InventoryActions.Execute(id, _item);
        else
            InventoryActions.Execute(id, _definition!);
    }
}
