/*
 * Runs GameStateMachine on up to three clients and compares the events that each one records.
 * Enter brings a client into the room and Start launches its machine; Join does both, and the last
 * test splits them to have a member without a machine. Phase and Listener write to the client's
 * own list in _seen: a state's id with a plus or minus for entering or leaving, the countdown
 * notices, and the start and end of the game. Warmup has the id 11 and Playing 30.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>Clients in one room with the states of a small match that only exists in this test.</summary>
public sealed class StateMachineTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test and disposes it afterwards, so tests share
    /// neither room nor records.
    /// </summary>
    private readonly Bench _bench = new(3);
    private readonly List<string>[] _seen =
    [
        [],
        [],
        [],
    ];

    private sealed class Phase(byte id, double seconds, List<string> seen) : TimedMatchPhase(seconds)
    {
        public override byte Id => id;

        public override void Bind(GameController match) { }

        public override Hashtable Init()
        {
            // Adds to the table of the base class, so what TimedMatchPhase publishes is kept.
            var published = base.Init();
            published["by"] = PhotonNetwork.player.actorID;
            return published;
        }

        protected override void OnEnter() => seen.Add($"+{id}");

        protected override void OnFiveSecondsLeft() => seen.Add("5 s");

        protected override void OnTenSecondsLeft() => seen.Add("10 s");

        protected override void OnExit() => seen.Add($"-{id}");
    }

    private sealed class Listener(List<string> seen) : IGameStateListener
    {
        public void OnGameInit() => seen.Add("init");

        public void OnGameFinished() => seen.Add("end");

        public void OnGameStateChanged(IGameStateHandler state) { }
    }

    private void Join(int i, byte state = None)
    {
        Enter(i, state);
        Start(i);
    }

    private void Enter(int i, byte state = None)
    {
        var client = _bench[i];
        client.Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", _bench.RoomPort, "", "1.0"));
        _bench.Until(() => client.Do(() => PhotonNetwork.connectedAndReady));
        // The options count only for the client that creates the room; a state passed by a later
        // one has no effect.
        var options = new RoomOptions { Properties = new() { [MatchKeys.State] = state } };
        client.Do(() => PhotonNetwork.JoinOrCreateRoom("match", options, null, null));
        _bench.Until(() => client.Do(() => PhotonNetwork.inRoom));
    }

    /// <summary>A warm-up of 3 s, 20 s of playing, and the end of the match.</summary>
    private void Start(int i) =>
        _bench[i]
            .Do(() =>
            {
                var machine = new GameStateMachine(StateRouter.Create(Warmup, Playing).Route(Playing, Terminal), new Listener(_seen[i]));
                machine.Register(new Phase(Warmup, 3, _seen[i]));
                machine.Register(new Phase(Playing, 20, _seen[i]));
                CoroutineRunner.Instance.StartRoutine(machine.Run());
            });

    private void Leave(int i) =>
        _bench[i]
            .Do(() =>
            {
                // The machine is stopped first, so that it does not run on without a room.
                CoroutineRunner.Instance.StopAllRoutines();
                PhotonNetwork.LeaveRoom(becomeInactive: false);
            });

    private string Saw(int i) => string.Join(' ', _seen[i]);

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void All_clients_follow_the_masters_states_and_clock()
    {
        Join(0);
        Join(1);
        // After 10 s the warm-up is over and about 13 s of playing remain, so client 2 still gets
        // both notices.
        _bench.Run(10);
        Join(2);
        _bench.Until(() => _seen.All(seen => seen.Contains("end")), 20);
        // The warm-up of 3 s is shorter than both limits, so its notices come right away, 5 s
        // before 10 s. In the 20 s of playing they come as time runs down.
        Assert.Equal("+11 init 5 s 10 s -11 +30 10 s 5 s -30 end", Saw(0));
        Assert.Equal(Saw(0), Saw(1));
        // A player who joins in the middle does not see the warm-up.
        Assert.Equal("+30 init 10 s 5 s -30 end", Saw(2));
    }

    [Fact]
    public void A_room_in_an_unknown_state_begins_with_the_first_one()
    {
        // No phase is registered for 77.
        Join(0, state: 77);
        Join(1);
        _bench.Until(() => _seen[0].Contains("+30") && _seen[1].Contains("+30"), 10);
        Assert.Equal(["+11", "init"], _seen[0].Take(2));
    }

    [Fact]
    public void A_new_master_ends_a_state_at_the_time_that_the_old_one_planned()
    {
        Join(0);
        Join(1);
        Join(2);
        _bench.Until(() => _seen.All(seen => seen.Contains("+30")));
        Leave(0);
        _bench.Until(() => _seen[1].Contains("end") && _seen[2].Contains("end"), 25);
        Assert.Equal(20, _bench[1].Do(GameRpcHelper.GetElapsedTime), 0.3);
    }

    [Fact]
    public void The_clock_runs_on_if_the_master_leaves_while_the_next_one_is_loading()
    {
        Join(0);
        Enter(1);
        _bench.Until(() => _seen[0].Contains("+30"));
        var began = _bench[0].Do(() => PhotonNetwork.room!.GetTime());
        // About 12 s of playing remain after this. If client 1 began the 20 s anew, the end would
        // not come within the 15 s allowed below.
        _bench.Run(8);
        Leave(0);
        _bench.Until(() => _bench[1].Do(() => PhotonNetwork.isMasterClient));
        Start(1);
        _bench.Until(() => _seen[1].Contains("end"), 15);
        Assert.Equal("+30 init 10 s 5 s -30 end", Saw(1));
        // The start time in the room must be the one written under the old master.
        Assert.Equal(began, _bench[1].Do(() => PhotonNetwork.room!.GetTime()));
    }
}
