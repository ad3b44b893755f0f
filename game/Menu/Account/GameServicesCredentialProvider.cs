using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>Signs in with a private key from the player's data folder. The key is created at the first start.</summary>
public sealed class GameServicesCredentialProvider : CredentialProvider
{
    private static readonly Log _log = Log.GetLogger(nameof(GameServicesCredentialProvider));

    public override CredentialId GetId() => CredentialId.GameServices;

    public override bool IsSupported() => true;

    public override void SignIn(Action<CredentialResult> callback)
    {
        base.SignIn(callback);
        try
        {
            using var key = AccountKey.Load(AccountFile.Path);
            var code = key.CreateAuthCode(ZenkSettings.Instance.ServerKey, App.Current.Clock.GetUtcNow());
            Callback(CredentialResult.Success(new GoogleCredential(code)));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException)
        {
            _log.Error(failure, this);
            var reason = UserFolder.IsDiskFull
                ? Texts.Get("Dialogs/DiskFull")
                : TextUtils.Format(Texts.Get("Auth/KeyUnreadable"), AccountFile.Name);
            Callback(CredentialResult.Error(reason));
        }
    }

    /// <summary>Keeps the key, so that the player can sign in again.</summary>
    public override void SignOut() { }
}
