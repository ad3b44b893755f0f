/*
 * Fills the detail panel for one battle pass reward. Preview empties the panel and then picks one
 * display from the reward's content: coins, a flat picture, a single item in 3D or the results of
 * a recipe as a set. A set also ends in ShowItem, which fills texts, glow and collection and
 * starts the 3D routine, and a click on a cell of the set leads there too. Initialize has to come
 * first, because it creates the cell pool that Clear resets. The inspect button opens whatever
 * item _previewedItem holds at the click.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Shows the selected reward in detail. It can be an item in 3D, a set of items, coins or a picture.</summary>
public sealed class BattlePassRewardPreview : Component
{
    /// <summary>
    /// ShowSet prefers the item with this id for the 3D view when the set's first item passes
    /// IsId1000To1999.
    /// </summary>
    private const int Z9Mask = 1139;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _valueText = null!;

    [Field]
    private Image _collectionIconImage = null!;

    [Field]
    private Label _collectionNameText = null!;

    /// <summary>Shines in the colour of the item's rarity.</summary>
    [Field]
    private CanvasGroup _glow = null!;

    [Field]
    private InspectManager2 _inspectManager = null!;

    [Field]
    private BattlePassCoinsPreview _coinsPreview = null!;

    [Field]
    private BattlePassSpriteItemPreview _spriteItemPreview = null!;

    [Field]
    private SceneObject _setItemsText = null!;

    [Field]
    private InventoryItemView _inventoryItemView = null!;

    [Field]
    private int _setItemsPoolSize = 12;

    [Field]
    private Button _inspectButton = null!;

    private ViewPool<InventoryItemView> _setItems = null!;
    /// <summary>
    /// Stays null while coins or a flat picture are shown. The inspect button is hidden then, so
    /// its handler can rely on a value.
    /// </summary>
    private ZenkInventoryItemDefinition? _previewedItem;

    private static InventoryManager Inventory => InventoryManager.Instance;

    public void Initialize()
    {
        _inspectManager.Initialize(InspectDisplayMode.FullScreen);
        _setItems = new(_inventoryItemView, _setItemsPoolSize);
        // The cast expects an item definition; ShowSet stores one as the Tag of each cell it
        // fills.
        foreach (var cell in _setItems.Views)
            cell.Clicked = (_, item) => ShowItem((ZenkInventoryItemDefinition)item!);
        _inspectButton.Clicked += () => InspectController.Instance!.Open(_previewedItem!);
        Clear();
    }

    /// <summary>Shows the reward of a level. Does nothing if the level has none.</summary>
    public void Preview(ZenkGamePassLevel level)
    {
        var reward = level.Reward;
        // Returns before Clear, so the reward shown before stays visible.
        if (reward.IsEmpty)
            return;
        Clear();
        var picture = GameEventManager.Instance.GetRewardDefinition(level);
        // Currencies win over items, and only the first entry of either is shown. Without both,
        // the reward needs a recipe, because the last branch reads Recipes[0].
        if (reward.Currencies is [var money, ..])
            _coinsPreview.Show(money.Value, picture?.PreviewSprite);
        else if (reward.Items is [var first, ..])
        {
            var item = Inventory.GetItemDefinition(first.ItemDefinitionId);
            if (picture?.PreviewSprite is { } sprite)
                _spriteItemPreview.Show(item.DisplayName, sprite);
            else
                ShowItem(item);
        }
        else
            ShowSet([
                .. reward
                    .Recipes[0]
                    .Results.Where(result => result.Items.Length > 0)
                    .Select(result => Inventory.GetItemDefinition(result.Items[0].ItemDefinitionId))
                    .Where(item => !Inventory.IsStatTrack(item.Id)),
            ]);
    }

    private void ShowItem(ZenkInventoryItemDefinition item)
    {
        _previewedItem = item;
        var (color, collection) = (Inventory.GetItemColor(item), Inventory.GetCollectionDefinition(item.GetCollection()));
        _nameText.Text = Inventory.GetFullDisplayName(item);
        var value = item.GetSkinValue();
        (_valueText.Text, _valueText.Color) = (value == SkinValue.None ? "" : value.ToString().ToUpperInvariant(), color);
        _glow.Color = color;
        _glow.SceneObject.SetActive(true);
        _collectionIconImage.Sprite = collection?.Image;
        _collectionIconImage.SceneObject.SetActive(collection != null);
        _collectionNameText.Text = collection?.DisplayName ?? "";
        var canBeInspected = _inspectManager.CanBeInspected(item.Id);
        _inspectButton.SceneObject.SetActive(canBeInspected);
        // Ends the routine of the item shown before, so that two of them don't compete for the 3D
        // view.
        StopAllRoutines();
        if (canBeInspected)
            StartRoutine(_inspectManager.ShowItem(item.Id));
    }

    /// <summary>Shows a set of items, with the rarest one in 3D. For the set of stickers it is the mask, which is the emblem of the set.</summary>
    private void ShowSet(ZenkInventoryItemDefinition[] items)
    {
        // The choice of the 3D item below needs at least one item.
        if (items.Length == 0)
            return;
        _setItemsText.SetActive(true);
        // Ascending, so the last item has the highest skin value. The sort is stable: of several
        // with that value, the last in the recipe's order wins.
        ZenkInventoryItemDefinition[] sorted = [.. items.OrderBy(item => item.GetSkinValue())];
        foreach (var item in sorted.Take(_setItems.Size))
        {
            var cell = _setItems.Get();
            cell.BindDefinition(item);
            cell.Tag = item;
        }
        ShowItem(items[0].IsId1000To1999() && Array.Find(items, item => item.Id == Z9Mask) is { } mask ? mask : sorted[^1]);
    }

    public void HideItem()
    {
        // Stopped first, or a running routine could put its item back after the view is cleared.
        StopAllRoutines();
        _inspectManager.Clear();
    }

    public void Clear()
    {
        HideItem();
        _previewedItem = null;
        _nameText.Text = _valueText.Text = _collectionNameText.Text = "";
        foreach (
            var part in (SceneObject[])[_collectionIconImage.SceneObject, _glow.SceneObject, _inspectButton.SceneObject, _setItemsText]
        )
            part.SetActive(false);
        // The counter is reset first, so that HideUnused treats the cells of the previous set as
        // unused.
        _setItems.ResetCounter();
        _setItems.HideUnused();
        _coinsPreview.Hide();
        _spriteItemPreview.Hide();
    }
}

public sealed class BattlePassCoinsPreview : View
{
    [Field]
    private Image _coinsImage = null!;

    [Field]
    private Label _coinsText = null!;

    /// <summary>
    /// The sprite may be null, when the level has no picture. An amount of 500 reads "500 C".
    /// </summary>
    public void Show(float amount, Sprite? sprite)
    {
        _coinsImage.Sprite = sprite;
        _coinsText.Text = $"{amount} C";
        Show();
    }
}

public sealed class BattlePassSpriteItemPreview : View
{
    [Field]
    private Image _image = null!;

    [Field]
    private Label _text = null!;

    public void Show(string text, Sprite sprite)
    {
        (_image.Sprite, _text.Text) = (sprite, text);
        Show();
    }
}
