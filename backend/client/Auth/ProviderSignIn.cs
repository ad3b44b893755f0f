/*
 * ObtainTicket turns a credential into a ticket by choosing the remote service that matches its
 * type. Each branch builds the provider's own message, has FromHere fill in the common fields,
 * adds the device and returns the ticket from the reply. The game, platform, locale and store are
 * fixed for the lifetime of the object, so one instance can serve any of the supported providers.
 * The remote calls block until the reply arrives.
 */
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Auth;

/// <summary>Requests a ticket with the credential of a provider. Every provider has its own encrypted call.</summary>
internal sealed class ProviderSignIn(ClientService client, string gameId, string gameVersion, Platform platform, string locale, Store store)
{
    private readonly TestAuthRemoteService _test = new(client);
    private readonly GoogleAuthRemoteService _google = new(client);
    private readonly FacebookAuthRemoteService _facebook = new(client);
    private readonly GameCenterAuthRemoteService _gameCenter = new(client);
    private readonly AppleIdAuthRemoteService _appleId = new(client);
    private readonly HuaweiAuthRemoteService _huawei = new(client);

    /// <summary>
    /// A new kind of credential needs a remote service above and a branch here. Null matches no
    /// type pattern, so it ends in the same exception as an unknown type, just without a type name.
    /// </summary>
    public string ObtainTicket(ICredential? credential, DeviceInfo? deviceInfo)
    {
        // Without device information the field stays unset in the request, which Protobuf allows
        // for a nested message.
        var device = deviceInfo is { } info ? new Protobuf.DeviceInfo { DeviceId = info.DeviceId, DeviceModel = info.DeviceModel } : null;
        return credential switch
        {
            TokenCredential c => _test
                .EncryptedAuth(new() { AuthTest = FromHere(new AuthTest { Token = c.Token }), DeviceInfo = device }, default)
                .Ticket,
            GoogleCredential c => _google
                .EncryptedAuth(
                    new() { AuthGoogle = FromHere(new AuthGoogle { AuthCode = c.ServerAuthCode }), DeviceInfo = device },
                    default
                )
                .Ticket,
            FacebookCredential c => _facebook
                .EncryptedAuth(new() { AuthFacebook = FromHere(new AuthFacebook { Token = c.Token }), DeviceInfo = device }, default)
                .Ticket,
            GameCenterCredential c => _gameCenter
                .EncryptedAuth(new() { AuthGameCenter = FromHere(Identity(c)), DeviceInfo = device }, default)
                .Ticket,
            AppleCredential c => _appleId
                .EncryptedAuth(
                    new()
                    {
                        AuthAppleId = FromHere(new AuthAppleId { IdentityToken = c.IdentityToken, DefaultName = c.DefaultName }),
                        DeviceInfo = device,
                    },
                    default
                )
                .Ticket,
            HuaweiCredential c => _huawei
                .EncryptedAuth(new() { AuthHuawei = FromHere(new AuthHuawei { IdToken = c.IdToken }), DeviceInfo = device }, default)
                .Ticket,
            // Only mentions the type, because the text form may contain the secret.
            _ => throw new NotSupportedException($"Credential {credential?.GetType().Name} not supported"),
        };
    }

    /// <summary>
    /// Protobuf keeps bytes in an immutable ByteString, so both arrays are copied and must not be
    /// null. The strings were already checked by the constructor of the credential.
    /// </summary>
    private static AuthGameCenter Identity(GameCenterCredential credential) =>
        new()
        {
            PlayerId = credential.PlayerId,
            BundleId = credential.BundleId,
            PublicKeyUrl = credential.PublicKeyUrl,
            Signature = ByteString.CopyFrom(credential.Signature),
            Salt = ByteString.CopyFrom(credential.Salt),
            Timestamp = credential.Timestamp,
            DefaultName = credential.DefaultName,
        };

    /// <summary>Adds the data that all kinds of sign-in have in common. The fields have the same names.</summary>
    private T FromHere<T>(T auth)
        where T : IMessage
    {
        // The names are those in the Protobuf schema, not the C# properties. A message for a new
        // provider must have all five fields under exactly these names, or the lookup gives null
        // and the sign-in fails at run time, not when compiling.
        Set("gameId", gameId);
        Set("gameVersion", gameVersion);
        // The field has the generated enum type, so the client's own enum is mapped first. The
        // same goes for the store.
        Set("platform", EnumMapper<Protobuf.Platform, Platform>.ToProto(platform));
        Set("locale", locale);
        Set("store", EnumMapper<Protobuf.Store, Store>.ToProto(store));
        // The same object that was passed in, now completed, so the call can stand inside the
        // initializer of the request.
        return auth;

        // Goes through the descriptor because IMessage, the only thing known about T, does not
        // expose these fields as properties.
        void Set(string field, object value) => auth.Descriptor.FindFieldByName(field).Accessor.SetValue(auth, value);
    }
}
