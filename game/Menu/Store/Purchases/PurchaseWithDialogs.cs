using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Buys a product in the store, with a progress dialog and an error message.</summary>
internal static class PurchaseWithDialogs
{
    /// <param name="ended">Runs when the purchase has ended. Receives whether it was successful.</param>
    /// <param name="countFailure">Reports a failure to the analytics. It is not called if the player has cancelled the purchase.</param>
    public static void Buy(string productId, Action<bool> ended, Action<Enum> countFailure, string titleTerm = "Dialogs/Processing")
    {
        if (StoreProductIds.GetGold(productId) == 0 && !ZenkSettingsService.Instance!.GetBoolSetting(SettingKeys.SellsPacks, true))
        {
            Dialogs.Message(Texts.Get("Common/Attention"), Texts.Get("Store/NoPacks"));
            ended(false);
            return;
        }
        var progress = Dialogs.ShowProgress(Texts.Get(titleTerm), Texts.Get("Common/PleaseWait"));
        InAppManager.Instance.Purchase(
            productId,
            result =>
            {
                progress.IfAlive()?.Hide();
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
