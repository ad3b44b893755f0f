/*
 * Tests the services that the game's code reaches through static access: singletons, networked
 * singletons, the event publisher and the executor for the main thread. The nested classes are the
 * smallest possible services of each kind. Tests with one player use a Client, and those with a
 * network use a Bench, where code runs for a certain client inside Do. AwaitReferee and Enter
 * bring a client into the shared room and start the wait for the networked service.
 */
using System.Collections.Concurrent;
using Korvanth.Vashmere.Core2;

namespace Korvanth.Vashmere.Tests.Foundations;

public sealed class ServiceTests
{
    private sealed class Shop : Singleton<Shop>
    {
        /// <summary>
        /// Becomes 3 only if Initialize has run.
        /// </summary>
        public int Goods;

        protected override void Initialize() => Goods = 3;
    }

    private sealed class Lamp : LazySingleton<Lamp>;

    private sealed class Radio : PunSingleton<Radio>;

    private sealed class Referee : ScenePhotonBehavior<Referee>
    {
        public object? Rules;
        /// <summary>
        /// Counts instantiations on this one component, so both a duplicate message and a respawn
        /// can be seen.
        /// </summary>
        public int Created;

        protected override void OnInstantiated(object[]? instantiationData)
        {
            Rules = instantiationData?[0];
            Created++;
        }
    }

    [Fact]
    public void Services_end_with_their_scene_and_can_be_created_again()
    {
        using var client = new Client();
        // A Shop has to be created explicitly, while Lamp and Radio come into being when their
        // Instance is first read.
        Assert.Equal("Shop not initialized", Assert.Throws<InvalidOperationException>(() => Shop.Instance).Message);
        // The second round fails if anything static outlives the destroyed objects of the first.
        for (var match = 0; match < 2; match++)
        {
            Assert.False(Shop.HasInstance || Lamp.HasInstance);
            Shop.Create();
            Assert.Equal(3, Shop.Instance.Goods);
            Assert.Equal("Shop already initialized", Assert.Throws<InvalidOperationException>(Shop.Create).Message);
            Assert.Same(Lamp.Instance, Lamp.Instance);
            Assert.Equal("Lamp", Lamp.Instance.Name);
            // Arguments are evaluated from left to right, so reading Instance creates the Radio
            // before the listeners are looked up.
            Assert.Contains(Radio.Instance, PhotonNetworkExtension.MessageListeners);

            EngineObject.Destroy(Shop.Instance.SceneObject);
            EngineObject.Destroy(Lamp.Instance.SceneObject);
            EngineObject.Destroy(Radio.Instance.SceneObject);
            // The step lets the destruction finish before the listeners are checked.
            client.Step();
            Assert.Empty(PhotonNetworkExtension.MessageListeners);
        }
    }

    [Fact]
    public void The_master_creates_a_service_for_everybody_once()
    {
        using var bench = new Bench(clients: 3);
        var waiting = new Dictionary<Client, Routine>();
        void Begin(Client client) => waiting[client] = AwaitReferee(bench, client);
        // Client 1 enters first and so becomes the master. Client 0 waits together with it, and
        // client 2 joins only later and must still receive the service that already exists.
        Begin(bench[1]);
        Begin(bench[0]);
        bench.Run(0.2);
        Begin(bench[2]);
        bench.Run(0.5);

        foreach (var client in bench.Clients)
            client.Do(() =>
            {
                Assert.False(waiting[client].IsRunning);
                Assert.True(Referee.IsNetworkReady);
                Assert.Equal(("fair", 1), (Referee.Instance.Rules, Referee.Instance.Created));
                // Owner 0 means the scene and not a player, so the service does not belong to the
                // client that spawned it.
                Assert.Equal(0, PhotonBehavior.GetOwnerId(Referee.Instance.GetNetworkView().viewID));
            });

        var before = bench[1].Do(() => Referee.Instance.GetNetworkView().viewID);
        // Only the master may respawn the service, and here that is client 1.
        bench[0].Do(() => Assert.Throws<InvalidOperationException>(() => Referee.Instance.Respawn()));
        bench[1].Do(() => Referee.Instance.Respawn());
        bench.Run(0.2);
        // Created reaches 2 because the same component is instantiated again, now under a new view
        // id.
        Assert.All(bench.Clients, client => Assert.Equal(2, client.Do(() => Referee.Instance.Created)));
        Assert.All(bench.Clients, client => Assert.NotEqual(before, client.Do(() => Referee.Instance.GetNetworkView().viewID)));

        // The singleton ends with its room.
        bench[0].Do(() => PhotonNetwork.LeaveRoom(false));
        bench.Run(0.2);
        bench[0].Do(() => Assert.False(Referee.IsNetworkReady));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void Each_match_has_its_own_services(int players)
    {
        using var bench = new Bench(players, null, ("Game", "<Scene/>"));
        // Collects the services of all clients over all matches. Add returns false for one seen
        // before, which reveals services left from an earlier match as well as services shared by
        // two clients. With 10 players it ends with 10 * 4 * 3 = 120 entries.
        var known = new HashSet<Component>();
        for (var match = 0; match < 3; match++)
        {
            foreach (var client in bench.Clients)
                client.Do(() => Scenes.Load("Game", additive: false));
            bench.Run(0.1);
            foreach (var client in bench.Clients)
                client.Do(() =>
                {
                    // Runs after the new scene has replaced the old one and before anything is
                    // created, so whatever is found here was left by the previous match.
                    Assert.False(Shop.HasInstance || Lamp.HasInstance || Referee.IsNetworkReady);
                    Assert.DoesNotContain(PhotonNetworkExtension.MessageListeners, listener => listener is Radio);
                    Shop.Create();
                });
            foreach (var client in bench.Clients)
                AwaitReferee(bench, client);
            bench.Until(() => bench.Clients.All(client => client.Do(() => Referee.IsNetworkReady)));

            foreach (var client in bench.Clients)
                client.Do(() =>
                {
                    Assert.Equal(players, PhotonNetwork.playerList.Length);
                    Assert.Equal(("fair", 1), (Referee.Instance.Rules, Referee.Instance.Created));
                    foreach (var service in (Component[])[Shop.Instance, Lamp.Instance, Radio.Instance, Referee.Instance])
                        Assert.True(known.Add(service), $"{service} is from an earlier match.");
                    PhotonNetwork.Disconnect();
                });
            // All must be disconnected before the next match, which connects them anew.
            bench.Until(() => bench.Clients.All(client => client.Do(() => !PhotonNetwork.connected)));
        }
    }

    private static Routine AwaitReferee(Bench bench, Client client)
    {
        client.Do(() =>
        {
            // The pool must know the Referee before the client enters, because a service that
            // already exists can arrive as soon as the room is joined.
            var pool = new NetworkObjectPool();
            pool.RegisterSingleton<Referee>();
            PhotonNetwork.ObjectPool = pool;
        });
        Enter(bench, client);
        return client.Do(() => CoroutineRunner.Instance.StartRoutine(Referee.Spawn(["fair"])));
    }

    /// <summary>
    /// Connects and joins in two steps, each of which waits for the one before. The first client
    /// creates the room and later ones join it by the same name.
    /// </summary>
    internal static void Enter(Bench bench, Client client)
    {
        client.Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", bench.RoomPort, "", "1.0"));
        bench.Until(() => client.Do(() => PhotonNetwork.connectedAndReady));
        client.Do(() => PhotonNetwork.JoinOrCreateRoom("room", null, null, null));
        bench.Until(() => client.Do(() => PhotonNetwork.inRoom));
    }

    private sealed class Bell(int tone) : BaseEvent
    {
        public int Tone { get; } = tone;
    }

    [Fact]
    public void A_failing_subscriber_does_not_affect_the_others()
    {
        using var client = new Client();
        var heard = new List<int>();
        Action<Bell> listen = bell => heard.Add(bell.Tone);
        // Nobody has subscribed yet, so this event is lost and heard stays empty.
        EventPublisher.Publish(new Bell(0));
        EventPublisher.Subscribe(listen);
        // Sits between two subscriptions of listen. The first has added one entry when this
        // throws, so the message says 1 + 1 = 2, and the second must still be called.
        EventPublisher.Subscribe<Bell>(bell => throw new InvalidOperationException($"cracked at {bell.Tone + heard.Count}"));
        EventPublisher.Subscribe(listen);
        client.Expect("cracked at 2");
        EventPublisher.Publish(new Bell(1));
        Assert.Equal([1, 1], heard);
        // Events go to the subscribers of the type argument, not of the object's own type, so no
        // subscriber of Bell hears this one.
        EventPublisher.Publish<BaseEvent>(new Bell(5));
        // Removes one of the two subscriptions, so the next event is heard once.
        EventPublisher.Unsubscribe(listen);
        client.Expect("cracked");
        EventPublisher.Publish(new Bell(2));
        Assert.Equal([1, 1, 2], heard);
        Assert.Equal("event", Assert.Throws<ArgumentNullException>(() => EventPublisher.Publish<Bell>(null!)).ParamName);

        // A subscriber must not unsubscribe while it handles an event.
        Action<Bell>? leaver = null;
        leaver = _ => EventPublisher.Unsubscribe(leaver!);
        EventPublisher.Subscribe(leaver);
        client.Expect("cracked");
        // Unlike an exception inside a subscriber, this one reaches the caller of Publish.
        Assert.Throws<InvalidOperationException>(() => EventPublisher.Publish(new Bell(3)));
    }

    [Fact]
    public void Other_threads_can_run_code_on_the_main_thread()
    {
        using var client = new Client();
        // Both instances are read here first, so that they are created on the main thread and not
        // by a worker.
        var executor = MainThreadExecutor.Instance;
        _ = Log2.Instance;
        var thread = Environment.CurrentManagedThreadId;
        var ran = new ConcurrentQueue<int>();
        Parallel.For(0, 100, i => executor.Enqueue(() => ran.Enqueue(Environment.CurrentManagedThreadId)));
        // Code added while the queue is being worked off still runs in the same step, which makes
        // 100 + 1 = 101 entries.
        executor.Enqueue(() => executor.Enqueue(() => ran.Enqueue(thread)));
        client.Step();
        Assert.Equal(Enumerable.Repeat(thread, 101), ran);

        // Both exceptions are logged at once, but each step reports only one of them, in order.
        for (var i = 0; i < 2; i++)
            Log2.Exception(new InvalidOperationException($"thread {i}"));
        client.Expect("thread 0");
        client.Step();
        client.Expect("thread 1");
        client.Step();
    }
}
