/*
 * Pairs each pack view with a medal and a store product, then keeps three things in step: the
 * state of the packs, the selected item with its info panel, and the model on the inspection
 * stage. OnInitialize must run first, because it gives the packs their click callback, product id
 * and predecessor's title. Opening recomputes the states from the inventory and then acts as if an
 * item had been clicked, so selection has a single path through OnItemClick. A successful purchase
 * recomputes the states again and moves the selection to the next pack.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Sells five packs for ranked players and shows their items. The packs can only be bought in order.</summary>
public sealed class CompetitiveController : RootPopupTabController<CompetitiveController>
{
    /// <summary>
    /// The order must match that of the pack views, because the two arrays are joined by index,
    /// both when product ids are assigned and when medals are turned into states.
    /// </summary>
    private static readonly InventoryId[] _packIds =
    [
        InventoryId.MedalCompetitiveBronze,
        InventoryId.MedalCompetitiveSilver,
        InventoryId.MedalCompetitiveGold,
        InventoryId.MedalCompetitivePlatinum,
        InventoryId.MedalCompetitiveBrilliant,
    ];

    /// <summary>The packs, in the order in which they can be bought.</summary>
    [Field]
    private CompetitivePack[] _packs = [];

    [Field]
    private InspectManager2 _stage = null!;

    /// <summary>Rotates the model of the selected item.</summary>
    [Field]
    private InspectRotation _inspectRotation = null!;

    [Field]
    private InventoryInspector _inspector = null!;

    [Field]
    private Camera _camera = null!;

    [Field]
    private AimingArea _aimingArea = null!;

    [Field]
    private CanvasRect _interactiveArea = null!;

    [Field]
    private Label _packItemsText = null!;

    [Field]
    private Label _selectedItemText = null!;

    [Field]
    private Label _selectedItemValueText = null!;

    [Field]
    private Label _selectedItemPriceText = null!;

    [Field]
    private ButtonEx _buyButton = null!;

    [Field]
    private Label _unavailablePackText = null!;

    [Field]
    private Label _boughtText = null!;

    /// <summary>
    /// Null while the page is closed. OnItemClick deselects it before it selects another, so one
    /// item at most is highlighted across the packs.
    /// </summary>
    private CompetitivePackItem? _selectedItem;
    /// <summary>
    /// True from the start of a purchase until its callback, so that a second click can't start
    /// another one.
    /// </summary>
    private bool _isBuying;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _stage.Initialize(InspectDisplayMode.FullScreen);
        _inspector.Setup(_interactiveArea, _aimingArea, _camera);
        _buyButton.Clicked += TryBuyItem;
        // Carries each title over to the following pack. The first pack gets the empty string.
        var previousTitle = "";
        foreach (var (pack, id) in _packs.Zip(_packIds))
        {
            pack.Initialize(OnItemClick);
            pack.ProductId = StoreProductIds.GetProductId(id);
            pack.PreviousPackName = previousTitle;
            previousTitle = pack.Title;
        }
    }

    protected override void OnOpen()
    {
        // The states have to be fresh before the next line looks for the available pack.
        UpdatePacks();
        // If the player has all packs, the last one is shown. This needs at least one pack, and at
        // least one item in it.
        var pack = GetCurrentAvailablePack() ?? _packs[^1];
        OnItemClick(pack, pack.Items[0]);
        SoundManager.Instance.StartInspectMusic();
    }

    protected override void OnClose()
    {
        // The selection has to be dropped here: OnItemClick ignores an item that is still
        // selected, so the next opening would show no model for it.
        if (_selectedItem != null)
            _selectedItem.Deselect();
        _selectedItem = null;
        Turn(null);
        _stage.Clear();
        SoundManager.Instance.StopInspectMusic();
    }

    /// <summary>Returns the next pack that the player can buy, or null if they have all.</summary>
    public CompetitivePack? GetCurrentAvailablePack() => _packs.FirstOrDefault(pack => pack.IsAvailable);

    /// <summary>Updates which packs were bought. A pack's medal proves that all packs before it were bought too.</summary>
    private void UpdatePacks()
    {
        // The index is -1 if the player has no medal, and then no pack counts as bought through
        // medals. If the highest medal is the third, the index is 2: packs 0 to 2 are bought, pack
        // 3 is available and pack 4 stays locked.
        var last = Array.LastIndexOf(InventoryManager.Instance.HasInventoryItems(_packIds), true);
        var previous = true;
        for (var i = 0; i < _packs.Length; i++)
        {
            // A pack that was once marked as bought stays so, even if its medal isn't found in the
            // inventory.
            var bought = i <= last || _packs[i].IsBought;
            _packs[i].SetState(bought, previous);
            // Stays false after the first pack that isn't bought, so at most one pack can be
            // available.
            previous &= bought;
        }
    }

    private void OnItemClick(CompetitivePack pack, CompetitivePackItem item)
    {
        if (item.IsSelected)
            return;
        if (_selectedItem != null)
            _selectedItem.Deselect();
        _selectedItem = item;
        item.Select();
        ShowItemInfo(pack, item);
        // Ends a model load that is still running for the item selected before, so that it can't
        // set its target after the new one.
        StopAllRoutines();
        StartRoutine(ShowModel(item));
        SoundManager.Instance.PlayClick();
    }

    private IEnumerator ShowModel(CompetitivePackItem item)
    {
        // Nothing can be turned until the stage has finished with the new item. If it ends up
        // without a current item, the target stays null.
        Turn(null);
        yield return _stage.ShowItem((int)item.Id);
        Turn(_stage.CurrentItem == null ? null : _stage.CurrentItem.ItemTransform);
        _inspector.PlayFadeOut();
    }

    private void Turn(Transform? model)
    {
        _inspectRotation.Target = model;
        _inspector.SetTarget(model);
    }

    private void ShowItemInfo(CompetitivePack pack, CompetitivePackItem item)
    {
        _packItemsText.Text = pack.GetStringItems();
        _selectedItemText.Text = item.FullName;
        _selectedItemValueText.Text = item.ValueText;
        _selectedItemValueText.Color = item.ValueColor;
        // Exactly one of three cases is shown: the hint for a locked pack, the text for a bought
        // one, or button and price for the available one.
        _unavailablePackText.SceneObject.SetActive(!pack.IsAvailable && !pack.IsBought);
        _unavailablePackText.Text = TextUtils.Format(Texts.Get("CompetitiveCollection/AvailableAfter"), pack.PreviousPackName);
        _boughtText.SceneObject.SetActive(pack.IsBought);
        _buyButton.SceneObject.SetActive(pack.IsAvailable);
        _selectedItemPriceText.SceneObject.SetActive(pack.IsAvailable);
        _selectedItemPriceText.Text = pack.GetPrice() is { Length: > 0 } price ? price : "ERROR";
    }

    private void TryBuyItem()
    {
        // The button is shown just for an available pack, and there is at most one, so this is
        // also the pack whose info is on screen.
        if (_isBuying || GetCurrentAvailablePack() is not { } pack)
            return;
        _isBuying = true;
        PurchaseWithDialogs.Buy(
            pack.ProductId,
            isBought =>
            {
                // Cleared after a failure too, so that the player can try again.
                _isBuying = false;
                if (isBought)
                    ShowNextPack();
            },
            AnalyticsEvents.SendCompetitivePurchaseError,
            "Medals/Purchasing"
        );
    }

    private void ShowNextPack()
    {
        var name = ZenkPlayerService.Instance!.Player!.Name;
        Dialogs.Message(Texts.Get("Common/Success"), TextUtils.Format(Texts.Get("Medals/ThanksFor"), name));
        UpdatePacks();
        // With all packs bought, refreshing the info panel is enough: the bought text replaces the
        // button and the price.
        if (GetCurrentAvailablePack() is { } next)
            OnItemClick(next, next.Items[0]);
        else
            ShowItemInfo(_packs[^1], _packs[^1].Items[0]);
    }
}
