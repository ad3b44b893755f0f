/*
 * Fills a fixed set of shop views with items and prices when the page is initialized. SetUp looks
 * up the definition for an id, binds it to its view and makes a click open the shared popup menu
 * for that item. Opening the page again only scrolls it back to the start, so names and prices
 * stay as they were first bound.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The shop's page that sells cases, boxes and a pack of stickers.</summary>
public sealed class ShopTabController : TabController<ShopTabController>
{
    [Field]
    private InventoryActionPopupMenu _popupMenu = null!;

    [Field]
    private ShopItemView _originCaseView = null!;

    [Field]
    private ShopItemView _originBoxView = null!;

    [Field]
    private ShopItemView _furiousCaseView = null!;

    [Field]
    private ShopItemView _furiousBoxView = null!;

    [Field]
    private ShopItemView _rivalCaseView = null!;

    [Field]
    private ShopItemView _rivalBoxView = null!;

    [Field]
    private ShopItemView _fableCaseView = null!;

    [Field]
    private ShopItemView _fableBoxView = null!;

    [Field]
    private ShopItemView _scorpionCaseView = null!;

    [Field]
    private ShopItemView _scorpionBoxView = null!;

    [Field]
    private ShopItemView _rainbowSickerPackView = null!;

    [Field]
    private CanvasRect _contentTransform = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // The origin items are optional. If the case is not sold for gold, the parent object of
        // its view is hidden, and neither origin view gets a price or a click handler.
        if (InventoryManager.Instance.IsSoldForGold(InventoryManager.Instance.GetItemDefinition((int)InventoryId.OriginCase)))
        {
            SetUp(_originCaseView, InventoryId.OriginCase, Currency.Gold);
            SetUp(_originBoxView, InventoryId.OriginBox, Currency.Coins);
        }
        else
            _originCaseView.Transform.Parent!.SceneObject.SetActive(false);
        // In each pair the case shows its gold price and the box its price in coins.
        SetUp(_furiousCaseView, InventoryId.FuriousCase, Currency.Gold);
        SetUp(_furiousBoxView, InventoryId.FuriousBox, Currency.Coins);
        SetUp(_rivalCaseView, InventoryId.RivalCase, Currency.Gold);
        SetUp(_rivalBoxView, InventoryId.RivalBox, Currency.Coins);
        SetUp(_fableCaseView, InventoryId.FableCase, Currency.Gold);
        SetUp(_fableBoxView, InventoryId.FableBox, Currency.Coins);
        SetUp(_scorpionCaseView, InventoryId.ScorpionCase, Currency.Gold);
        SetUp(_scorpionBoxView, InventoryId.ScorpionBox, Currency.Coins);
        SetUp(_rainbowSickerPackView, InventoryId.RainbowStickerPack, Currency.Gold);
    }

    /// <summary>
    /// The currency only selects which entry of BuyPrice the view displays; the popup menu receives
    /// the definition without it.
    /// </summary>
    private void SetUp(ShopItemView view, InventoryId id, Currency currency)
    {
        var definition = InventoryManager.Instance.GetItemDefinition((int)id);
        view.Bind(definition, currency);
        // Assigns the handler instead of adding one, so setting up a view again would replace its
        // old item. The menu appears at the position of the click.
        view.Clicked = e => _popupMenu.Show(definition, e.Position);
    }

    /// <summary>
    /// Resets only X, which keeps the vertical position from the layout.
    /// </summary>
    protected override void OnOpen() => _contentTransform.LocalPosition = _contentTransform.LocalPosition with { X = 0 };

    protected override void OnClose() { }
}
