namespace Korvanth.Vashmere.Match;

/// <summary>
/// Adds points to the scores of the teams. Every client remembers the latest points, and the master client publishes them. It also publishes
/// which of them the scores contain, so that the next master client neither loses nor repeats any.
/// </summary>
public sealed class TeamPoints
{
    /// <summary>More than all players earn until a silent master client is replaced, or has caught up after its return.</summary>
    private const int MostRemembered = 200;

    /// <summary>In seconds. If this client has heard nothing for longer, another one has counted.</summary>
    private const double LongestSilence = 5;

    /// <summary>
    /// The moment is the number of a remote call or, in modes that count seconds, a time on the room's clock. Both are the same on all
    /// clients, and no mode has points of both kinds.
    /// </summary>
    private readonly Queue<(double Moment, Team Team, int Points)> _latest = [];
    private double _lastStep;

    /// <summary>No score gets higher by these points.</summary>
    public int MostScore { get; set; } = int.MaxValue;

    /// <summary>Only for points that a remote call brings. Call it on every client while that call is handled.</summary>
    public void Add(Team team, int points) => Remember(PhotonNetwork.lastItem, team, points);

    /// <summary>Adds points for the time in which a team holds something. Call it once a frame on every client.</summary>
    /// <param name="holder"><see cref="Team.None"/> if no team holds it.</param>
    public void AddSeconds(Team holder, double pointsPerSecond = 1)
    {
        // Without a connection, this client does not know who holds it.
        var step = Math.Floor(PhotonNetwork.heardAt * pointsPerSecond);
        if (step - _lastStep > LongestSilence * pointsPerSecond)
            _lastStep = step;
        while (_lastStep < step)
        {
            _lastStep++;
            if (holder != Team.None)
                Remember(_lastStep / pointsPerSecond, holder, 1);
        }
    }

    /// <summary>Publishes the points that the scores lack, if this is the master client. Call it once a frame during the match.</summary>
    public void Publish()
    {
        if (!PhotonNetwork.isMasterClient)
            return;
        var room = PhotonNetwork.room!;
        var (counted, ct, tr) = (room.GetLastScored(), room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr));
        var last = counted;
        foreach (var (moment, team, points) in _latest)
        {
            if (moment <= counted)
                continue;
            last = moment;
            if (team == Team.Ct)
                ct = Raise(ct, points);
            else
                tr = Raise(tr, points);
        }
        if (last == counted)
            return;
        // All in one update. A former master client may still write, and its scores must fit to what they contain.
        var published = new Hashtable();
        published.SetTeamScore(Team.Ct, ct);
        published.SetTeamScore(Team.Tr, tr);
        published.SetLastScored(last);
        room.SetCustomProperties(published);
    }

    private int Raise(int score, int points) => Math.Max(score, Math.Min(score + points, MostScore));

    private void Remember(double moment, Team team, int points)
    {
        if (_latest.Count == MostRemembered)
            _latest.Dequeue();
        _latest.Enqueue((moment, team, points));
    }
}
