/*
 * Pairs the tab buttons with their pages once, at initialization. Each opening then decides
 * between the tab bar and the "not available" state, and closing deselects the current tab. The
 * setting is read on opening, so a change made while the marketplace is open shows at the next
 * opening.
 */
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Main.Market;

/// <summary>The marketplace, with pages for all trades and for the player's own requests.</summary>
public sealed class MarketplaceTabController : TabController<MarketplaceTabController>
{
    [Field]
    private SceneObject _notAvailableState = null!;

    [Field]
    private MarketplaceTabBar _marketplaceTabBar = null!;

    [Field]
    private TradesTabController _tradesTabController = null!;

    [Field]
    private OpenRequestsTabController _openRequestsTabController = null!;

    [Field]
    private ClosedRequestsTabController _closedRequestsTabController = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _marketplaceTabBar.Add(_marketplaceTabBar.TradesButton, _tradesTabController);
        _marketplaceTabBar.Add(_marketplaceTabBar.OpenRequestsButton, _openRequestsTabController);
        _marketplaceTabBar.Add(_marketplaceTabBar.ClosedRequestsButton, _closedRequestsTabController);
    }

    protected override void OnOpen()
    {
        // The backend can close the marketplace at any time.
        var isEnabled = ZenkMarketplaceService.Instance?.Settings is { Enabled: true };
        // The flag is also false if the service or its settings are null, so that case looks the
        // same as a disabled marketplace.
        _notAvailableState.SetActive(!isEnabled);
        _marketplaceTabBar.SceneObject.SetActive(isEnabled);
        if (!isEnabled)
            return;
        // Opening starts on the trades page, whichever tab was used last.
        _marketplaceTabBar.Select(_tradesTabController);
        SoundManager.Instance.SetMenuToBackgroundState();
    }

    protected override void OnClose() => _marketplaceTabBar.Deselect();
}
