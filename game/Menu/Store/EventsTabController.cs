/*
 * Gathers three offers on one tab. The competitive button opens a page that is loaded from its own
 * scene on first use, the charms pack opens a popup menu, and the special offer's panel follows an
 * event of its manager. Open subscribes to that event and OnClose unsubscribes, so the panel
 * follows changes just while the tab is open. What is on offer also decides the notification
 * count.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The shop's page for limited offers: competitive packs, a pack of charms, and the special offer.</summary>
public sealed class EventsTabController : TabController<EventsTabController>
{
    /// <summary>
    /// The scene is found by the class name, so renaming the class means renaming the scene too.
    /// </summary>
    private const string CompetitiveScene = nameof(CompetitiveController);

    [Field]
    private InventoryActionPopupMenu _popupMenu = null!;

    [Field]
    private Transform _contentTransform = null!;

    [Field]
    private Button _competitiveButton = null!;

    [Field]
    private ShopItemView _halloweenButton = null!;

    [Field]
    private SpecialOfferPromoController _specialOfferPromo = null!;

    private ZenkInventoryItemDefinition _charmsPackDefinition = null!;

    private static bool HasActiveOffer => SpecialOfferManager.HasInstance && SpecialOfferManager.Instance.HasActiveOffer();

    /// <summary>
    /// The competitive packs always count as one. With an active offer and the charms pack on sale,
    /// the result is 3.
    /// </summary>
    public override int NotificationCount => 1 + (HasActiveOffer ? 1 : 0) + (_halloweenButton.IsVisible ? 1 : 0);

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _competitiveButton.Clicked += OpenCompetitive;
        _charmsPackDefinition = InventoryManager.Instance.GetItemDefinition((int)InventoryId.Halloween2020CharmsPack);
        _halloweenButton.Clicked = OnCharmsPackClick;
        // Read once, so a later change of the sale doesn't show or hide the button.
        var isSold = InventoryManager.Instance.IsSoldForGold(_charmsPackDefinition);
        _halloweenButton.SetVisible(isSold);
        if (isSold)
            _halloweenButton.Bind(_charmsPackDefinition, Currency.Gold);
        _specialOfferPromo.Initialize();
    }

    public override void Open()
    {
        base.Open();
        // The event reports just changes, so the present state has to be applied by hand first.
        OnSpecialOfferChanged();
        SpecialOfferManager.Instance.OffersChanged += OnSpecialOfferChanged;
    }

    /// <summary>
    /// Scrolls back to the start horizontally and keeps the other two coordinates.
    /// </summary>
    protected override void OnOpen() => _contentTransform.LocalPosition = _contentTransform.LocalPosition with { X = 0 };

    protected override void OnClose()
    {
        _specialOfferPromo.Close();
        if (SpecialOfferManager.HasInstance)
            SpecialOfferManager.Instance.OffersChanged -= OnSpecialOfferChanged;
    }

    private void OnSpecialOfferChanged()
    {
        if (HasActiveOffer)
            _specialOfferPromo.OpenIfClosed();
        else
            _specialOfferPromo.CloseAndDeactivate();
        RaiseNotificationCountChanged();
    }

    private void OnCharmsPackClick(PointerEvent e) => _popupMenu.Show(_charmsPackDefinition, e.Position);

    public static void OpenCompetitive()
    {
        if (!InAppManager.Instance.CheckAvailable())
            return;
        // Once the page has been loaded it is reused, so that the scene isn't added a second time.
        if (CompetitiveController.Instance != null)
            CompetitiveController.Instance.OpenIfClosed();
        else
            // Use the runner, because the player may leave this page meanwhile.
            CoroutineRunner.Instance.StartRoutine(LoadCompetitive());
    }

    private static IEnumerator LoadCompetitive()
    {
        var progress = Dialogs.ShowProgress(Texts.Get("Common/PleaseWait"), Texts.Get("Common/Loading"));
        try
        {
            yield return Scenes.LoadAsync(CompetitiveScene, additive: true);
            // The search includes inactive objects, because the page may not be active yet in the
            // newly loaded scene.
            var competitive = Scenes.FindFirst<CompetitiveController>(inactive: true)!;
            // Open depends on what Initialize sets up, so the order matters.
            competitive.Initialize();
            progress.Hide();
            competitive.Open();
        }
        finally
        {
            // Also reached if loading fails, so the progress dialog can't stay on screen. On the
            // normal path it was hidden above and may be gone by now.
            progress.IfAlive()?.Hide();
        }
    }
}
