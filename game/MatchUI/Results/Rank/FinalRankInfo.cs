/*
 * Runs the rating summary of a ranked match. Init fills the child views and hands the sequence
 * player the signs of the rounds and of the total. Enabling the view or resuming the game then
 * calls Begin, which plays the widgets and waits in ShowBarAtEnd to reveal the progress bar.
 * Disabling or pausing calls Interrupt, and the next Begin goes on with the unfinished widgets.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows how a ranked match has changed the player's rating: first teams, rounds and totals, then the bar.</summary>
public sealed class FinalRankInfo : View
{
    private const float BarDelay = 0.5f;

    [Field]
    private AnimatorSequentialPlayer _animatorSequentialPlayer = null!;

    [Field]
    private FinalRankProgressBar _finalRankProgressBar = null!;

    [Field]
    private FinalRankInfoScaler _finalRankInfoScaler = null!;

    [Field]
    private FinalRankTeamsView _finalRankTeamsView = null!;

    /// <summary>Shown instead of the teams after a match between clans.</summary>
    [Field]
    private FinalClansRankView _finalClansRankView = null!;

    [Field]
    private FinalRankRoundsView _finalRankRoundsView = null!;

    [Field]
    private FinalRankTotalMmrView _finalRankTotalMmrView = null!;

    private Routine? _waiting;

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// Has to run before the view is enabled, since Begin does nothing until IsInitialized is set.
    /// Several child views scale themselves from their current size, so callers check IsInitialized
    /// to run this once.
    /// </summary>
    public void Init(RankAssigmentResult result, IRankProvider ranks, Action<int> onRankChanged)
    {
        _animatorSequentialPlayer.Reset();
        _finalRankInfoScaler.FitRounds(result);
        var clans = result as ClanRankAssigmentResult;
        _finalRankTeamsView.SetVisible(clans == null);
        _finalClansRankView.SetVisible(clans != null);
        if (clans != null)
            _finalClansRankView.Show(clans);
        else
            _finalRankTeamsView.Show(result);
        _finalRankRoundsView.SetRounds(result, _animatorSequentialPlayer, _finalRankTotalMmrView.UpdateTotalMmrIndicator);
        _finalRankTotalMmrView.SetTotalSettings(result, ranks, _animatorSequentialPlayer);
        _finalRankProgressBar.Setup(result, ranks, onRankChanged);
        IsInitialized = true;
    }

    protected override void OnEnabled() => Begin();

    protected override void OnDisabled() => Interrupt();

    protected override void OnPaused(bool paused)
    {
        if (paused)
            Interrupt();
        else if (SceneObject.Active)
            Begin();
    }

    private void Begin()
    {
        // Enabling and resuming can both lead here, so a wait that is still running is left alone.
        if (!IsInitialized || _waiting is { IsRunning: true })
            return;
        _animatorSequentialPlayer.Play();
        _waiting = StartRoutine(ShowBarAtEnd());
    }

    private void Interrupt()
    {
        _animatorSequentialPlayer.Pause();
        StopRoutine(_waiting);
        _waiting = null;
    }

    private IEnumerator ShowBarAtEnd()
    {
        while (!_animatorSequentialPlayer.IsFinished)
            yield return null;
        yield return new WaitSeconds(BarDelay);
        // If the view is reopened after the end, this runs again, but the bar starts its animation
        // on the first call only.
        _finalRankProgressBar.Show();
    }
}
