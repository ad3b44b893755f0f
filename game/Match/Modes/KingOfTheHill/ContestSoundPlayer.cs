namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>Plays the sound of the contest: rising while the player's team takes the hill, falling while the other team does.</summary>
public sealed class ContestSoundPlayer(KingOfTheHillSoundEvents soundEvents)
{
    private const float Full = 0.99f;

    private AudioInstance? _contest;
    private Team _capturedTeam;
    private float _lastFraction;

    /// <param name="fraction">From −1 to 1. Positive if the guards are ahead.</param>
    /// <param name="ctCount">The number of living guards on the hill.</param>
    public void Refresh(float fraction, int ctCount, int trCount)
    {
        if (fraction < 0 != _lastFraction < 0)
        {
            PlayOnce(soundEvents.NeutralEvent);
            _capturedTeam = Team.None;
        }
        _lastFraction = fraction;

        var isFull = MathF.Abs(fraction) >= Full;
        if (isFull && _contest != null)
        {
            var team = fraction >= 0 ? Team.Ct : Team.Tr;
            if (_capturedTeam != team)
                PlayOnce(soundEvents.CapturedEvent);
            _capturedTeam = team;
        }

        // When a team holds the hill completely, there is only a sound while both teams are on it.
        if (isFull ? ctCount > 0 && trCount > 0 : ctCount > 0 || trCount > 0)
        {
            if (_contest == null)
            {
                _contest = Audio.Create(soundEvents.ContestEvent);
                _contest.Set(SoundParameters.Exit, 0);
                _contest.Start();
            }
            _contest.Set("contest_progress", PhotonNetwork.player.GetTeam() == Team.Ct ? fraction : -fraction);
        }
        else
            Stop();
    }

    public void Stop()
    {
        _contest?.StopNow();
        _contest?.Release();
        _contest = null;
    }

    private static void PlayOnce(string path) => SoundManager.Instance.PlayOneShotAt(path, Vector3.Zero);
}
