/*
 * Switches the inspected item between a card, which shows its stickers and charm, and a list of
 * owned items to pick from. A click on an empty place opens the list. Putting on or taking off a
 * sticker is left to StickStickerController, whose Ended event brings the card back, while a charm
 * is changed here by a task that is awaited. The item is read from the screen each time, so the
 * screen has to hold the newest record before the card is drawn.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>What hangs and lies on the player's own weapon, with everything that could. A click puts something on or takes it off.</summary>
public sealed class ItemDecorations : InspectControllerCustomization<ItemDecorations>
{
    [Field]
    private SceneObject _card = null!;

    /// <summary>"3 of 5".</summary>
    [Field]
    private Label _countText = null!;

    /// <summary>Template of the places for stickers.</summary>
    [Field]
    private StickerPoint _stickerPoint = null!;

    [Field]
    private Button _charmButton = null!;

    [Field]
    private Image _charmImage = null!;

    [Field]
    private OwnedItemList _list = null!;

    /// <summary>Stand aside while something is put on: the facts, and what else can be done with the item.</summary>
    [Field]
    private SceneObject[] _others = [];

    private StickerPoint[] _points = [];

    private static InventoryManager Inventory => InventoryManager.Instance;
    private static InspectController Screen => InspectController.Instance!;

    private static ZenkInventoryItem? Item => Screen.Item;

    /// <summary>
    /// The null test stands first because the later ones read the item. Knives are refused even
    /// where IsSkin accepts them.
    /// </summary>
    private static bool CanBeDecorated =>
        Item != null && Inventory.IsSkin(Item.DefinitionId) && !Inventory.IsInventoryBlocked && !Item.Definition!.IsKnifeSkin();

    public override void Init()
    {
        _points = new ViewPool<StickerPoint>(_stickerPoint, InventoryManager.StickerMaxCount).GetMany(InventoryManager.StickerMaxCount);
        // Positions count from 1 and the array from 0: the point at index 0 gets position 1.
        // ShowCard looks stickers up by this number.
        for (var i = 0; i < _points.Length; i++)
            (_points[i].Position, _points[i].Clicked) = ((byte)(i + 1), OnStickerClick);
        _charmButton.Clicked += OnCharmClick;
        _list.Closed = ShowCard;
        _list.Hide();
        _card.SetActive(false);
        // StickStickerController must exist before this runs. The handler is added here and not in
        // OnOpen, so reopening the screen does not add it twice.
        StickStickerController.Instance!.Ended += ShowCard;
    }

    public override void OnOpen()
    {
        Inventory.InventoryUpdated += OnInventoryUpdated;
        // Somebody has come here to put a sticker on: that goes first.
        if (!StickStickerController.Instance!.IsBusy)
            ShowCard();
        else
            MakeRoom();
    }

    public override void OnClose()
    {
        // The manager can be gone before the screen closes; then there is no event left to leave.
        if (InventoryManager.HasInstance)
            Inventory.InventoryUpdated -= OnInventoryUpdated;
        _list.Hide();
        _card.SetActive(false);
    }

    /// <summary>The backend has changed the item: the screen still holds the record from before.</summary>
    private void OnInventoryUpdated()
    {
        // If the item is no longer in the inventory, there is no new record to fetch, and the
        // screen keeps the old one.
        if (Item == null || !ZenkInventoryService.Instance!.IsInventoryItemExists(Item.Id))
            return;
        Screen.Refresh(ZenkInventoryService.Instance.GetInventoryItem(Item.Id));
        // A hidden card stays hidden, so that an update arriving while a sticker or charm is being
        // chosen does not bring it back.
        if (_card.ActiveSelf)
            ShowCard();
    }

    private void MakeRoom()
    {
        _card.SetActive(false);
        foreach (var other in _others)
            other.SetActive(false);
    }

    private void ShowCard()
    {
        // Done before the early return, so that these objects come back for an item that cannot be
        // decorated too.
        foreach (var other in _others)
            other.SetActive(true);
        _card.SetActive(CanBeDecorated);
        if (!CanBeDecorated)
            return;
        var stickers = Inventory.GetStickerProperties(Item!);
        foreach (var point in _points)
            if (stickers.TryGetValue(point.Position, out var sticker))
                point.SetSticker(sticker, highlighted: false);
            else
                point.Clear();
        var charm = Item!.ItemProperties.GetCharmId();
        _charmImage.SceneObject.SetActive(charm > 0);
        if (charm > 0)
            _charmImage.Sprite = Inventory.GetCharmDefinition(charm).Icon;
        // The charm counts as one more place: two stickers and a charm give 3, out of the number
        // of sticker points plus 1.
        _countText.Text = string.Format(Texts.Get("Inspect/Decorations"), stickers.Count + (charm > 0 ? 1 : 0), _points.Length + 1);
    }

    // ---- stickers ----

    private void OnStickerClick(StickerPoint point)
    {
        // Held for the callback, which runs only when a sticker is picked; by then the screen may
        // hold another record.
        var skin = Item!;
        MakeRoom();
        if (Inventory.GetStickerProperties(skin).ContainsKey(point.Position))
            StickStickerController.Instance!.StartUnsticking(skin, point.Position);
        else
            _list.Show(
                Texts.Get("Inspect/ChooseSticker"),
                item => Inventory.IsSticker(item.DefinitionId),
                sticker => StickStickerController.Instance!.StartSticking(skin, sticker, point.Position)
            );
    }

    // ---- the charm ----

    private void OnCharmClick()
    {
        var skin = Item!;
        // A mounted charm is taken off at once, without the list, so the card can stay.
        if (skin.ItemProperties.GetCharmId() > 0)
        {
            Change(Inventory.UnmountCharm(skin));
            return;
        }
        MakeRoom();
        _list.Show(
            Texts.Get("Inspect/ChooseCharm"),
            item => Inventory.IsCharm(item.DefinitionId),
            charm => Change(Inventory.MountCharm(skin, charm))
        );
    }

    private async void Change(Task change)
    {
        // The spinner takes all clicks until the answer has come.
        await AsyncDialogs.AsyncComplete(change);
        // During the wait this object may have been destroyed or the screen closed, and the card
        // must not be switched on then.
        if (this != null && Screen.IsOpened)
            ShowCard();
    }
}
