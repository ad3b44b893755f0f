using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Hands in a code that the player has typed.</summary>
internal static class PromoCode
{
    /// <returns>The text that says how it went, and whether the code was the reason if it failed.</returns>
    public static async Task<(string Term, bool IsRefused)> Activate(string code)
    {
        try
        {
            await ZenkInventoryService.Instance!.ActivateCoupon(code);
            return ("Common/Success", false);
        }
        catch (ActiveCouponNotFoundRpcException)
        {
            return ("Promocode/NotFound", true);
        }
        catch (CouponHasAlreadyActivatedRpcException)
        {
            return ("Promocode/AlreadyActivated", true);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, nameof(PromoCode));
            return ("Dialogs/RequestFailed", false);
        }
    }
}
