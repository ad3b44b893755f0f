namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>Plays a rising tone while the player's team takes the hill, and a falling one while the enemy does.</summary>
public sealed class ContestSoundPlayer(KingOfTheHillSoundEvents soundEvents)
{
    private const float Full = 0.99f;

    private AudioInstance? _contest;
    private Team _capturedTeam;
    private float _lastFraction;

    /// <param name="fraction">-1 to 1. Positive if the counter-terrorists are ahead.</param>
    /// <param name="ctCount">Living players on the hill.</param>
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

        // If a team holds the whole hill, the tone is only heard while enemies are on it.
        if (isFull ? ctCount > 0 && trCount > 0 : ctCount > 0 || trCount > 0)
        {
            if (_contest == null)
            {
                _contest = Audio.Create(soundEvents.ContestEvent);
                _contest.Set("exit", 0);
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
