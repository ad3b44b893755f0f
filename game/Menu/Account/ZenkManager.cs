/*
 * Leads the menu from the choice of a backend to a usable connection. Initialize leads to Begin,
 * which creates the client if there is none and then calls Connect; listeners learn the outcome
 * through the events. After a failure, a dialog usually offers the next step, so the player sets
 * the pace of new attempts. Awaited calls can outlast the menu, which is why several methods
 * compare this with null before they go on. A ban or kick ends the connection and quits the game.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Main.Account;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Events;
using DisconnectCause = Korvanth.RpcSupport.DisconnectCause;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Connects the menu to the backend: it finds or starts the server, signs the player in, and reconnects after the connection was lost.
/// After a match the player is still signed in, so the menu continues with the same connection.
/// </summary>
public sealed class ZenkManager : Component
{
    private const float QuitDelay = 5;

    private static readonly Log _log = Log.GetLogger(nameof(ZenkManager));
    private static readonly PerApp<ZenkManager?> _instance = new();

    public event Action? Connected;
    public event Action? Reconnected;
    public event Action? ConnectionLost;
    public event Action? SignedOut;

    [Field]
    private SplashScreen _splashScreen = null!;

    [Field]
    private AccountManager _accountManager = null!;

    [Field]
    private ZenkEnvironmentSelectView _environmentSelectView = null!;

    [Field]
    private GamePages _pages = null!;

    private bool _isReconnecting;

    /// <summary>Null outside the menu.</summary>
    public static ZenkManager? Instance => _instance.Value;

    /// <summary>Starts the connection. Call it once, after subscribing to the events.</summary>
    public void Initialize()
    {
        // Outside test builds the backend is fixed. Test builds wait here until one is chosen.
        if (!ApplicationManager.TestBuild)
        {
            Begin(ZenkEnvironment.Production);
            return;
        }
        _environmentSelectView.EnvironmentSelected = environment =>
        {
            _environmentSelectView.Hide();
            Begin(environment);
        };
        _environmentSelectView.Show();
    }

    /// <summary>
    /// Nobody can await this method, so it shows its failures itself. The dialog's button calls it
    /// again with the same environment.
    /// </summary>
    private async void Begin(ZenkEnvironment environment)
    {
        try
        {
            // After a match the client already exists. Skipping the setup also avoids subscribing
            // to the ban and kick events twice.
            if (!ZenkPlayerApi.IsInitialized)
                await InitClient(environment);
        }
        catch (Exception failure) when (this != null)
        {
            _log.Error(failure, this);
            var reason = failure switch
            {
                // Says what is wrong with join.json.
                InvalidDataException => failure.Message,
                _ when UserFolder.IsDiskFull => Texts.Get("Dialogs/DiskFull"),
                _ => Texts.Get("Dialogs/NoServer"),
            };
            Dialogs.Message(Texts.Get("Dialogs/ConnectionFailed"), reason, () => Begin(environment));
            return;
        }
        // The menu may have been destroyed during the await. OnDestroyed has then already run and
        // could not undo the registrations below.
        if (this == null)
            return;
        // All of this comes before Connect, which can raise Connected at once; listeners can then
        // already use Instance.
        ZenkPlayerApi.Instance.ConnectionFailedEvent.AddListener(OnConnectionFailed);
        _instance.Value = this;
        AsyncDialogs.IsLostConnectionTold = true;
        Connect();
    }

    private async Task InitClient(ZenkEnvironment environment)
    {
        _splashScreen.SetProgressText(Texts.Get("Auth/Connecting"));
        var home = HomeServer.Current ?? throw new InvalidOperationException("Nobody has said where the backend is.");
        // The server is opened on a worker thread, so the menu keeps running meanwhile.
        BackendLifeline.Begin(environment, HomeServer.Join(await Task.Run(home.Open)));
        // Never unsubscribed, because a ban also has to end a running match.
        var player = ZenkPlayerService.Instance!;
        player.PlayerBannedEvent.AddListener(OnPlayerBanned);
        player.PlayerKickedEvent.AddListener(OnPlayerKicked);
        player.DeviceBannedEvent.AddListener(OnDeviceBanned);
    }

    protected override void OnDestroyed()
    {
        // If the menu closes before a backend was chosen, there may be no client to unsubscribe
        // from.
        if (ZenkPlayerApi.IsInitialized)
            ZenkPlayerApi.Instance.ConnectionFailedEvent.RemoveListener(OnConnectionFailed);
        // Only the registered manager clears the shared state. One that never got through Begin,
        // or that a newer one has replaced, leaves it alone.
        if (!ReferenceEquals(_instance.Value, this))
            return;
        _instance.Value = null;
        AsyncDialogs.IsLostConnectionTold = false;
    }

    /// <summary>Signs in, reconnects, or continues with the open connection.</summary>
    public void Connect()
    {
        if (!ZenkPlayerApi.Instance.IsAuthenticated)
            SignIn();
        else if (ZenkPlayerApi.Instance.IsConnectedAndReady)
        {
            // Connected does not wait for the answer to this update.
            AsyncDialogs.Forget(ZenkPlayerService.Instance!.UpdateTimeInGame());
            Raise(Connected);
        }
        else
            Reconnect();
    }

    public void SignIn() => _accountManager.SignIn(OnAccountSignIn);

    public void SignInNew() => _accountManager.SignInNew(OnAccountSignIn);

    public CredentialId GetAccountId() => _accountManager.GetAccountId();

    /// <summary>
    /// Receives the credential from AccountManager. Connected follows only if the backend accepts
    /// the sign-in and the menu still exists.
    /// </summary>
    private async void OnAccountSignIn(ICredential credential)
    {
        _log.Info($"OnAccountSignIn {credential.GetType().Name}");
        _splashScreen.SetProgressText(Texts.Get("Dialogs/LoadingPlayerProfile"));
        try
        {
            ZenkEngineApi.SetZenkIp();
            var device = new Korvanth.Zenk.DeviceInfo { DeviceId = Device.Id, DeviceModel = Device.Model };
            await ZenkPlayerApi.Instance.SignInAsync(credential, device);
        }
        catch (Exception failure)
        {
            if (this != null)
                ShowSignInFailure(failure);
            return;
        }
        if (this != null)
            Raise(Connected);
    }

    /// <summary>
    /// Chooses the text and the next step by the kind of failure. SignIn tries again with the last
    /// kind of sign-in if it is known, while SignInNew forgets that kind and lets the player
    /// choose.
    /// </summary>
    private void ShowSignInFailure(Exception failure)
    {
        switch (failure)
        {
            case ConnectionFailedException:
                // On the first evening, the address may be wrong.
                var reason = HomeServer.Current?.Friend is { } friend
                    ? TextUtils.Format(Texts.Get("Dialogs/FriendDoesNotAnswer"), friend.Host)
                    : RpcErrorText.GetMessage(failure);
                Tell("Dialogs/ConnectionFailed", reason, SignIn);
                break;
            case GoogleBadRequestRpcException or GoogleInvalidCodeRpcException or GoogleCodeAlreadyRedeemedRpcException:
                Report(failure);
                Tell("Dialogs/ConnectionFailed", Texts.Get("Auth/GameServicesServerError"), SignInNew);
                break;
            case AuthenticationFailedRpcException:
                Tell("Dialogs/ConnectionFailed", RpcErrorText.GetMessage(failure), SignInNew);
                break;
            case PlayerIsBannedRpcException ban:
                var details = $"reason: {ban.GetReason()}, banCode: {ban.GetBanCode()} \nid: {ban.GetUid()}";
                Tell("Common/Error", $"{Texts.Get("Auth/YouAccountIsBanned")} \n{details}", SignIn);
                break;
            case DeviceIsBannedRpcException:
                Tell("Common/Error", Texts.Get("Auth/YouDeviceIsBanned"), SignIn);
                break;
            case WrongVersionRpcException or RpcException { Code: RpcException.UnknownCall }:
                // The label follows HasStore, because OpenStorePage quits the game if it can't
                // open a store.
                Dialogs.Message(
                    Texts.Get("Common/Attention"),
                    Texts.Get(HomeServer.Current?.Friend == null ? "Dialogs/OtherVersionIsOpen" : "Dialogs/OtherVersion"),
                    Texts.Get(_pages.HasStore ? "Common/Download" : "Pause/Quit"),
                    OpenStorePage
                );
                break;
            case RpcException { Code: RpcException.ServerFull }:
                EmojiDialog.Instance.ShowServerOverloaded(SignIn);
                break;
            case RpcException { Code: 1006 } refusal:
                Tell("Common/Attention", RpcErrorText.GetMessage(refusal), OpenStorePage);
                break;
            // Passes no next step, so no new attempt starts from this dialog.
            case RpcException { Code: 1501 }:
                Tell("Common/Attention", Texts.Get("Auth/AuthMethodUnavailable"), null);
                break;
            default:
                Report(failure);
                Tell("Common/Error", RpcErrorText.GetMessage(failure), SignInNew);
                break;
        }
    }

    private static void Tell(string title, string message, Action? next) => Dialogs.Message(Texts.Get(title), message, next);

    /// <summary>
    /// Analytics gets only the name of the exception's type; the log gets the whole exception.
    /// </summary>
    private void Report(Exception failure)
    {
        AnalyticsEvents.SendAuthError(failure.GetType().Name);
        _log.Error(failure, this);
    }

    private void OpenStorePage()
    {
        if (!_pages.OpenStore())
            App.Current.Quit();
    }

    /// <summary>
    /// AccountManager.SignOut throws if nobody is signed in. The logout and SignedOut are then
    /// skipped, although the search has already been stopped.
    /// </summary>
    public async Task SignOutAsync()
    {
        await MatchSearch.Stop();
        _accountManager.SignOut();
        await ZenkPlayerApi.Instance.LogoutAsync();
        Raise(SignedOut);
    }

    /// <summary>
    /// Raises ConnectionLost even while an attempt to reconnect is running; Reconnect then returns
    /// at once.
    /// </summary>
    private void OnConnectionFailed(DisconnectCause cause)
    {
        Raise(ConnectionLost);
        Reconnect();
    }

    /// <summary>Tries to reconnect once. After a failure the player decides when to try again.</summary>
    public async void Reconnect()
    {
        if (_isReconnecting || BackendLifeline.HasEnded)
            return;
        _isReconnecting = true;
        var title = Texts.Get("Dialogs/ConnectionHasBeenLost");
        try
        {
            await AsyncDialogs.AwaitWithView(Dialogs.Show(title, Texts.Get("Dialogs/TryingToReconnect")), BackendLifeline.Reconnect());
        }
        catch (Exception failure)
        {
            // Has to be cleared before the dialog opens, because its button calls Reconnect, which
            // would otherwise return without doing anything.
            _isReconnecting = false;
            if (this == null)
                return;
            // An expired ticket never becomes valid again.
            if (failure is TicketExpiredRpcException)
            {
                SignInAgain();
                return;
            }
            // A failed connection is an expected outcome here and is only shown. Other failures
            // are logged too.
            if (failure is not ConnectionFailedException)
                _log.Error(failure, this);
            Dialogs.Message(title, RpcErrorText.GetMessage(failure), Reconnect);
            return;
        }
        _isReconnecting = false;
        if (this != null)
            Raise(Reconnected);
    }

    /// <summary>
    /// Leaves the stored kind of sign-in alone, so SignIn can use it again without asking the
    /// player.
    /// </summary>
    private async void SignInAgain()
    {
        await ZenkPlayerApi.Instance.LogoutAsync();
        if (this != null)
            SignIn();
    }

    /// <summary>Raises an event. If a listener fails, the player sees an error instead of an endless splash screen, and can try again.</summary>
    private void Raise(Action? happened)
    {
        try
        {
            happened?.Invoke();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
            // Connect checks the state afresh. If the connection is still open, it raises
            // Connected, so listeners that had already succeeded can run a second time.
            Tell("Common/Error", failure.Message, Connect);
        }
    }

    private static void OnPlayerBanned(PlayerBannedEventArgs ban) =>
        End("Common/Error", $"{Texts.Get("Auth/YouAccountIsBanned")} \nreason: {ban.Message}, banCode: {ban.BanCode}");

    private static void OnPlayerKicked(PlayerKickedEventArgs kick) => End("Common/Warning", kick.Message);

    private static void OnDeviceBanned(DeviceBannedEventArgs _) => End("Common/Error", Texts.Get("Auth/YouDeviceIsBanned"));

    /// <summary>
    /// Quits when the player answers the message or when QuitDelay, five seconds, has passed,
    /// whichever comes first. Waiting for the answer alone would let a banned player stay by
    /// leaving the dialog open.
    /// </summary>
    private static void End(string title, string message)
    {
        BackendLifeline.End();
        Tell(title, message, App.Current.Quit);
        // Blocks the controls of a running match. Elsewhere there may be none, hence the null
        // check.
        PlayerControls.Instance.IfAlive()?.AddControlsBlocker(title);
        _ = QuitAfterDelay().AsTask();
    }

    private static IEnumerator QuitAfterDelay()
    {
        yield return new WaitSeconds(QuitDelay);
        App.Current.Quit();
    }
}
