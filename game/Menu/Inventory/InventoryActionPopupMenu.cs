using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inventory;

/// <summary>The context menu of an item.</summary>
public sealed class InventoryActionPopupMenu : ActionPopupMenu<IInventoryAction>
{
    /// <summary>The actions, in the order of the menu.</summary>
    [Field]
    private InventoryActionId[] _ids = [];

    /// <summary>One icon for each action.</summary>
    [Field]
    private Sprite[] _icons = [];

    [Field]
    private Label _headText = null!;

    private ZenkInventoryItem? _item;
    private ZenkInventoryItemDefinition? _definition;

    protected override void AddActions()
    {
        for (var i = 0; i < _ids.Length; i++)
            if (InventoryActions.GetAction(_ids[i]) is { } action)
                AddAction(action, action.LocalizedText, _icons.ElementAtOrDefault(i));
    }

    /// <param name="position">The position on the screen, in pixels.</param>
    public void Show(ZenkInventoryItem item, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(item);
        (_item, _definition) = (item, null);
        ShowName(item.Definition!);
        ShowAvailable(position, action => action.IsAvailable(item));
    }

    /// <summary>Shows the menu for an item that the player does not own.</summary>
    public void Show(ZenkInventoryItemDefinition definition, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(definition);
        (_item, _definition) = (null, definition);
        ShowName(definition);
        ShowAvailable(position, action => action.IsAvailable(definition));
    }

    private void ShowName(ZenkInventoryItemDefinition definition) =>
        _headText.Text = InventoryManager.Instance.GetFullDisplayName(definition);

    protected override void Run(IInventoryAction action)
    {
        if (_item != null)
            action.Execute(_item);
        else
            action.Execute(_definition!);
    }
}
