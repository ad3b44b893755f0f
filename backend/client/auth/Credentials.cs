namespace Korvanth.Zenk.Auth;

// What the sign-in providers of a device yield, one type for each. All of it is secret: no credential has a text form that shows it.

public interface ICredential;

/// <summary>Names the account outright. For practice players and developers.</summary>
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

/// <summary>An identity that Game Center has signed, and where its key is found.</summary>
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
