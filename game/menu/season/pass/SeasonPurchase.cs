using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>Buys something of the season while the player waits, and tells them what went wrong.</summary>
internal static class SeasonPurchase
{
    /// <param name="ended">with whether it was bought</param>
    /// <param name="countFailure">for the statistics; not called when the player has changed their mind</param>
    public static void Buy(string productId, Action<bool> ended, Action<Enum> countFailure)
    {
        var waiting = Dialogs.ShowProgress(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        InAppManager.Instance.Purchase(
            productId,
            result =>
            {
                waiting.IfAlive()?.Hide();
                ended(result.Success);
                if (result.Success || result.Reason == PurchaseFailureReason.UserCancelled)
                    return;
                var details = $"{result.Reason} ({result.Message})" + (result.Internal ? " (Internal)" : "");
                Dialogs.Message(Texts.Get("Common/RequestFailed"), TextUtils.Format(Texts.Get("Inventory/InAppErrorProcess"), details));
                countFailure(result.Reason);
            }
        );
    }
}
