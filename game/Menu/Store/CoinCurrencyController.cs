/*
 * Offers coins through a rewarded video or an exchange of gold. A click on the video button only
 * starts the video; its outcome comes back through the IVideoAdsListener callbacks, for which
 * OnOpen registers this popup and OnClose removes it. OnAdRewarded requests the coins and then
 * counts the video in LimitState, which is kept in cloud storage. RefreshVideoButton derives the
 * button's look from that limit, the availability of a video and _waitingForVideo, so it has to
 * run for a change in them to show.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Settings;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Gives the player coins for watching a video or for gold. The number of videos per hour is limited.</summary>
public sealed class CoinCurrencyController : PopupTabController<CoinCurrencyController>, IVideoAdsListener
{
    private const string LimitKey = "videoads.limit";

    [Field]
    private Button _watchVideoPack = null!;

    [Field]
    private SceneObject _videoAvailableImage = null!;

    [Field]
    private SceneObject _videoUnavailableImage = null!;

    [Field]
    private Label _watchVideoText = null!;

    [Field]
    private Button _exchangePack = null!;

    [Field]
    private Label _notEnoughFundsText = null!;

    [Field]
    private Color _coinColor;

    private readonly IKeyValueStorage _storage = new CloudKeyValueStorage();
    private float _missingAmount;
    private NotEnoughFunds _notEnoughFunds = null!;
    private bool _waitingForVideo;
    private VideoAdsLimitState? _limitState;

    private static VideoAdsManager Ads => VideoAdsManager.Instance;

    // Loaded on first use, because the popup may be created before the player has signed in.
    private VideoAdsLimitState LimitState => _limitState ??= _storage.Load(LimitKey, new VideoAdsLimitState())!;

    private static int VideoLimit => ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.AdsPerInterval, 5);

    private static int VideoInterval => ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.AdInterval, 3600);

    /// <summary>
    /// The window is fixed, not sliding: it starts with the first video counted after the previous
    /// one ended. With a start of 1000 and an interval of 3600, it is over from 4601 on.
    /// </summary>
    private bool IsWindowOver => TimeUtils.GetUnixTimeSeconds() > LimitState.Time + VideoInterval;

    /// <summary>
    /// Once the window is over the old count no longer matters, though it stays stored until the
    /// next reward resets it.
    /// </summary>
    private bool CanWatchVideo => IsWindowOver || LimitState.Count < VideoLimit;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _notEnoughFunds = new(_notEnoughFundsText, Currency.Coins, "C", _coinColor);
        _watchVideoPack.Clicked += OnWatchVideoClick;
        _exchangePack.Clicked += OnExchangeClick;
    }

    /// <param name="missingAmount">The number of coins that the player needs for a purchase.</param>
    public void Open(float missingAmount, IHasCloseButton? parent)
    {
        // Set before opening, because OnOpen reads it to show the missing amount.
        _missingAmount = missingAmount;
        OpenFrom(parent);
    }

    protected override void OnOpen()
    {
        Ads.SetListener(this);
        _waitingForVideo = false;
        RefreshVideoButton();
        _notEnoughFunds.Show(_missingAmount);
    }

    protected override void OnClose()
    {
        _missingAmount = 0;
        _notEnoughFunds.Hide();
        if (VideoAdsManager.HasInstance)
            Ads.SetListener(null);
    }

    private void RefreshVideoButton()
    {
        // The limit decides the text first, while the images follow availability alone. With the
        // limit reached and a video loaded, the player sees the limit message, the available image
        // and a disabled button.
        var (isAllowed, isAvailable) = (CanWatchVideo, Ads.IsAvailable);
        _watchVideoText.Text = Texts.Get(
            !isAllowed ? "Inventory/VideoAdsLimitExceeded"
            : isAvailable ? "Inventory/CoinsWatchVideo"
            : "Inventory/CoinsLoadingAds"
        );
        _videoAvailableImage.SetActive(isAvailable);
        _videoUnavailableImage.SetActive(!isAvailable);
        _watchVideoPack.Interactable = isAllowed && isAvailable && !_waitingForVideo;
    }

    private void OnWatchVideoClick()
    {
        if (_waitingForVideo || !Ads.IsAvailable)
            return;
        // Set before the video starts, so that a second click returns early.
        _waitingForVideo = true;
        RefreshVideoButton();
        Ads.Show("coins");
    }

    public void OnAdOpened() => _waitingForVideo = true;

    public void OnAdClosed()
    {
        _waitingForVideo = false;
        RefreshVideoButton();
    }

    public void OnAdAvailable() => RefreshVideoButton();

    public void OnAdUnavailable() => RefreshVideoButton();

    /// <summary>Asks the backend for the reward. The video counts only if the backend has given the coins.</summary>
    public async void OnAdRewarded()
    {
        _waitingForVideo = false;
        if (!await AsyncDialogs.AsyncComplete(Succeeds(InventoryManager.Instance.GiveAdReward())))
            return;
        // Counted before the check for a destroyed popup, because the coins have been given even
        // if the popup is gone by now.
        RegisterWatchedVideo();
        Dialogs.Message(Texts.Get("Common/Success"), Texts.Get("Inventory/CoinsThanksForWatching"));
        if (this != null)
            RefreshVideoButton();
    }

    private void RegisterWatchedVideo()
    {
        // The reset comes before the increment, so a count of 5 from an old window becomes 1, not
        // 6.
        if (IsWindowOver)
            (LimitState.Count, LimitState.Time) = (0, TimeUtils.GetUnixTimeSeconds());
        LimitState.Count++;
        CoroutineRunner.Instance.StartRoutine(_storage.Save(LimitKey, LimitState));
    }

    private async void OnExchangeClick()
    {
        var gold = InventoryManager.Instance.GetGold();
        if (gold < InventoryManager.GoldExchangeAmount)
        {
            // Asks only for the difference: if an exchange costs 100 and the player has 30, the
            // gold popup opens for 70.
            GoldCurrencyController.Instance!.Open(InventoryManager.GoldExchangeAmount - gold, this);
            return;
        }
        // Disabled during the call so that a second click can't start another exchange.
        _exchangePack.Interactable = false;
        await AsyncDialogs.AsyncComplete(InventoryManager.Instance.ExchangeGold());
        if (this == null)
            return;
        _exchangePack.Interactable = true;
        Close();
    }

    /// <summary>
    /// Gives a task without a result the value true. If the call fails, the await throws and true
    /// is never returned.
    /// </summary>
    private static async Task<bool> Succeeds(Task call)
    {
        await call;
        return true;
    }
}
