/*
 * Chooses one of four panels from the ranked profile: level requirement, ban, calibration or plain
 * description, in that order of precedence. Refresh updates them at once and starts a routine that
 * repeats UpdatePanels, so the ban's countdown moves and its panel goes away when the ban ends.
 */
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows why the player can't play ranked matches, or how many calibration matches are left until their first rank.</summary>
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

    /// <summary>The description of the mode. Visible only if none of the other panels is.</summary>
    [Field]
    private SceneObject _description = null!;

    private Routine? _updates;

    /// <summary>Updates the panels now, and then every second while they are visible.</summary>
    public void Refresh()
    {
        UpdatePanels();
        // Stopping the previous routine keeps a single loop running, however often Refresh is
        // called.
        StopRoutine(_updates);
        _updates = StartRoutine(UpdateEverySecond());
    }

    private IEnumerator UpdateEverySecond()
    {
        while (true)
        {
            // The wait comes first because Refresh has just updated the panels.
            yield return new WaitSeconds(1);
            UpdatePanels();
        }
    }

    public void UpdatePanels()
    {
        var profile = RankedProfileManager.Instance;
        // The flags exclude each other, so exactly one panel is active. A ban counts only once
        // ranked is unlocked, and calibration only without a ban: a banned player who is still
        // calibrating sees the ban.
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
            // A ban that isn't for leaving gets the vote-kick text.
            _lockResonText.Text = Texts.Get(
                profile.IsBannedForLeaving ? "RankedMatchmaking/BannedForLeaving" : "RankedMatchmaking/BanedForVoteKicking"
            );
            _leftTimeText.Text = TimeUtils.FormatHoursMinutesSeconds(profile.BanSecondsLeft);
        }
        else if (isCalibrating)
            _calibrationMatchCountText.Text =
                $"{Texts.Get("RankedMatchmaking/Play10CaliabrationGames")} {profile.CalibrationMatchCount} | {profile.CalibrationMatchesCount}";
    }
}
