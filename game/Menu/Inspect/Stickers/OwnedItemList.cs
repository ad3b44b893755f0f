/*
 * Fills a reusable set of cells with the owned items that pass the caller's filter, highest skin
 * value first. Each Show replaces the title, filter and callback. The list then closes in one of
 * two ways: a click on a cell reports the item, and the back button runs Closed.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Lets the player choose one of their items. Several copies of an item are shown as one.</summary>
public sealed class OwnedItemList : View
{
    [Field]
    private Label _titleText = null!;

    [Field]
    private InventoryItemView _cell = null!;

    [Field]
    private SceneObject _empty = null!;

    [Field]
    private Button _backButton = null!;

    private readonly List<InventoryItemView> _cells = [];
    private Action<ZenkInventoryItem>? _chosen;

    /// <summary>Runs when the player goes back without choosing.</summary>
    public Action? Closed { get; set; }

    protected override void OnCreated()
    {
        // This cell is only the template for the clones, so it stays hidden.
        _cell.Hide();
        _backButton.Clicked += () =>
        {
            Hide();
            Closed?.Invoke();
        };
    }

    public void Show(string title, Func<ZenkInventoryItem, bool> isWanted, Action<ZenkInventoryItem> chosen)
    {
        Show();
        (_titleText.Text, _chosen) = (title, chosen);
        // Of several copies the first is kept, and that very copy is handed to the callback.
        ZenkInventoryItem[] items =
        [
            .. InventoryManager
                .Instance.GetItems()
                .Where(isWanted)
                .DistinctBy(item => item.DefinitionId)
                .OrderByDescending(item => item.Definition!.GetSkinValue()),
        ];
        // Cells are added but never removed. If five exist and three items are found, the last two
        // are hidden below.
        while (_cells.Count < items.Length)
            _cells.Add(Clone(_cell, _cell.Transform.Parent));
        for (var i = 0; i < _cells.Count; i++)
        {
            _cells[i].SetVisible(i < items.Length);
            if (i >= items.Length)
                continue;
            _cells[i].Bind(items[i]);
            (_cells[i].Tag, _cells[i].Clicked) = (items[i], OnCellClick);
        }
        _empty.SetActive(items.Length == 0);
    }

    private void OnCellClick(PointerEvent e, object? tag)
    {
        // Hides first, so the callback can change the screen without the list being in the way.
        Hide();
        _chosen?.Invoke((ZenkInventoryItem)tag!);
    }
}
