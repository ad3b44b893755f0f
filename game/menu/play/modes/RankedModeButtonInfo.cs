/*
 * Shows exactly one of four panels, chosen from the ranked profile: locked, banned, calibrating or
 * the plain description. Refresh draws the state at once and starts a routine that draws it again
 * each second, which keeps the ban's countdown moving and changes the panel when the profile's
 * state changes.
 */
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Tells why the player can't play ranked matches yet, or how many matches their first rank takes.</summary>
public sealed class RankedModeButtonInfo : Component
{
    [Field]
    private SceneObject _unavailablePanel = null!;

    [Field]
    private Label _unavailableText = null!;

    [Field]
    private SceneObject _lockInfoPanel = null!;

    [Field]
    private Label _lockResonText = null!;

    [Field]
    private Label _leftTimeText = null!;

    [Field]
    private SceneObject _calibrationInfoPanel = null!;

    [Field]
    private Label _calibrationMatchCountText = null!;

    /// <summary>What the mode is about, if nothing more important is to be said.</summary>
    [Field]
    private SceneObject _description = null!;

    /// <summary>
    /// Kept so that the next Refresh can stop it.
    /// </summary>
    private Routine? _updates;

    /// <summary>At once, and then every second while it can be seen.</summary>
    public void Refresh()
    {
        UpdatePanels();
        // Without this, each further Refresh would leave one more loop running beside the new one.
        StopRoutine(_updates);
        _updates = StartRoutine(UpdateEverySecond());
    }

    private IEnumerator UpdateEverySecond()
    {
        while (true)
        {
            // Waits first, because Refresh has just drawn the panels.
            yield return new WaitSeconds(1);
            UpdatePanels();
        }
    }

    public void UpdatePanels()
    {
        var profile = RankedProfileManager.Instance;
        // Each flag rules out the ones before it: an unlocked player who is both banned and
        // calibrating gets only the ban panel, and calibration shows once the ban is over.
        var isBanned = profile.IsRankedUnlocked && profile.IsNowBeforeLimit;
        var isCalibrating = profile.IsRankedUnlocked && !isBanned && profile.IsCalibrating;
        _unavailablePanel.SetActive(!profile.IsRankedUnlocked);
        _lockInfoPanel.SetActive(isBanned);
        _calibrationInfoPanel.SetActive(isCalibrating);
        _description.SetActive(profile.IsRankedUnlocked && !isBanned && !isCalibrating);
        if (!profile.IsRankedUnlocked)
            _unavailableText.Text = TextUtils.Format(Texts.Get("RankedMatchmaking/ReachLevel"), profile.RequiredLevel);
        else if (isBanned)
        {
            _lockResonText.Text = Texts.Get("RankedMatchmaking/BannedForLeaving");
            _leftTimeText.Text = TimeUtils.FormatHoursMinutesSeconds(profile.BanSecondsLeft);
        }
        else if (isCalibrating)
            _calibrationMatchCountText.Text =
                $"{Texts.Get("RankedMatchmaking/Play10CaliabrationGames")} {profile.CalibrationMatchCount} | {profile.CalibrationMatchesCount}";
    }
}
