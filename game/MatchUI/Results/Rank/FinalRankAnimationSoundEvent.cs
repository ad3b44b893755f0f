namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>The steps of the rank screen that have a sound.</summary>
public enum FinalRankAnimationType
{
    None = 0,
    TeamMmr = 1,
    RoundMmr = 2,
    PositiveNegativeTotalMmr = 3,
    RoundsTotalMmr = 4,
    TotalMmr = 5,
}

/// <summary>Plays the sounds of the rank screen: one for each step, and one while the bar moves.</summary>
public sealed class FinalRankAnimationSoundEvent : Component
{
    private const string Step = "ui-mm-step";

    private static readonly Log _log = Log.GetLogger(nameof(FinalRankAnimationSoundEvent));

    private AudioEvent? _progress;
    private AudioInstance? _playing;

    public void Init() => _progress = Audio.GetEvent(SoundManager.Instance.FinalRankSoundEvent.ProgressBarEvent);

    /// <param name="mmrSign">Whether the step shows a gain (1), a loss (-1) or neither (0).</param>
    public void PlaySequenceSound(FinalRankAnimationType type, int mmrSign)
    {
        var sounds = SoundManager.Instance;
        Action? play = type switch
        {
            FinalRankAnimationType.TeamMmr => sounds.PlayOpenTeamMmr,
            FinalRankAnimationType.RoundMmr when mmrSign < 0 => sounds.PlayOpenNegativeRound,
            FinalRankAnimationType.RoundMmr when mmrSign > 0 => sounds.PlayOpenPositiveRound,
            FinalRankAnimationType.RoundMmr => sounds.PlayOpenZeroRound,
            FinalRankAnimationType.PositiveNegativeTotalMmr => sounds.PlayOpenPositiveNegativeRounds,
            FinalRankAnimationType.RoundsTotalMmr => sounds.PlayOpenRoundsTotalMmr,
            FinalRankAnimationType.TotalMmr => sounds.PlayOpenTotalRank,
            _ => null,
        };
        play?.Invoke();
    }

    /// <summary>Starts the sound of the bar. Further calls have no effect.</summary>
    public void StartProgressSound(int delta)
    {
        if (_playing != null || _progress == null)
            return;
        _log.Debug("StartProgressSound");
        _playing = _progress.Create();
        _playing.Set(SoundParameters.StopBurst, 0);
        _playing.Start();
        _playing.Set(_progress.GetParameter(Step), Math.Sign(delta));
    }

    /// <summary>Ends the sound of the bar.</summary>
    public void StopProgressSound()
    {
        if (_playing == null)
            return;
        _log.Debug("StopProgressSound");
        _playing.Set(SoundParameters.StopBurst, 1);
        _playing.Release();
        _playing = null;
    }

    protected override void OnDestroyed() => StopProgressSound();
}
