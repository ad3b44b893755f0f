using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Remembers where enemies are: seen, heard, or reported by the team. The team reports what its radar shows and where shots came from, so a
/// bot knows no more than a player.
/// </summary>
internal sealed class PracticeMemory : IHitEventListener
{
    /// <summary>Seconds for which the radar shows a last seen enemy.</summary>
    private const float RadarSeconds = 3;
    private const float SecondsToForget = 12;

    /// <summary>The error of a teammate's report about the origin of a shot, in metres.</summary>
    private const float CallError = 3;

    private readonly Dictionary<int, Trace> _traces = [];
    private readonly List<Vector3> _lostFriends = [];

    private readonly record struct Trace(Vector3 Place, float Time);

    /// <summary>The time of the last hit, and the position of the shooter.</summary>
    public float HitTime { get; private set; } = float.NegativeInfinity;
    public Vector3 HitFrom { get; private set; }

    /// <summary>Called at the beginning of a life.</summary>
    public void Forget()
    {
        _traces.Clear();
        HitTime = float.NegativeInfinity;
    }

    public void BeginRound() => _lostFriends.Clear();

    public void Note(PlayerController enemy, Vector3 place) => _traces[enemy.OwnerActorId] = new(place, Time.Now);

    public void LookAtRadar()
    {
        if (!RadarManager.IsNetworkReady)
            return;
        foreach (var enemy in RadarManager.Instance.GetSnapshot(RadarSeconds).VisibleEnemies)
            if (PlayerManager.Instance.GetPlayerByActorId(enemy.actorID) is { IsDead: false } body)
                Note(body, body.Transform.Position);
    }

    /// <summary>The nearest enemy who was reported in the last seconds.</summary>
    public Vector3? FindEnemy(Vector3 place, float within, float seconds)
    {
        var (nearest, least) = ((Vector3?)null, within);
        foreach (var trace in _traces.Values)
            if (Time.Now - trace.Time <= seconds && Vector3.Distance(trace.Place, place) is var away && away < least)
                (nearest, least) = (trace.Place, away);
        return nearest;
    }

    public int CountEnemies(Vector3 place, float within)
    {
        var count = 0;
        foreach (var trace in _traces.Values)
            if (Time.Now - trace.Time <= SecondsToForget && Vector3.Distance(trace.Place, place) < within)
                count++;
        return count;
    }

    /// <summary>Only counts this round.</summary>
    public int CountLostFriends(Vector3 place, float within) => _lostFriends.Count(lost => Vector3.Distance(lost, place) < within);

    void IHitEventListener.OnHitEvent(HitEvent hit)
    {
        var shooter = PlayerManager.Instance.GetPlayerByActorId(hit.Shooter.actorID);
        if (hit.Victim.IsLocal && shooter != null)
        {
            // Players only see the direction of a hit, not the distance.
            (HitTime, HitFrom) = (Time.Now, shooter.Transform.Position);
            return;
        }
        if (!hit.Victim.IsDead())
            return;
        _traces.Remove(hit.Victim.actorID);
        if (hit.Victim.GetTeam() != PhotonNetwork.player.GetTeam())
            return;
        _lostFriends.Add(hit.HitData.GetFirst().point);
        if (shooter != null && hit.Shooter.GetTeam() != hit.Victim.GetTeam())
            Note(
                shooter,
                shooter.Transform.Position + new Vector3(Rand.Range(-CallError, CallError), 0, Rand.Range(-CallError, CallError))
            );
    }

    void IHitEventListener.OnSuicideEvent(PhotonPlayer player) => _traces.Remove(player.actorID);
}
