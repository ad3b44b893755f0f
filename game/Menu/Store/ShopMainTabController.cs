/*
 * Pairs each button of the tab bar with its page once in OnInitialize, then switches pages only
 * through the bar. Opening the shop selects the page with cases, and closing it deselects the
 * current page.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The shop, with pages for cases, limited offers and promo codes.</summary>
public sealed class ShopMainTabController : TabController<ShopMainTabController>
{
    [Field]
    private ShopTabBar _shopTabBar = null!;

    [Field]
    private ShopTabController _shopTabController = null!;

    [Field]
    private EventsTabController _eventsTabController = null!;

    [Field]
    private PromocodeTabController _promocodeTabController = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _shopTabBar.Add(_shopTabBar.ShopButton, _shopTabController);
        _shopTabBar.Add(_shopTabBar.EventsButton, _eventsTabController);
        _shopTabBar.Add(_shopTabBar.PromocodeButton, _promocodeTabController);
    }

    protected override void OnOpen()
    {
        SoundManager.Instance.SetMenuToBackgroundState();
        _shopTabBar.Select(_shopTabController);
    }

    protected override void OnClose() => _shopTabBar.Deselect();

    /// <summary>
    /// Call it after the shop has opened, because OnOpen selects the page with cases and would
    /// replace this choice.
    /// </summary>
    public void ShowEventsTab() => _shopTabBar.Select(_eventsTabController);
}
