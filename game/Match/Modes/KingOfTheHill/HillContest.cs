namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>
/// The contest for the hill. Players move its progress towards their own team, several players faster than one. Nothing moves while both
/// teams are on the hill. A team keeps the hill until the progress is back at the middle.
/// </summary>
/// <param name="captureTime">The time in which one player takes a neutral hill, in seconds.</param>
public sealed class HillContest(float captureTime)
{
    /// <summary>From minus to plus the capture time. Positive if the guards are ahead.</summary>
    public float Progress { get; set; }

    /// <summary>The number of living guards on the hill.</summary>
    public int CtCount { get; set; }
    public int TrCount { get; set; }

    /// <summary>The progress from −1 to 1.</summary>
    public float Fraction => Progress / captureTime;

    public bool IsContested => CtCount > 0 && TrCount > 0;

    /// <summary>For clients that only know who holds the hill.</summary>
    public void Hold(Team team) =>
        Progress = team switch
        {
            Team.Ct => captureTime,
            Team.Tr => -captureTime,
            _ => 0,
        };

    public void Advance(float seconds)
    {
        if (!IsContested)
            Progress = Math.Clamp(Progress + seconds * (CtCount - TrCount), -captureTime, captureTime);
    }

    public Team GetDominantTeam(Team before) =>
        Progress == captureTime ? Team.Ct
        : Progress == -captureTime ? Team.Tr
        : (before == Team.Tr && Progress >= 0) || (before == Team.Ct && Progress <= 0) ? Team.None
        : before;

    /// <summary>Returns the state of the hill. An empty or contested hill keeps its previous state.</summary>
    public ZoneState GetState(ZoneState before) =>
        Maths.Approximately(Progress, captureTime) ? ZoneState.CapturedByCt
        : Maths.Approximately(Progress, -captureTime) ? ZoneState.CapturedByTr
        : CtCount > 0 && TrCount == 0 ? ZoneState.CapturingByCt
        : TrCount > 0 && CtCount == 0 ? ZoneState.CapturingByTr
        : before;
}
