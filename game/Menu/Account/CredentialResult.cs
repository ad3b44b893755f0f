/*
 * Carries the outcome of a sign-in from a provider to AccountManager. The constructor is private,
 * so results come from the three factories, which never combine a credential with an error.
 */
using Korvanth.Zenk.Auth;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>The result of a sign-in: a credential, an error or a cancellation.</summary>
public sealed class CredentialResult
{
    private CredentialResult(ICredential? credential, string? errorMsg, bool isCanceled) =>
        (Credential, ErrorMsg, IsCanceled) = (credential, errorMsg, isCanceled);

    public ICredential? Credential { get; }
    public string? ErrorMsg { get; }
    public bool IsSuccess => Credential != null;
    public bool IsCanceled { get; }

    public static CredentialResult Success(ICredential credential) => new(credential, null, false);

    /// <summary>
    /// If the message is null, AccountManager shows a general text.
    /// </summary>
    public static CredentialResult Error(string? message) => new(null, message, false);

    public static CredentialResult Canceled() => new(null, null, true);
}
