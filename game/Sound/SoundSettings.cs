/*
 * Holds sound event names and bank names as plain data; it loads no bank and plays nothing itself.
 * Each private [Field] member has one read-only property that returns it unchanged, so consumers
 * read the names while only the owner of the asset's data sets them. The initializers replace null
 * with empty strings, empty arrays and a default nested object. The names for the rank screen sit
 * in a FinalRankSoundSetting, which SoundSettings creates and exposes as a single object. No name
 * is checked here, so a wrong or empty one reaches the caller as it is.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>The names of the user interface's sounds and of the banks that contain them.</summary>
public sealed class SoundSettings : DataAsset
{
    /// <summary>
    /// Starts as an empty array, so a caller can loop over the banks without a null check and
    /// simply does nothing when none are listed. The three bank lists are independent: a bank named
    /// in two of them is returned by both, because nothing here merges them or removes duplicates.
    /// </summary>
    [Field]
    private string[] _commonBanks = [];

    [Field]
    private string[] _menuBanks = [];

    [Field]
    private string[] _gamePlayBanks = [];

    /// <summary>
    /// From here on, an event that was not filled in is an empty string, not null. A caller that
    /// wants to skip such an event has to test for the empty string.
    /// </summary>
    [Field]
    private string _menuMusicEvent = "";

    [Field]
    private string _sideTabClickEvent = "";

    [Field]
    private string _tabClickEvent = "";

    [Field]
    private string _clickEvent = "";

    [Field]
    private string _closeEvent = "";

    [Field]
    private string _errorEvent = "";

    [Field]
    private string _playButtonEvent = "";

    [Field]
    private string _textInputEvent = "";

    [Field]
    private string _dialogFadeInEvent = "";

    [Field]
    private string _pauseMenuMusicEvent = "";

    [Field]
    private string _inspectMusicEvent = "";

    [Field]
    private string _battlePassInspectMusicEvent = "";

    [Field]
    private string _notificationEvent = "";

    /// <summary>
    /// The property OpenCaseCheekEvent repeats this spelling. Renaming either means changing the
    /// pair and the callers together.
    /// </summary>
    [Field]
    private string _openCaseCheekEvent = "";

    [Field]
    private string _caseOpenResultEvent = "";

    [Field]
    private string _competitiveConfirmDialogOpen = "";

    [Field]
    private string _competitivePlayerConfirmed = "";

    /// <summary>
    /// The clock names do not fall back on each other: an empty _warmupClockTick stays empty even
    /// when _clockTick is set.
    /// </summary>
    [Field]
    private string _clockTick = "";

    [Field]
    private string _warmupClockTick = "";

    [Field]
    private string _warmupClockTickFinish = "";

    [Field]
    private string _rewardItem = "";

    [Field]
    private string _levelUpEvent = "";

    [Field]
    private string _rankUpEvent = "";

    [Field]
    private string _matchStartedEvent = "";

    [Field]
    private string _finalRoundEvent = "";

    [Field]
    private string _matchWonEvent = "";

    [Field]
    private string _missionCompletedEvent = "";

    [Field]
    private string _equipSkinEvent = "";

    [Field]
    private string _boxPopupOpenEvent = "";

    [Field]
    private string _unStickStickerEvent = "";

    [Field]
    private string _stickStickerEvent = "";

    [Field]
    private string _stickerPackPopupOpenEvent = "";

    [Field]
    private string _openCaseCommonEvent = "";

    /// <summary>
    /// Created together with the settings, so reading a name through FinalRankSoundEvent works even
    /// if nothing was filled in; the result is then an empty string.
    /// </summary>
    [Field]
    private FinalRankSoundSetting _finalRankSoundEvent = new();

    /// <summary>
    /// Returns the stored array itself, not a copy, as the next two properties do. A caller that
    /// writes to an element changes the settings for all other readers.
    /// </summary>
    public string[] CommonBanks => _commonBanks;
    public string[] MenuBanks => _menuBanks;
    public string[] GamePlayBanks => _gamePlayBanks;
    /// <summary>
    /// This and the properties below read their field on every access, so a value that changes in
    /// the asset is seen at the next read.
    /// </summary>
    public string MenuMusicEvent => _menuMusicEvent;
    public string SideTabClickEvent => _sideTabClickEvent;
    public string TabClickEvent => _tabClickEvent;
    public string ClickEvent => _clickEvent;
    public string CloseEvent => _closeEvent;
    public string ErrorEvent => _errorEvent;
    public string PlayButtonEvent => _playButtonEvent;
    public string TextInputEvent => _textInputEvent;
    public string DialogFadeInEvent => _dialogFadeInEvent;
    public string PauseMenuMusicEvent => _pauseMenuMusicEvent;
    public string InspectMusicEvent => _inspectMusicEvent;
    public string BattlePassInspectMusicEvent => _battlePassInspectMusicEvent;
    public string NotificationEvent => _notificationEvent;
    public string OpenCaseCheekEvent => _openCaseCheekEvent;
    public string CaseOpenResultEvent => _caseOpenResultEvent;
    public string CompetitiveConfirmDialogOpen => _competitiveConfirmDialogOpen;
    public string CompetitivePlayerConfirmed => _competitivePlayerConfirmed;
    public string ClockTick => _clockTick;
    public string WarmupClockTick => _warmupClockTick;
    public string WarmupClockTickFinish => _warmupClockTickFinish;
    public string RewardItem => _rewardItem;
    public string LevelUpEvent => _levelUpEvent;
    public string RankUpEvent => _rankUpEvent;
    public string MatchStartedEvent => _matchStartedEvent;
    public string FinalRoundEvent => _finalRoundEvent;
    public string MatchWonEvent => _matchWonEvent;
    public string MissionCompletedEvent => _missionCompletedEvent;
    public string EquipSkinEvent => _equipSkinEvent;
    public string BoxPopupOpenEvent => _boxPopupOpenEvent;
    public string UnStickStickerEvent => _unStickStickerEvent;
    public string StickStickerEvent => _stickStickerEvent;
    public string StickerPackPopupOpenEvent => _stickerPackPopupOpenEvent;
    public string OpenCaseCommonEvent => _openCaseCommonEvent;
    /// <summary>
    /// Hands out the shared nested object. Its own properties have no setters, so callers can read
    /// its names but not replace them.
    /// </summary>
    public FinalRankSoundSetting FinalRankSoundEvent => _finalRankSoundEvent;
}

/// <summary>The sounds for a change of rank after a ranked match, in the order in which they play.</summary>
public sealed class FinalRankSoundSetting
{
    /// <summary>
    /// These names follow the same pattern as in SoundSettings: empty until filled in, and read
    /// through a property without a setter.
    /// </summary>
    [Field]
    private string _openTeamMmrEvent = "";

    /// <summary>
    /// This name and the next three are kept apart by case: positive, negative, zero, and positive
    /// with negative. The choice between them is left to the caller, as no rule for it is kept
    /// here.
    /// </summary>
    [Field]
    private string _openPositiveRoundEvent = "";

    [Field]
    private string _openNegativeRoundEvent = "";

    [Field]
    private string _openZeroRoundEvent = "";

    [Field]
    private string _openPositiveNegativeRoundsEvent = "";

    [Field]
    private string _openRoundsTotalMmr = "";

    [Field]
    private string _openTotalRankEvent = "";

    [Field]
    private string _progressBarEvent = "";

    public string OpenTeamMmrEvent => _openTeamMmrEvent;
    public string OpenPositiveRoundEvent => _openPositiveRoundEvent;
    public string OpenNegativeRoundEvent => _openNegativeRoundEvent;
    public string OpenZeroRoundEvent => _openZeroRoundEvent;
    public string OpenPositiveNegativeRoundsEvent => _openPositiveNegativeRoundsEvent;
    public string OpenRoundsTotalMmr => _openRoundsTotalMmr;
    public string OpenTotalRankEvent => _openTotalRankEvent;
    public string ProgressBarEvent => _progressBarEvent;
}
