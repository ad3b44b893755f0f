using Korvanth.RpcSupport;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Activates a promo code.</summary>
internal static class PromoCode
{
    private static readonly Log _log = Log.GetLogger(nameof(PromoCode));

    /// <returns>
    /// The key of the text with the result, and whether the backend has refused the code. The key is empty if the connection was lost,
    /// because the menu reports that.
    /// </returns>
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
        catch (Exception failure) when (!AsyncDialogs.IsTold(failure))
        {
            _log.Error(failure);
            return ("Dialogs/RequestFailed", false);
        }
        catch (ConnectionFailedException)
        {
            return ("", false);
        }
    }
}
