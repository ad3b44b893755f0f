using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Remembers where the bot last noticed each enemy: seen, heard or reported by the team. The team reports what its radar shows and where
/// a teammate was shot from. A person would know as much.
/// </summary>
internal sealed class PracticeMemory : IHitEventListener
{
    /// <summary>For this many seconds the radar shows where an enemy was.</summary>
    private const float RadarSeconds = 3;
    private const float SecondsToForget = 12;

    /// <summary>How long smoke hides the places within this distance, in metres.</summary>
    private const float SmokeSeconds = 15;
    private const float SmokeRadius = 6;

    /// <summary>The error, in metres, in what a teammate under fire reports about the shooter's position.</summary>
    private const float CallError = 3;

    private readonly Dictionary<int, Trace> _traces = [];
    private readonly List<Vector3> _lostFriends = [];
    private readonly List<Trace> _smokes = [];

    private readonly record struct Trace(Vector3 Place, float Time);

    /// <summary>When the bot was last hit.</summary>
    public float HitTime { get; private set; } = float.NegativeInfinity;
    public Vector3 HitFrom { get; private set; }

    /// <summary>Clears the memory for a new life.</summary>
    public void Forget()
    {
        _traces.Clear();
        HitTime = float.NegativeInfinity;
    }

    public void BeginRound()
    {
        _lostFriends.Clear();
        _smokes.Clear();
    }

    public void NoteSmoke(Vector3 place) => _smokes.Add(new(place, Time.Now));

    /// <summary>Whether a cloud of smoke already hides the place.</summary>
    public bool IsInSmoke(Vector3 place) =>
        _smokes.Exists(smoke => Time.Now - smoke.Time < SmokeSeconds && Vector3.Distance(smoke.Place, place) < SmokeRadius);

    public void Note(PlayerController enemy, Vector3 place) => _traces[enemy.OwnerActorId] = new(place, Time.Now);

    public void LookAtRadar()
    {
        if (!RadarManager.IsNetworkReady)
            return;
        foreach (var enemy in RadarManager.Instance.GetSnapshot(RadarSeconds).VisibleEnemies)
            if (PlayerManager.Instance.GetPlayerByActorId(enemy.actorID) is { IsDead: false } body)
                Note(body, body.Transform.Position);
    }

    /// <summary>Finds the nearest enemy whom the bot noticed within the last seconds.</summary>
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

    /// <summary>Counts the teammates who died near a place in this round.</summary>
    public int CountLostFriends(Vector3 place, float within) => _lostFriends.Count(lost => Vector3.Distance(lost, place) < within);

    void IHitEventListener.OnHitEvent(HitEvent hit)
    {
        var shooter = PlayerManager.Instance.GetPlayerByActorId(hit.Shooter.actorID);
        if (hit.Victim.IsLocal && shooter != null)
        {
            // The hit indicator shows only the direction, not the distance.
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
