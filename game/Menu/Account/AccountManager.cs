using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Auth;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>Gets a credential for the player. It uses the last kind of sign-in if it is known, and otherwise lets the player choose.</summary>
public sealed class AccountManager : Component
{
    /// <summary>The key under which the kind of the last sign-in is stored.</summary>
    public const string CredentialProvider = "CredentialPovider";

    // The player stays signed in during a match, when the providers of the menu are gone.
    private static readonly PerApp<CredentialId> _current = new();

    /// <summary>True after a sign-out or a failed sign-in. The next sign-in then waits for the player's choice.</summary>
    private static readonly PerApp<bool> _asks = new();

    [Field]
    private SplashScreen _splashScreen = null!;

    [Field]
    private AccountSelectView _signInView = null!;

    private Dictionary<CredentialId, CredentialProvider> _providers = [];
    private Action<ICredential>? _callback;
    private bool _isInitialized;

    public static CredentialId GetLastSignInAccount() =>
        Enum.TryParse<CredentialId>(LocalStore.GetText(CredentialProvider), out var id) && Enum.IsDefined(id) ? id : CredentialId.None;

    public static void SetLastSignInAccount(CredentialId id)
    {
        LocalStore.SetText(CredentialProvider, id.ToString());
        LocalStore.Flush();
    }

    public static void ClearLastSignInAccount() => LocalStore.Delete(CredentialProvider);

    public CredentialId GetAccountId() => _current.Value;

    private void Init()
    {
        if (_isInitialized)
            return;
        _providers = GetComponents<CredentialProvider>().ToDictionary(provider => provider.GetId());
        _signInView.Initialize([.. Supported.Select(provider => provider.GetId())]);
        _signInView.ClickHandler = id => SignInWith(_providers[id]);
        _isInitialized = true;
    }

    private IEnumerable<CredentialProvider> Supported => _providers.Values.Where(provider => provider.IsSupported());

    /// <param name="callback">Receives the credential. It is not called after a failure: then the player chooses again.</param>
    public void SignIn(Action<ICredential> callback)
    {
        Init();
        _callback = callback;
        _splashScreen.SetProgressText("");
        if (_providers.TryGetValue(GetLastSignInAccount(), out var last))
            SignInWith(last);
        else if (!_asks.Value && Supported.ToArray() is [var only])
            SignInWith(only);
        else
            _signInView.Show();
    }

    /// <summary>Lets the player choose, even if the last kind of sign-in is known.</summary>
    public void SignInNew(Action<ICredential> callback)
    {
        ClearLastSignInAccount();
        _asks.Value = true;
        SignIn(callback);
    }

    private void SignInWith(CredentialProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        _signInView.Hide();
        _splashScreen.SetProgressText(Texts.Get("Auth/Connecting"));
        provider.SignIn(result => OnResult(provider, result));
    }

    private void OnResult(CredentialProvider provider, CredentialResult result)
    {
        _splashScreen.SetProgressText("");
        if (result.Credential is { } credential)
        {
            (_current.Value, _asks.Value) = (provider.GetId(), false);
            SetLastSignInAccount(provider.GetId());
            var callback = _callback;
            _callback = null;
            callback?.Invoke(credential);
            return;
        }
        ClearLastSignInAccount();
        var message = result.IsCanceled ? Texts.Get("Auth/SignInCanceled") : result.ErrorMsg ?? Texts.Get("Dialogs/RequestFailed");
        Dialogs.Message(Texts.Get($"Auth/{provider.GetId()}"), message, () => SignInNew(_callback!));
    }

    public void SignOut()
    {
        if (_current.Value == CredentialId.None)
            throw new InvalidOperationException("Are you sign in?");
        Init();
        ClearLastSignInAccount();
        _providers[_current.Value].SignOut();
        (_current.Value, _asks.Value) = (CredentialId.None, true);
    }
}
