/*
 * Plays single sounds for the interface and for match events, and sets up what the music half of
 * this class also uses. Creation adds the bank loader and takes the settings from it, so both
 * halves read the same paths. Each named method only picks a path from those settings and hands it
 * to PlayOneShot. From there Play creates, starts and releases the sound, and logs a failure
 * instead of passing it on.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.World;

/// <summary>Plays music and the sounds of the user interface. <see cref="SoundSettings"/> has their names.</summary>
public sealed partial class SoundManager : LazySingleton<SoundManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(SoundManager));

    /// <summary>
    /// Null until OnCreated has run. The music methods read their event paths from it too.
    /// </summary>
    private SoundSettings _settings = null!;

    public SoundLoader Loader { get; private set; } = null!;
    public FinalRankSoundSetting FinalRankSoundEvent => _settings.FinalRankSoundEvent;

    protected override void OnCreated()
    {
        // The music tracks and the loader's record of loaded banks live on this object and must
        // outlast the menu scene, because StartLevelLoading still has to cut the menu music and
        // unload the menu banks.
        SceneObject.KeepAcrossScenes();
        Loader = AddComponent<SoundLoader>();
        // Must follow AddComponent: the loader fills Settings in its own OnCreated, and throws
        // there if the asset is missing.
        _settings = Loader.Settings;
    }

    /// <summary>Plays a sound once. If it cannot be played, that is only logged.</summary>
    public void PlayOneShot(string path) => Play(path, null);

    public void PlayOneShotAt(string path, Vector3 position) => Play(path, position);

    /// <summary>
    /// Only null means no place. A position of (0, 0, 0) is still passed to SetPosition.
    /// </summary>
    private void Play(string path, Vector3? position)
    {
        // A blank path in the settings ends here with a log entry, before a sound is created.
        if (string.IsNullOrEmpty(path))
        {
            _log.Error("EventName is empty", this);
            return;
        }
        try
        {
            var sound = Audio.Create(path);
            if (position is { } place)
                sound.SetPosition(place);
            sound.Start();
            // Nothing here keeps the sound, so it is released at once and still plays to its end,
            // as in Track.End.
            sound.Release();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    /// <summary>
    /// The path is read before Play enters its try block, so here and in the methods below the
    /// settings must already be loaded.
    /// </summary>
    public void PlayClick() => PlayOneShot(_settings.ClickEvent);

    public void PlayTabClick() => PlayOneShot(_settings.TabClickEvent);

    public void PlaySideTabClick() => PlayOneShot(_settings.SideTabClickEvent);

    public void PlayClose() => PlayOneShot(_settings.CloseEvent);

    /// <summary>The sound for an action that is not possible.</summary>
    public void PlayError() => PlayOneShot(_settings.ErrorEvent);

    public void PlayPlayButton() => PlayOneShot(_settings.PlayButtonEvent);

    public void PlayTextInput() => PlayOneShot(_settings.TextInputEvent);

    public void PlayDialogFadeIn() => PlayOneShot(_settings.DialogFadeInEvent);

    public void PlayNotification() => PlayOneShot(_settings.NotificationEvent);

    public void PlayOpenCaseCheek() => PlayOneShot(_settings.OpenCaseCheekEvent);

    public void PlayCaseOpenResult() => PlayOneShot(_settings.CaseOpenResultEvent);

    public void PlayOpenCaseCommon() => PlayOneShot(_settings.OpenCaseCommonEvent);

    public void PlayBoxPopupOpen() => PlayOneShot(_settings.BoxPopupOpenEvent);

    public void PlayStickerPackPopupOpen() => PlayOneShot(_settings.StickerPackPopupOpenEvent);

    public void PlayStickSticker() => PlayOneShot(_settings.StickStickerEvent);

    public void PlayUnStickSticker() => PlayOneShot(_settings.UnStickStickerEvent);

    public void PlayEquipSkin() => PlayOneShot(_settings.EquipSkinEvent);

    public void PlayCompetitiveConfirmDialogOpen() => PlayOneShot(_settings.CompetitiveConfirmDialogOpen);

    public void PlayCompetitivePlayerConfirmed() => PlayOneShot(_settings.CompetitivePlayerConfirmed);

    /// <summary>
    /// Read from SoundSettings, not from the property of the same name in GameSoundParameters.
    /// </summary>
    public void PlayClockTick() => PlayOneShot(_settings.ClockTick);

    public void PlayWarmupClockTick() => PlayOneShot(_settings.WarmupClockTick);

    public void PlayWarmupClockTickFinish() => PlayOneShot(_settings.WarmupClockTickFinish);

    public void PlayMatchStarted() => PlayOneShot(_settings.MatchStartedEvent);

    public void PlayFinalRound() => PlayOneShot(_settings.FinalRoundEvent);

    public void PlayRewardItem() => PlayOneShot(_settings.RewardItem);

    public void PlayLevelUp() => PlayOneShot(_settings.LevelUpEvent);

    public void PlayRankUp() => PlayOneShot(_settings.RankUpEvent);

    public void PlayMissionCompleted() => PlayOneShot(_settings.MissionCompletedEvent);

    /// <summary>
    /// The rank sounds sit one level deeper, so FinalRankSoundEvent must not be null either.
    /// </summary>
    public void PlayOpenTeamMmr() => PlayOneShot(FinalRankSoundEvent.OpenTeamMmrEvent);

    public void PlayOpenPositiveRound() => PlayOneShot(FinalRankSoundEvent.OpenPositiveRoundEvent);

    public void PlayOpenNegativeRound() => PlayOneShot(FinalRankSoundEvent.OpenNegativeRoundEvent);

    public void PlayOpenZeroRound() => PlayOneShot(FinalRankSoundEvent.OpenZeroRoundEvent);

    public void PlayOpenPositiveNegativeRounds() => PlayOneShot(FinalRankSoundEvent.OpenPositiveNegativeRoundsEvent);

    public void PlayOpenRoundsTotalMmr() => PlayOneShot(FinalRankSoundEvent.OpenRoundsTotalMmr);

    public void PlayOpenTotalRank() => PlayOneShot(FinalRankSoundEvent.OpenTotalRankEvent);
}
