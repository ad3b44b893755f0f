using Korvanth.Rooms.Links;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Tests.Menu;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// A match of complete clients without bots. Players stand still and only do what they are told. Each has their own <see cref="Cable"/>.
/// </summary>
internal sealed class Stage : IDisposable
{
    private const double FrameTime = 1 / 30.0;

    /// <summary>In metres per second. The server does not believe in faster players.</summary>
    private const float FlightSpeed = 12;

    /// <summary>Metres above a place, where nothing is in the way and nothing can be taken.</summary>
    private const float FlightHeight = 20;

    private readonly MatchBed _bed;
    private readonly Cable[] _cables;
    private readonly Dictionary<int, Vector3> _flights = [];
    private bool _isEnding;

    public Stage(int players, string mode, string level, int seed)
    {
        Mode = mode;
        // Players choose their teams themselves in private matches only.
        _bed = new MatchBed(players, mode, level, i => new AppOptions { Seed = seed * 100 + i })
        {
            GameType = ModeNames.IsRanked(mode) ? GameType.Private : GameType.Public,
        };
        _bed.Bench.FrameTime = FrameTime;
        // Without accounts, nothing counts for statistics, experience and missions.
        _ = new Residents(_bed.Bench, [.. Enumerable.Range(0, players).Select(i => $"player {i}")]);
        _cables = [.. _bed.Bench.Clients.Select(_ => new Cable(_bed.Bench, new LinkConditions { DelayMs = 20 }))];
        foreach (var i in Everybody)
        {
            _bed[i].ForgivesErrors = true;
            _bed[i].Do(() => EmbeddedRooms.Port = _cables[i].Port);
        }
    }

    public string Mode { get; }

    /// <summary>Seconds since the beginning.</summary>
    public double Now { get; private set; }

    public Client this[int i] => _bed[i];

    public MatchBed Bed => _bed;

    public IEnumerable<int> Everybody => Enumerable.Range(0, _cables.Length);

    private IEnumerable<int> Connected => Everybody.Where(i => !_cables[i].IsUnplugged && _bed[i].Do(() => PhotonNetwork.inRoom));

    public bool HasRounds => Mode is ModeNames.Defuse or ModeNames.Escalation || ModeNames.IsRanked(Mode);

    public void Begin()
    {
        foreach (var i in Everybody)
            _bed.Join(i);
        if (Everybody.Count() == 1)
            return;
        foreach (var i in Everybody)
            _bed.Choose(i, i % 2 == 0 ? Team.Ct : Team.Tr);
    }

    public void Step()
    {
        foreach (var (i, place) in _flights)
            _bed[i].Do(() => Fly(place));
        if (_isEnding && Publish(() => new() { [MatchKeys.WantedState] = Winners }))
            _isEnding = false;
        _bed.Bench.Step();
        Now += FrameTime;
    }

    public void Run(double seconds)
    {
        for (var end = Now + seconds - FrameTime / 2; Now < end; )
            Step();
    }

    /// <param name="what">What is wrong if it does not happen.</param>
    public void Until(Func<bool> isSo, string what, double seconds = 60)
    {
        for (var end = Now + seconds; !isSo(); Step())
            if (Now > end)
                throw new InvalidOperationException($"{what}: {string.Join(", ", Everybody.Select(Describe))}");
    }

    private string Describe(int i) =>
        $"player {i} {(IsAlive(i) ? "lives" : "is dead")} in state {State(i)}{(Exit(i) is { } exit ? $" ({exit})" : "")}";

    public byte State(int i) => _bed.State(i);

    public Team TeamOf(int i) => _bed[i].Do(() => PhotonNetwork.player.GetTeam());

    public bool IsAlive(int i) => _bed.Player(i) is { IsDead: false };

    public bool IsBack(int i) => _bed[i].Do(() => PhotonNetwork.inRoom && PhotonNetwork.isMessageQueueRunning);

    public string? Exit(int i) => _bed.Exits(i).FirstOrDefault();

    public void Unplug(int i) => _cables[i].Unplug(_bed[i].Do(() => PhotonNetwork.Client));

    public void PlugIn(int i) => _cables[i].PlugIn(_bed[i].Do(() => PhotonNetwork.Client));

    /// <summary>Lets the master client change the room. Does nothing if it has no connection.</summary>
    public bool Publish(Func<Hashtable?> change)
    {
        foreach (var i in Connected)
            if (_bed[i].Do(() => PhotonNetwork.isMasterClient))
            {
                _bed[i]
                    .Do(() =>
                    {
                        if (change() is { } changes)
                            PhotonNetwork.room!.SetCustomProperties(changes);
                    });
                return true;
            }
        return false;
    }

    /// <summary>Shortens the present state of the match, so that it ends after some seconds.</summary>
    public void Hurry(double seconds) => Publish(() => Shorten(seconds));

    private static Hashtable? Shorten(double seconds)
    {
        if (GameController.Instance.CurrentState is not TimedMatchPhase phase || phase.GetRemainingTime() <= seconds)
            return null;
        var changes = new Hashtable();
        changes.SetTime(PhotonNetwork.room!.GetTime() - (phase.GetRemainingTime() - seconds));
        return changes;
    }

    /// <summary>Ends a match without rounds as soon as there is a master client.</summary>
    public void End() => _isEnding = true;

    /// <summary>Lets the match go on until everybody can fight.</summary>
    public void ReachFight()
    {
        var fight = HasRounds ? RoundPlaying : Playing;
        Until(
            () =>
            {
                var isFighting = Everybody.All(i => State(i) == fight);
                // In modes with rounds, the dead come back in the next one. A planted bomb takes its time.
                var isRoundInVain = isFighting && HasRounds && !Everybody.All(IsAlive);
                Publish(() => isRoundInVain || GameController.Instance.CurrentStateId != fight ? Shorten(1) : null);
                return isFighting && Everybody.All(i => IsAlive(i) && _bed[i].Do(IsVulnerable));
            },
            "not everybody can fight"
        );
    }

    private static bool IsVulnerable() => !PhotonNetwork.player.IsUntouchable(PhotonNetwork.time);

    /// <summary>Brings a player above a place, where they stay until they land.</summary>
    public void Hover(int i, Vector3 place)
    {
        _flights[i] = place;
        Until(() => _bed[i].Do(() => IsAbove(place)), "a player cannot fly", 40);
    }

    public void Land(int i)
    {
        if (_flights.Remove(i, out var place))
            _bed[i].Do(() => GameController.Instance.PlayerController.IfAlive()?.Transform.Position = place);
    }

    private static void Fly(Vector3 place)
    {
        if (GameController.Instance.PlayerController is not { IsDead: false } player)
            return;
        var way = (place - player.Transform.Position) with { Y = 0 };
        var step = Math.Min(way.Length(), (float)(FlightSpeed * FrameTime));
        player.Transform.Position = player.Transform.Position with { Y = place.Y + FlightHeight } + Maths.Normalize(way) * step;
    }

    private static bool IsAbove(Vector3 place) =>
        GameController.Instance.PlayerController is { } player && ((place - player.Transform.Position) with { Y = 0 }).Length() < 0.1f;

    public void Dispose() => _bed.Dispose();
}
