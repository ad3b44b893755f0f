/*
 * Offers packs of levels as in-app purchases, each pack tying a view to a count and a product id.
 * OnInitialize connects the views, OnOpen sets the prices, and OnFrame keeps the buttons up to
 * date. A click starts a purchase, and _purchaseInProgress then blocks all packs and the close
 * button until the result arrives.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Sells levels to owners of the gold pass. A pack is disabled if it contains more levels than are left.</summary>
public sealed class BattlePassBuyLevelsController : PopupTabController<BattlePassBuyLevelsController>
{
    /// <summary>
    /// Matched by position with the views and product ids in Packs, so all three must keep the same
    /// order. The third view, _get25LevelView, sells 10 levels.
    /// </summary>
    private static readonly int[] _counts = [1, 5, 10, 20];

    [Field]
    private BattlePassBuyLevelView _get1LevelView = null!;

    [Field]
    private BattlePassBuyLevelView _get10LevelView = null!;

    [Field]
    private BattlePassBuyLevelView _get25LevelView = null!;

    [Field]
    private BattlePassBuyLevelView _get50LevelView = null!;

    /// <summary>
    /// True from the click on a pack until the purchase reports its result.
    /// </summary>
    private bool _purchaseInProgress;

    /// <summary>
    /// Called only after a successful purchase.
    /// </summary>
    public Action? LevelsBought { get; set; }

    public float FadeAlpha => CanvasGroup!.Alpha;

    // The field names don't fit the current sizes of the packs.
    private IEnumerable<(BattlePassBuyLevelView View, int Count, string ProductId)> Packs =>
        ((BattlePassBuyLevelView[])[_get1LevelView, _get10LevelView, _get25LevelView, _get50LevelView]).Zip(
            _counts,
            StoreProductIds.FourYearLevels
        );

    protected override void OnInitialize()
    {
        base.OnInitialize();
        foreach (var (view, count, productId) in Packs)
        {
            view.SetCount(count);
            view.Clicked = () => BuyInApp(productId);
        }
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        foreach (var (view, _, productId) in Packs)
            view.SetPrice(productId);
        UpdateButtons();
    }

    public override void CloseFromButton()
    {
        // Keeps the popup open while a purchase is running.
        if (!_purchaseInProgress)
            base.CloseFromButton();
    }

    /// <summary>Updates the buttons every frame, because the backend can raise the player's level at any time.</summary>
    protected override void OnFrame()
    {
        if (IsOpened)
            UpdateButtons();
    }

    private void UpdateButtons()
    {
        foreach (var (view, count, _) in Packs)
            view.SetInteractable(!_purchaseInProgress && GameEventManager.Instance.CanBuyLevels(count));
    }

    private void BuyInApp(string productId)
    {
        // Set before the purchase starts, so that even an immediate result finds it set and clears
        // it last.
        _purchaseInProgress = true;
        PurchaseWithDialogs.Buy(
            productId,
            isBought =>
            {
                // Cleared for failed purchases too, or the popup would stay blocked. It comes
                // before LevelsBought, so the handler can already use the popup again.
                _purchaseInProgress = false;
                if (isBought)
                    LevelsBought?.Invoke();
            },
            AnalyticsEvents.SendPassLevelsPurchaseError
        );
    }
}

/// <summary>
/// One pack in the popup. The button looks up Clicked at the moment of the click, so the handler
/// can be assigned after the view is created.
/// </summary>
public sealed class BattlePassBuyLevelView : View
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _localizedPriceText = null!;

    [Field]
    private Label _countText = null!;

    public Action? Clicked { get; set; }

    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetCount(int count) => _countText.Text = $"+{count}";

    public void SetPrice(string productId) => _localizedPriceText.Text = InAppManager.Instance.GetLocalizedPrice(productId);

    public void SetInteractable(bool interactable) => _button.Interactable = interactable;
}
