namespace Korvanth.Vashmere.Main.Store;

/// <summary>Why the store has refused. Players read these names when they ask for help.</summary>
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

/// <summary>How a purchase has ended.</summary>
/// <param name="Internal">The store itself has refused.</param>
public sealed record PurchaseResult(bool Success, PurchaseFailureReason Reason = default, bool Internal = false, string? Message = null);

/// <summary>How the search for earlier purchases has ended.</summary>
/// <param name="Error">null where there was none</param>
public sealed record RestoreResult(bool Success, Exception? Error = null);

/// <param name="HasReceipt">The player has paid and not received it yet.</param>
public sealed record StoreProduct(string Id, bool HasReceipt);
