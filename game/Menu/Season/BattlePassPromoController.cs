/*
 * Switches a banner between an advertisement and a progress display, using a flag kept in local
 * storage. OnInitialize loads the flag, OnOpen draws the banner and subscribes to pass and season
 * changes, and each such change runs Refresh again. OnClose unsubscribes and saves the flag, so a
 * later start can go straight to the progress.
 */
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.GameEvents.Events;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>A banner on the play page that opens the season's page. It first advertises the season, and later shows the player's progress.</summary>
public sealed class BattlePassPromoController : FrameController
{
    /// <summary>
    /// Load and Save must use the same key. With a new key the stored flag would not be found, and
    /// players would see the advertisement again.
    /// </summary>
    private const string StateKey = "battle_pass_z9_project_promo";

    private static readonly Log _log = Log.GetLogger(nameof(BattlePassPromoController));

    [Field]
    private Button _button = null!;

    [Field]
    private SceneObject _promo = null!;

    [Field]
    private SceneObject _progressPromo = null!;

    [Field]
    private BattlePassProgressView _progressView = null!;

    [Field]
    private BattlePassLevelPromo _freePassLevelPromo = null!;

    [Field]
    private BattlePassLevelPromo _goldPassLevelPromo = null!;

    /// <summary>The season's sign, in the colour of the player's pass.</summary>
    [Field]
    private Image _passImage = null!;

    [Field]
    private Label _weekText = null!;

    private readonly LocalFileStorage _storage = new();
    private BattlePassPromoState _promoState = new();

    private static GameEventManager Events => GameEventManager.Instance;

    /// <summary>The stored state of the banner. The field name is stored on the device, so it can't change.</summary>
    public sealed class BattlePassPromoState
    {
        /// <summary>True if the player has seen the advertisement.</summary>
        public bool Flag;
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _button.Clicked += () => BattlePassController.Instance.IfAlive()?.OpenIfClosed();
        try
        {
            _promoState = _storage.Load(StateKey, _promoState)!;
        }
        catch (Exception failure)
        {
            // If loading throws, the state created with the field stays in use. Its Flag is false,
            // so the advertisement is shown.
            _log.Warning($"The season's invitation comes again: {failure.Message}", this);
        }
    }

    protected override void OnOpen()
    {
        // Must run before the flag is set, or the first opening would already show the progress. A
        // change event while the banner is open draws it again with the flag set.
        Refresh();
        _promoState.Flag = true;
        ZenkGameEventService.Instance!.GamePassChangedEvent.AddListener(OnGamePassChanged);
        Events.Changed += Refresh;
    }

    protected override void OnClose()
    {
        // The service and the manager may no longer exist here, and then there is nothing to
        // unsubscribe from.
        ZenkGameEventService.Instance?.GamePassChangedEvent.RemoveListener(OnGamePassChanged);
        if (GameEventManager.HasInstance)
            Events.Changed -= Refresh;
        CoroutineRunner.Instance.StartRoutine(_storage.Save(StateKey, _promoState));
    }

    private void OnGamePassChanged(GamePassChangedEventArgs _) => Refresh();

    private void Refresh()
    {
        // Progress needs both a seen advertisement and a running season. Without a season the
        // method returns before it asks for levels, colours or the week.
        var isKnown = _promoState.Flag && Events.HasGameEvent();
        _promo.SetActive(!isKnown);
        _progressPromo.SetActive(isKnown);
        if (!isKnown)
            return;
        var (look, hasGoldPass) = (Events.GetDefinition(), Events.IsGoldPassOwned());
        _passImage.Color = hasGoldPass ? look.GoldPassColor : look.FreePassColor;
        _freePassLevelPromo.Show(Events.GetNextRewardLevel(gold: false), unlocked: true);
        _goldPassLevelPromo.Show(Events.GetNextRewardLevel(gold: true), hasGoldPass);
        _progressView.Refresh();
        _weekText.Text = $"{Texts.Get("BattlePass/Week")} {Events.GetCurrentWeek()}";
    }
}
