using Korvanth.Rooms.Links;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Tests.Menu;
using Korvanth.Zenk.Stats;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// A match of complete clients without bots. Players stand still and only do what they are told. Each has their own <see cref="Cable"/>.
/// </summary>
internal sealed class Stage : IDisposable
{
    private const double FrameTime = 1 / 30.0;

    /// <summary>For times in which players only wait. With longer frames, the game's clock would fall behind.</summary>
    private const double LongFrameTime = 0.1;

    private const double BackendInterval = 0.5;

    /// <summary>Players get rewards after a match of this length, in seconds.</summary>
    private const double RewardedLength = 185;

    /// <summary>The experience of a player who reaches the next level with the first points.</summary>
    private const int AlmostNextLevel = 2999;

    /// <summary>In metres per second. The server does not believe in faster players.</summary>
    private const float FlightSpeed = 12;

    /// <summary>Metres above a place, where nothing is in the way and nothing can be taken.</summary>
    private const float FlightHeight = 20;

    private readonly MatchBed _bed;
    private readonly Residents _residents;
    private readonly Cable[] _cables;
    private readonly List<ItemGrantReason>[] _rewards;
    private readonly Dictionary<int, Vector3> _flights = [];
    private readonly int _players;

    /// <summary>The last round whose beginning a player has missed.</summary>
    private readonly Dictionary<int, double> _missedRounds = [];

    /// <summary>The start of the present round. A master client that has just lost the line can count a round that others begin anew.</summary>
    private double _round;
    private double _frameTime = FrameTime;
    private bool _isEnding;

    /// <param name="isPublic">In public ranked matches, the server assigns the teams and counts the rounds.</param>
    public Stage(int players, string mode, string level, int seed, bool isPublic)
    {
        (Mode, IsPublic, _players) = (mode, isPublic, players);
        var folders = Enumerable.Range(0, players + 1).Select(_ => TemporaryFolder.Create()).ToArray();
        // The last client is for a newcomer.
        _bed = new MatchBed(
            players + 1,
            mode,
            level,
            i => new AppOptions { Seed = seed * 100 + i, DataFolder = folders[i] },
            hasBackend: true
        )
        {
            GameType = isPublic ? GameType.Public : GameType.Private,
        };
        (_bed.Bench.FrameTime, _bed.Bench.BackendInterval) = (FrameTime, BackendInterval);
        // Without accounts, nothing counts for statistics, experience and missions.
        _residents = new Residents(_bed.Bench, [.. folders.Select((_, i) => $"player {i}")]);
        _bed.Bench.HavePlayed();
        _cables = [.. folders.Select(_ => new Cable(_bed.Bench, new LinkConditions { DelayMs = 20 }))];
        _rewards = [.. folders.Select(_ => new List<ItemGrantReason>())];
        for (var i = 0; i <= players; i++)
        {
            SetUp(i);
            // There are also rewards for new levels.
            _residents.Await(
                i,
                () =>
                {
                    ZenkPlayerStatsService.Instance!.Stats!.SetLevelXp(AlmostNextLevel);
                    return ZenkPlayerStatsService.Instance!.StoreStats();
                }
            );
        }
    }

    private void SetUp(int i)
    {
        _bed[i].ForgivesErrors = true;
        _bed.UserIds[i] = _residents.IdOf(i);
        _bed[i]
            .Do(() =>
            {
                EmbeddedRooms.Port = _cables[i].Port;
                EventPublisher.Subscribe<ItemsGrantedEvent>(granted => _rewards[i].Add(granted.Reason));
            });
    }

    public string Mode { get; }

    public bool IsPublic { get; }

    /// <summary>Whether a client that has started again can return to the match.</summary>
    public bool KeepsPlaces => IsPublic && ModeNames.IsRanked(Mode);

    /// <summary>Seconds since the beginning.</summary>
    public double Now { get; private set; }

    public Client this[int i] => _bed[i];

    public MatchBed Bed => _bed;

    /// <summary>Without the newcomer.</summary>
    public IEnumerable<int> Everybody => Enumerable.Range(0, _players);

    public string UserIdOf(int i) => _bed.UserIds[i];

    public IReadOnlyList<ItemGrantReason> RewardsOf(int i) => _rewards[i];

    private IEnumerable<int> Connected => Everybody.Where(i => !_cables[i].IsUnplugged && _bed[i].Do(() => PhotonNetwork.inRoom));

    public bool HasRounds => Mode is ModeNames.Defuse or ModeNames.Escalation || ModeNames.IsRanked(Mode);

    /// <param name="isLong">Whether the match is long enough for rewards.</param>
    public void Begin(bool isLong)
    {
        foreach (var i in Everybody)
            _bed.Join(i);
        // In public ranked matches, players get the same teams from the server.
        if (_players == 1 || KeepsPlaces)
            return;
        foreach (var i in Everybody)
            _bed.Choose(i, i % 2 == 0 ? Team.Ct : Team.Tr);
        if (isLong)
            EarnRewards();
    }

    public void Step()
    {
        foreach (var (i, place) in _flights)
            _bed[i].Do(() => Fly(place));
        if (_isEnding && Publish(() => new() { [MatchKeys.WantedState] = Winners }))
            _isEnding = false;
        _bed.Bench.Step();
        Now += _frameTime;
        if (HasRounds)
            NoteMissedRounds();
    }

    /// <summary>Finds players who are not back before the fight of a round begins. They watch it, like newcomers.</summary>
    private void NoteMissedRounds()
    {
        var rounds = Everybody.Select(i => _bed[i].Do(GetRoundStart)).ToArray();
        _round = rounds.Max();
        if (State(Array.IndexOf(rounds, _round)) != RoundStarting)
            foreach (var i in Everybody.Where(i => rounds[i] < _round))
                _missedRounds[i] = _round;
    }

    private static double GetRoundStart() => PhotonNetwork.room is { } room && room.GetRound() > 0 ? room.GetRoundStartTime() : 0;

    public bool HasMissedRound(int i) => _missedRounds.TryGetValue(i, out var missed) && missed == _round;

    public void Run(double seconds)
    {
        for (var end = Now + seconds - FrameTime / 2; Now < end; )
            Step();
    }

    /// <summary>Lets time pass in which nobody does anything.</summary>
    public void Wait(Func<bool> isOver, string what, double seconds = 60)
    {
        _bed.Bench.FrameTime = _frameTime = LongFrameTime;
        Until(isOver, what, seconds);
        _bed.Bench.FrameTime = _frameTime = FrameTime;
    }

    /// <summary>Lets the warm-up last so long that players get rewards for the match.</summary>
    private void EarnRewards()
    {
        var end = Now + RewardedLength;
        Wait(() => Now >= end || !Publish(RestartClock), "nobody can prolong the warm-up", RewardedLength + 1);
    }

    private static Hashtable RestartClock()
    {
        var changes = new Hashtable();
        changes.SetTime(PhotonNetwork.time);
        return changes;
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

    /// <summary>Whether the player has left this match for the next one.</summary>
    public bool IsInNextMatch(int i) => State(i) == NextMatch || State(i) == 0 && Exit(i) == null;

    public void Unplug(int i) => _cables[i].Unplug(_bed[i].Do(() => PhotonNetwork.Client));

    public void PlugIn(int i) => _cables[i].PlugIn(_bed[i].Do(() => PhotonNetwork.Client));

    /// <summary>Closes a player's game and starts it again. The player is not in the match then.</summary>
    public void Restart(int i)
    {
        _bed.Restart(i);
        _residents.Begin(i);
        SetUp(i);
    }

    /// <summary>A player enters the match, as a newcomer or after a restart.</summary>
    public void Join(int i) => _bed.Join(i);

    /// <summary>Lets a newcomer look at the room, and returns what they see otherwise than a player.</summary>
    public string[] CompareWithNewcomer(int i)
    {
        Join(_players);
        Run(1);
        var differences = Sight.Compare(_bed, i, _players);
        _bed.Leave(_players);
        return differences;
    }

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

    /// <summary>Plays rounds until a team has this score. Public ranked matches need that, because the server counts their rounds.</summary>
    public void PlayRounds(Cast cast, int score)
    {
        while (Math.Max(ScoreOf(Team.Ct), ScoreOf(Team.Tr)) < score)
        {
            var round = _round;
            cast.EndRound();
            Wait(() => _round > round && Everybody.All(i => State(i) == RoundPlaying && IsAlive(i)), "no round begins");
        }
    }

    private int ScoreOf(Team team) => _bed[Connected.First()].Do(() => PhotonNetwork.room!.GetTeamScore(team));

    /// <summary>Lets the match go on until everybody can fight.</summary>
    public void ReachFight()
    {
        const string fault = "not everybody can fight";
        var fight = HasRounds ? RoundPlaying : Playing;
        // The server does not count short rounds of public ranked matches.
        if (KeepsPlaces)
            Wait(CanFight, fault);
        else
            Until(CanFight, fault);

        bool CanFight()
        {
            var isFighting = Everybody.All(i => State(i) == fight);
            // In modes with rounds, the dead come back in the next one. A planted bomb takes its time.
            var isRoundInVain = isFighting && HasRounds && !Everybody.All(IsAlive);
            Publish(() => isRoundInVain || MayShorten(GameController.Instance.CurrentStateId) ? Shorten(1) : null);
            return isFighting && Everybody.All(i => IsAlive(i) && _bed[i].Do(IsVulnerable));
        }

        bool MayShorten(byte state) => state != fight && !(KeepsPlaces && state == RoundStarting);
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
