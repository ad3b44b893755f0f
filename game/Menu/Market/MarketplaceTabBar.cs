/*
 * Exposes the serialized tab buttons as read-only properties, so that the controller can pair them
 * with their pages through the inherited Add.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market;

public sealed class MarketplaceTabBar : TabBar
{
    [Field]
    private TabButton _tradesButton = null!;

    [Field]
    private TabButton _openRequestsButton = null!;

    [Field]
    private TabButton _closedRequestsButton = null!;

    public TabButton TradesButton => _tradesButton;
    public TabButton OpenRequestsButton => _openRequestsButton;
    public TabButton ClosedRequestsButton => _closedRequestsButton;
}
