/*
 * Manages the card with the sticker places and the charm of the weapon on the inspection screen.
 * Init builds the places once, and ShowCard fills them again from the current item whenever
 * something may have changed. A click either removes what is there or opens the list of owned
 * items; meanwhile the card and the other parts of the screen are hidden. Each way back, whether
 * by cancelling, finishing a sticker or changing a charm, leads to ShowCard.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows the places for stickers and a charm on the player's weapon. A click on a place adds or removes something.</summary>
public sealed class ItemDecorations : InspectControllerCustomization<ItemDecorations>
{
    [Field]
    private SceneObject _card = null!;

    /// <summary>Shows how many places are used, such as "3 of 5".</summary>
    [Field]
    private Label _countText = null!;

    /// <summary>The template of the places for stickers.</summary>
    [Field]
    private StickerPoint _stickerPoint = null!;

    [Field]
    private Button _charmButton = null!;

    [Field]
    private Image _charmImage = null!;

    [Field]
    private OwnedItemList _list = null!;

    /// <summary>Other parts of the screen, which are hidden while the player chooses something.</summary>
    [Field]
    private SceneObject[] _others = [];

    private StickerPoint[] _points = [];

    private static InventoryManager Inventory => InventoryManager.Instance;
    private static InspectController Screen => InspectController.Instance!;

    private static ZenkInventoryItem? Item => Screen.Item;

    /// <summary>
    /// Only skins of weapons other than knives have places, and none are offered while the
    /// inventory is blocked.
    /// </summary>
    private static bool CanBeDecorated =>
        Item != null && Inventory.IsSkin(Item.DefinitionId) && !Inventory.IsInventoryBlocked && !Item.Definition!.IsKnifeSkin();

    public override void Init()
    {
        _points = new ViewPool<StickerPoint>(_stickerPoint, InventoryManager.StickerMaxCount).GetMany(InventoryManager.StickerMaxCount);
        // Positions count from 1, so the first point gets 1. They are the keys by which stickers
        // are looked up later.
        for (var i = 0; i < _points.Length; i++)
            (_points[i].Position, _points[i].Clicked) = ((byte)(i + 1), OnStickerClick);
        _charmButton.Clicked += OnCharmClick;
        _list.Closed = ShowCard;
        _list.Hide();
        _card.SetActive(false);
        StickStickerController.Instance!.Ended += ShowCard;
    }

    public override void OnOpen()
    {
        Inventory.InventoryUpdated += OnInventoryUpdated;
        // The screen may have been opened just to put a sticker on.
        if (!StickStickerController.Instance!.IsBusy)
            ShowCard();
        else
            HideOthers();
    }

    public override void OnClose()
    {
        // The manager may be gone already when the screen closes, so it is checked before use.
        if (InventoryManager.HasInstance)
            Inventory.InventoryUpdated -= OnInventoryUpdated;
        _list.Hide();
        _card.SetActive(false);
    }

    /// <summary>Replaces the screen's item, because it still has the old stickers and charm.</summary>
    private void OnInventoryUpdated()
    {
        // The item may have left the inventory with this update; then there is nothing to replace
        // it with.
        if (Item == null || !ZenkInventoryService.Instance!.IsInventoryItemExists(Item.Id))
            return;
        Screen.Refresh(ZenkInventoryService.Instance.GetInventoryItem(Item.Id));
        // Only a visible card is filled again. Otherwise an update would bring it back while the
        // player is still choosing from the list.
        if (_card.ActiveSelf)
            ShowCard();
    }

    private void HideOthers()
    {
        _card.SetActive(false);
        foreach (var other in _others)
            other.SetActive(false);
    }

    private void ShowCard()
    {
        foreach (var other in _others)
            other.SetActive(true);
        // The other parts return even if the item can't be decorated; only the card stays hidden.
        _card.SetActive(CanBeDecorated);
        if (!CanBeDecorated)
            return;
        var stickers = Inventory.GetStickerProperties(Item!);
        // Free places must be cleared explicitly, because the points are reused and may still show
        // the last weapon's stickers.
        foreach (var point in _points)
            if (stickers.TryGetValue(point.Position, out var sticker))
                point.SetSticker(sticker, highlighted: true);
            else
                point.Clear();
        var charm = Item!.ItemProperties.GetCharmId();
        _charmImage.SceneObject.SetActive(charm > 0);
        if (charm > 0)
            _charmImage.Sprite = Inventory.GetCharmDefinition(charm).Icon;
        // The charm counts as one more place. With four sticker places, two stickers and a charm
        // give 3 and 5.
        _countText.Text = string.Format(Texts.Get("Inspect/Decorations"), stickers.Count + (charm > 0 ? 1 : 0), _points.Length + 1);
    }

    private void OnStickerClick(StickerPoint point)
    {
        // Kept in a local, because Item may have been replaced by the time the player chooses, and
        // the choice belongs to the weapon that was clicked.
        var skin = Item!;
        HideOthers();
        if (Inventory.GetStickerProperties(skin).ContainsKey(point.Position))
            StickStickerController.Instance!.StartUnsticking(skin, point.Position);
        else
            _list.Show(
                Texts.Get("Inspect/ChooseSticker"),
                item => Inventory.IsSticker(item.DefinitionId),
                sticker => StickStickerController.Instance!.StartSticking(skin, sticker, point.Position)
            );
    }

    private void OnCharmClick()
    {
        var skin = Item!;
        // A mounted charm is removed at once, without the list, so the card can stay visible.
        if (skin.ItemProperties.GetCharmId() > 0)
        {
            Change(Inventory.UnmountCharm(skin));
            return;
        }
        HideOthers();
        _list.Show(
            Texts.Get("Inspect/ChooseCharm"),
            item => Inventory.IsCharm(item.DefinitionId),
            charm => Change(Inventory.MountCharm(skin, charm))
        );
    }

    private async void Change(Task change)
    {
        // The progress dialog blocks further clicks meanwhile.
        await AsyncDialogs.AsyncComplete(change);
        // The screen may have been destroyed or closed during the wait. If it is still open,
        // ShowCard also brings back the parts that were hidden for the list.
        if (this != null && Screen.IsOpened)
            ShowCard();
    }
}
