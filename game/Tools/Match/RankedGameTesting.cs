/*
 * Lets a developer pick a test account, sign in with it and then play, rejoin or abandon ranked
 * matches. Selecting an account creates the ranked managers, starts the ban countdown and
 * subscribes to stats updates. From then on RefreshState derives the buttons and the status line
 * from the managers, whether the call comes from the countdown, a stats update, matchmaking
 * progress or a click. Play ends in the inherited StartMatch, and after the match the scene named
 * here is loaded again.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Tools;

/// <summary>Tests ranked matches with one of this computer's test accounts: search, rejoin, give up, wait for the end of a ban.</summary>
public sealed class RankedGameTesting : GameTesting, IMatchmakingProgress
{
    /// <summary>A region that accepts teams of any size.</summary>
    private const string Region = MatchmakingProfiles.LocalTestRegion;
    private const int StatsCount = 10;
    private const float BanPause = 0.1f;

    private static readonly Log _log = Log.GetLogger(nameof(RankedGameTesting));

    [Field]
    private Label _statusText = null!;

    [Field]
    private Label _selectedText = null!;

    [Field]
    private Label _playButtonText = null!;

    [Field]
    private SceneObject _accountSelectLayout = null!;

    [Field]
    private SceneObject _playLayout = null!;

    [Field]
    private RankedAccountButton _testAccountView = null!;

    [Field]
    private Button _playButton = null!;

    [Field]
    private Button _disconnectButton = null!;

    [Field]
    private TextView _statsView = null!;

    /// <summary>
    /// The views are reused: ShowStats starts over at the first one and hides those it didn't fill.
    /// </summary>
    private ViewPool<TextView> _stats = null!;

    private static RankedMatchmakingController Ranked => RankedMatchmakingController.Instance;

    protected override string SceneName => nameof(RankedGameTesting);

    protected override void OnCreated()
    {
        base.OnCreated();
        _statusText.Text = "PLEASE SELECT ACCOUNT";
        ShowPlay(false);
        // Locked until an account is connected; RefreshState unlocks it if there is no ban.
        _playButton.Interactable = false;
        var accounts = TestAccounts.Load().Where(account => account.Enabled).ToArray();
        var buttons = new ViewPool<RankedAccountButton>(_testAccountView, accounts.Length);
        foreach (var account in accounts)
            buttons.Get().Show(account.Uid, () => Select(account));
        _stats = new ViewPool<TextView>(_statsView, StatsCount);
        _playButton.Clicked += Play;
        _disconnectButton.Clicked += Disconnect;
    }

    /// <summary>
    /// Leaves out the base method on purpose, because that would sign in with the first account and
    /// start a match without waiting for a choice.
    /// </summary>
    protected override void OnStarted() => StartRoutine(LoadDialog());

    /// <summary>Loads the menu's own dialog.</summary>
    private IEnumerator LoadDialog()
    {
        var loader = AddComponent<ScreenLoader>();
        yield return loader.Load<RankedConfirmationDialog>("RankedConfirmation");
        loader.Take<RankedConfirmationDialog>(_playLayout.Transform.Parent!, active: false).Initialize();
    }

    protected override void OnDestroyed()
    {
        // The service is missing if nobody has signed in, and then there is nothing to unsubscribe
        // from.
        if (ZenkPlayerStatsService.Instance is { } service)
            service.OnStatsUpdatedEvent.RemoveListener(OnStatsUpdated);
    }

    private void ShowPlay(bool isConnected)
    {
        _accountSelectLayout.SetActive(!isConnected);
        _playLayout.SetActive(isConnected);
    }

    /// <summary>
    /// Nobody awaits this method, so it must handle a failed sign-in itself. The account list is
    /// hidden meanwhile, which prevents a second choice, and it comes back after a failure.
    /// </summary>
    private async void Select(RankedTestAccount account)
    {
        _statusText.Text = "CONNECTING...";
        _accountSelectLayout.SetActive(false);
        try
        {
            await SignIn(account.Token);
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
            Dialogs.Message("CONNECTION ERROR", failure.Message);
            ShowPlay(false);
            return;
        }
        ShowPlay(true);
        _statusText.Text = $"CONNECTED (PLAYER {ZenkPlayerService.Instance!.Player!.Uid})";
        // Both managers must exist before the lines below, because FollowBan and ShowStats read
        // them at once.
        RankedProfileManager.EnsureCreated();
        RankedMatchmakingController.EnsureCreated();
        StartRoutine(FollowBan());
        ShowStats();
        ZenkPlayerStatsService.Instance!.OnStatsUpdatedEvent.AddListener(OnStatsUpdated);
    }

    /// <summary>
    /// Refreshes once even without a ban, which unlocks the play button. During a ban it repeats
    /// every 0.1 seconds. The refresh comes after the pause and before the next check, so the one
    /// that sees the ban at zero still runs and unlocks the button.
    /// </summary>
    private IEnumerator FollowBan()
    {
        RefreshState();
        while (RankedProfileManager.Instance.BanSecondsLeft > 0)
        {
            yield return new WaitSeconds(BanPause);
            RefreshState();
        }
    }

    private void OnStatsUpdated(OnStatsUpdatedEventArgs _)
    {
        ShowStats();
        RefreshState();
    }

    /// <summary>
    /// Overwrites the status line, with an empty text if there is no ban. Whoever wants to show a
    /// message must therefore call Say after this method, not before.
    /// </summary>
    private void RefreshState()
    {
        var banned = RankedProfileManager.Instance.BanSecondsLeft;
        _playButton.Interactable = banned <= 0;
        Say(banned > 0 ? $"YOUR ACCOUNT IS BANNED. TIME LEFT {banned} seconds" : "");
        _selectedText.Color = banned > 0 ? Color.Parse("Bad") : Color.White;
        // Being busy comes first: during a running rejoin the button reads STOP, since a click
        // would then cancel.
        _playButtonText.Text =
            Ranked.IsBusy ? "STOP"
            : Ranked.CanRejoin() ? "REJOIN"
            : "PLAY";
        _disconnectButton.SceneObject.SetActive(!Ranked.IsBusy && Ranked.CanAbandon());
    }

    private void ShowStats()
    {
        var profile = RankedProfileManager.Instance;
        _stats.ResetCounter();
        foreach (
            var line in (string[])
                [
                    $"CALIBRATION MATCH COUNT: {profile.CalibrationMatchCount}",
                    $"PLAYED MATCH COUNT: {profile.PlayedMatches}",
                    $"WON MATCH COUNT: {profile.WonMatchCount}",
                    $"LAST MATCH IS RUNNING: {Ranked.CanRejoin()}",
                    $"MMR: {profile.CurrentMmr}",
                    $"RANK_ID: {profile.Rank}",
                    $"GAME VERSION: {ApplicationManager.Version}",
                ]
        )
            _stats.Get().SetText(line);
        _stats.HideUnused();
    }

    private void Say(string text) => _selectedText.Text = text;

    /// <summary>
    /// The region and the ping are not shown.
    /// </summary>
    public void OnMatchmakingProgress(PhotonServer region, int ping, string text) => OnMatchmakingProgress(text);

    public void OnMatchmakingProgress(string text)
    {
        RefreshState();
        Say(text);
    }

    private async void Play()
    {
        // The same button starts and stops. A click during a search only cancels it; the earlier
        // call of this method is still waiting below and deals with the outcome.
        if (Ranked.IsBusy)
        {
            Ranked.Cancel();
            return;
        }
        try
        {
            // Lives until the try block is left, so it stays valid for the whole search or rejoin.
            using var cancellation = new CancellationTokenSource();
            Say(Ranked.CanRejoin() ? "REJOINING..." : "PLAY...");
            await (
                Ranked.CanRejoin()
                    ? Ranked.Reconnect(this, cancellation)
                    : Ranked.Find(Region, GameMode, [LevelDefinition], this, cancellation)
            );
            var player = ZenkPlayerService.Instance!.Player!;
            StartMatch(new PlayerAttributes(player.Uid, player.Name, null, InventoryId.None, "", "", isBot: false));
        }
        catch (Exception failure) when (this != null)
        {
            _log.Warning(failure.Message);
            Dialogs.Message("ERROR", RpcErrorText.GetMessage(failure));
            RankedConfirmationDialog.Instance.IfAlive()?.Close();
            RefreshState();
            // Comes after RefreshState, which would otherwise erase the message.
            Say(failure.Message);
        }
    }

    private async void Disconnect()
    {
        await AsyncDialogs.AsyncComplete(Ranked.Abandon());
        // The scene may have been left while the request was running.
        if (this != null)
            RefreshState();
    }
}

/// <summary>
/// A button for one test account, which shows the Uid and runs the action given to Show.
/// </summary>
public sealed class RankedAccountButton : View
{
    [Field]
    private Label _text = null!;

    [Field]
    private Button _button = null!;

    private Action? _clicked;

    /// <summary>
    /// Subscribes once and looks up the action at the click, so another call of Show replaces the
    /// action instead of adding a second one.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => _clicked?.Invoke();

    public void Show(string uid, Action clicked)
    {
        (_text.Text, _clicked) = (uid, clicked);
        Show();
    }
}
