/*
 * Turns the closing reason of a request into an error dialog, or into nothing when there is no
 * failure to report.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market.Requests;

public static class MarketplaceRequestMessages
{
    /// <summary>Tells the player why a request has failed. Shows nothing if it succeeded or was cancelled.</summary>
    public static void ShowClosingReason(PlayerRequestClosedEventArgs e)
    {
        if (e.Request.Reason is ZenkMarketplaceClosingReason.SuccessTransaction or ZenkMarketplaceClosingReason.Cancelled)
            return;
        // Two reasons have a text of their own. All others fall through to the general one, so a
        // reason added later still gives the player a message.
        var term = e.Request.Reason switch
        {
            ZenkMarketplaceClosingReason.NotEnoughFunds => "Marketplace/NotEnoughFundsReason",
            ZenkMarketplaceClosingReason.SaleRequestNotFound => "Marketplace/SaleRequestNotFoundReason",
            _ => "Dialogs/RequestFailed",
        };
        Dialogs.Message(Texts.Get("Common/Error"), Texts.Get(term));
    }
}
