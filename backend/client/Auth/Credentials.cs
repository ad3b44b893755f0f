namespace Korvanth.Zenk.Auth;

// The credentials of the sign-in providers. They are secret, so they have no text form that could be logged.

public interface ICredential;

/// <summary>Names the account directly. For bots and developers.</summary>
public sealed class TokenCredential(string token) : ICredential
{
    public string Token { get; } = token;
}

/// <summary>A code that the backend accepts once.</summary>
public sealed class GoogleCredential : ICredential
{
    public string ServerAuthCode { get; }

    public GoogleCredential(string serverAuthCode) => ServerAuthCode = Credential.Require(serverAuthCode, nameof(serverAuthCode));
}

public sealed class FacebookCredential(string token) : ICredential
{
    public string Token { get; } = token;
}

/// <summary>An identity signed by Game Center, and the address of its public key.</summary>
public sealed class GameCenterCredential : ICredential
{
    public string PlayerId { get; }
    public string BundleId { get; }
    public string PublicKeyUrl { get; }
    public byte[] Signature { get; }
    public long Timestamp { get; }
    public byte[] Salt { get; }
    public string DefaultName { get; }

    public GameCenterCredential(
        string playerId,
        string bundleId,
        string publicKeyUrl,
        byte[] signature,
        long timestamp,
        byte[] salt,
        string defaultName
    )
    {
        PlayerId = Credential.Require(playerId, nameof(playerId));
        BundleId = Credential.Require(bundleId, nameof(bundleId));
        PublicKeyUrl = Credential.Require(publicKeyUrl, nameof(publicKeyUrl));
        DefaultName = Credential.Require(defaultName, nameof(defaultName));
        (Signature, Timestamp, Salt) = (signature, timestamp, salt);
    }
}

public sealed class AppleCredential(string identityToken, string defaultName) : ICredential
{
    public string IdentityToken { get; } = identityToken;
    public string DefaultName { get; } = defaultName;
}

public sealed class HuaweiCredential(string idToken) : ICredential
{
    public string IdToken { get; } = idToken;
}

internal static class Credential
{
    public static string Require(string value, string name) => string.IsNullOrEmpty(value) ? throw new ArgumentNullException(name) : value;
}
