namespace Korvanth.Vashmere.Main.Store;

/// <summary>Why a purchase has failed. Players see these names in the error message.</summary>
public enum PurchaseFailureReason
{
    PurchasingUnavailable = 0,
    ExistingPurchasePending = 1,
    ProductUnavailable = 2,
    SignatureInvalid = 3,
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7,
}

/// <summary>The result of a purchase.</summary>
/// <param name="Internal">True if the store itself has failed, and not the backend.</param>
public sealed record PurchaseResult(bool Success, PurchaseFailureReason Reason = default, bool Internal = false, string? Message = null);

/// <summary>The result of restoring earlier purchases.</summary>
/// <param name="Error">Null if there was no error.</param>
public sealed record RestoreResult(bool Success, Exception? Error = null);

/// <param name="HasReceipt">True if the player has bought the product but not received it yet.</param>
public sealed record StoreProduct(string Id, bool HasReceipt);
