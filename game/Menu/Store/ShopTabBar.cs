/*
 * Hands out its three buttons read-only, so that ShopMainTabController can register a page for
 * each of them.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

public sealed class ShopTabBar : TabBar
{
    [Field]
    private TabButton _shopButton = null!;

    [Field]
    private TabButton _eventsButton = null!;

    [Field]
    private TabButton _promocodeButton = null!;

    public TabButton ShopButton => _shopButton;
    public TabButton EventsButton => _eventsButton;
    public TabButton PromocodeButton => _promocodeButton;
}
