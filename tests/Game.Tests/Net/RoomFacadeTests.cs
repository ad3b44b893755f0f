/*
 * Checks that the PhotonNetwork facade shares objects, remote calls, streams, events and
 * notifications as its callers expect. The first test connects three clients of one process to a
 * room, where each client's Shelf hands out a Radio prepared in advance. Radio notes what reaches
 * it, so the test acts on the first client, lets the bench run and then looks at every client. The
 * other two tests need no room and call the event and notification methods directly.
 */
namespace Korvanth.Vashmere.Tests.Net;

public sealed class RoomFacadeTests
{
    private enum Mood : byte
    {
        Calm,
        Cross,
    }

    private sealed class Radio : RoomCallbacks, IStreamed
    {
        public readonly List<string> Heard = [];
        public int Volume;
        public int Created;

        /// <summary>
        /// Notifications go to the listeners in this list. OnDestroyed takes the radio off again,
        /// so that a destroyed one isn't called.
        /// </summary>
        protected override void OnCreated() => PhotonNetworkExtension.MessageListeners.Add(this);

        protected override void OnDestroyed() => PhotonNetworkExtension.MessageListeners.Remove(this);

        public override void OnNetworkInstantiate(PhotonMessageInfo info) => Created = info.viewId;

        public override void OnPlayerConnected(PhotonPlayer newPlayer) => Heard.Add($"{newPlayer.NickName} came");

        /// <summary>
        /// Called by name from other clients. The caller passes the text and the mood, and the
        /// receiving side adds info, from which the sender's number comes.
        /// </summary>
        [RemoteCall(Caller.Anybody)]
        private void Say(string text, Mood mood, PhotonMessageInfo info) => Heard.Add($"{info.sender!.actorID}: {text} ({mood})");

        /// <summary>
        /// Public but without the RemoteCall attribute, so a remote call by this name has to be
        /// refused.
        /// </summary>
        public void Secret() => Heard.Add("secret");

        public void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info)
        {
            if (stream.IsWriting)
                stream.Write(Volume);
            else
                Volume = (int)stream.Read()!;
        }
    }

    /// <summary>
    /// Holds a single object and gives that one out instead of a new one. Destroy merely switches
    /// it off, so the object itself lives on.
    /// </summary>
    private sealed class Shelf(SceneObject radio) : INetworkObjectPool
    {
        public SceneObject? Instantiate(string name, Vector3 position, Quaternion rotation)
        {
            radio.SetActive(true);
            return name == "Radio" ? radio : null;
        }

        public void Destroy(SceneObject sceneObject) => sceneObject.SetActive(false);
    }

    private static void Enter(Bench bench)
    {
        // Clients enter one after another, each waiting until it is in the room. This gives the
        // first client actor number 1, which the test relies on.
        foreach (var client in bench.Clients)
        {
            Assert.True(client.Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", bench.RoomPort, "", "1.0")));
            bench.Until(() => client.Do(() => PhotonNetwork.connectedAndReady));
            Assert.True(client.Do(() => PhotonNetwork.JoinOrCreateRoom("room", new RoomOptions(), null, null)));
            bench.Until(() => client.Do(() => PhotonNetwork.inRoom));
        }
    }

    [Fact]
    public void Clients_in_one_process_share_objects_calls_and_streams()
    {
        using var bench = new Bench(clients: 3);
        foreach (var client in bench.Clients)
            client.Do(() =>
            {
                var radio = new SceneObject("Radio", typeof(PhotonView), typeof(Radio));
                radio.GetComponent<PhotonView>()!.synchronization = ViewSynchronization.Unreliable;
                // The pool has to be in place on every client before the object is instantiated,
                // since each client gets its copy from its own pool.
                PhotonNetwork.ObjectPool = new Shelf(radio);
            });
        Enter(bench);

        var view = bench[0]
            .Do(() =>
            {
                var radio = PhotonNetwork.InstantiateSceneObject("Radio", default, Quaternion.Identity, 0, ["news"])!;
                var own = radio.GetComponent<PhotonView>()!;
                // The callback with the view's id must have run by the time InstantiateSceneObject
                // returns.
                Assert.Equal(own.viewID, radio.GetComponent<Radio>()!.Created);
                // Set on the first client alone. The others can only get 11 through
                // OnSerializeStream.
                radio.GetComponent<Radio>()!.Volume = 11;
                own.RPC("Say", PhotonTargets.AllBufferedViaServer, "hello", Mood.Cross);
                return own.viewID;
            });
        bench.Run(0.5);

        foreach (var client in bench.Clients)
        {
            var radio = client.Find<Radio>()!;
            // The text shows the sender's number 1 and the name of the mood, so the enum has
            // survived the trip as an enum.
            Assert.Equal("1: hello (Cross)", radio.Heard[^1]);
            Assert.Equal(11, radio.Volume);
            client.Do(() =>
            {
                Assert.Equal(radio.GetComponent<PhotonView>(), PhotonView.Find(view));
                Assert.Equal(client == bench[0], PhotonView.Find(view)!.isMine);
                Assert.Equal("news", PhotonView.Find(view)!.instantiationData![0]);
                Assert.Equal(3, PhotonPlayer.Find(3)!.actorID);
            });
        }

        bench[0]
            .Do(() =>
            {
                PhotonView.Find(view)!.RPC("Secret", PhotonTargets.AllViaServer);
                // An Int32 doesn't fit the parameters of Say. The receiver drops this call and the
                // one before it, and writes a line to its log for each.
                PhotonView.Find(view)!.RPC("Say", PhotonTargets.AllViaServer, 5);
            });
        bench.Run(0.2);
        Assert.DoesNotContain("secret", bench[1].Find<Radio>()!.Heard);
        Assert.Contains("has no remote call Secret", bench[1].Log);
        Assert.Contains("does not take (Int32)", bench[1].Log);

        bench[0].Do(() => PhotonNetwork.Destroy(PhotonView.Find(view)!.SceneObject));
        bench.Run(0.2);
        // The first client destroys the object, and it must be gone for all three.
        Assert.All(bench.Clients, client => Assert.Null(client.Find<Radio>()));
    }

    [Fact]
    public void Events_reach_their_handlers_and_an_exception_only_affects_its_event()
    {
        using var client = new Client();
        var heard = new List<(object?, int)>();
        PhotonNetwork.EventCallback first = (content, sender) => heard.Add((content, sender));
        // False means that nobody has registered for this code yet.
        Assert.False(PhotonNetwork.CallEvent(7, null, 1));
        PhotonNetwork.RegisterEvent(7, first);
        // Registering the same handler twice must not make it hear an event twice, as the single
        // entry below shows.
        PhotonNetwork.RegisterEvent(7, first);
        Assert.True(PhotonNetwork.CallEvent(7, "x", 2));
        Assert.Equal([("x", 2)], heard);
        PhotonNetwork.Unregister(7, first);
        // The code stays known after its handler has left, so the result is still true although
        // nobody hears the event.
        Assert.True(PhotonNetwork.CallEvent(7, "y", 2));
        Assert.Single(heard);

        PhotonNetwork.RegisterEvent(7, (_, _) => throw new InvalidOperationException("burnt"));
        // The exception of a handler isn't swallowed but goes on to the caller of CallEvent.
        Assert.Throws<InvalidOperationException>(() => PhotonNetwork.CallEvent(7, null, 0));
    }

    [Fact]
    public void Notifications_reach_all_components_with_a_matching_method()
    {
        using var client = new Client();
        var radios = Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}", typeof(Radio)).GetComponent<Radio>()!).ToArray();
        PhotonNetworkExtension.SendMonoMessageFast(
            PhotonNetworkingMessage.OnPlayerConnected,
            [new PhotonPlayer(false, 2, new() { [(byte)255] = "Ann" })]
        );
        Assert.All(radios, radio => Assert.Equal(["Ann came"], radio.Heard));

        // Each of the three radios causes its own log line for each of the three calls below, so
        // every message is expected three times, before the calls are made.
        for (var i = 0; i < 3; i++)
        {
            client.Expect("OnPhotonSerializeView unsupported");
            client.Expect("Unsupported 77");
            client.Expect("Unable to cast");
        }
        PhotonNetworkExtension.SendMonoMessageFast(PhotonNetworkingMessage.OnPhotonSerializeView, null);
        PhotonNetworkExtension.SendMonoMessageFast((PhotonNetworkingMessage)77, null);
        // A string in place of the player fails in the cast. This is logged for each radio and
        // does not reach the caller.
        PhotonNetworkExtension.SendMonoMessageFast(PhotonNetworkingMessage.OnPlayerConnected, ["no player"]);
    }
}
