using Korvanth.Rooms.Links;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Core;
using Korvanth.Vashmere.Player;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Complete clients in one room, each with a player on the same flat yard, who does what his client's keys say.</summary>
internal sealed class Crowd : IDisposable
{
    private static readonly RoomOptions _match = new()
    {
        PlayerTtl = 60000,
        Properties = new() { ["C0"] = "Deathmatch" },
    };

    private readonly Bench _bench;

    public Crowd(int players, LinkConditions? links = null)
    {
        _bench = new Bench(players);
        _bench.RoomLinks = links ?? LinkConditions.Clean;
        foreach (var client in _bench.Clients)
            client.Do(() =>
            {
                Recipes.Open();
                Quality.MaxLod = 3;
                var floor = new SceneObject("Floor", typeof(BoxCollider));
                floor.Transform.Position = new(0, -0.5f, 0);
                floor.GetComponent<BoxCollider>()!.Size = new(400, 1, 400);
                PlayerManager.Instance.Init("Guard", new("Guard", "Harbour"), players / 2, "Raider", new("Raider", "Dust"), players / 2);
                PhotonNetwork.ObjectPool = new Player.NetworkObjectPool();
                PhotonNetwork.sendRateOnSerialize = 15;
                PhotonNetwork.disconnectTimeout = 5000;
                new SceneObject("Hands", typeof(Hands));
            });
        for (var i = 0; i < players; i++)
        {
            Connect(i);
            Spawn(i);
        }
        Run(1);
    }

    /// <summary>Presses the local player's keys.</summary>
    public sealed class Hands : Component
    {
        public readonly PlayerInput Keys = new();

        protected override void OnFrame()
        {
            var player = PlayerManager.Instance.LocalPlayer;
            if (player != null)
                player.ApplyInput(Keys, Time.Delta);
            Keys.Jump = false;
            Keys.Look = Vector2.Zero;
        }
    }

    public int Count => _bench.Clients.Count;

    public Client this[int i] => _bench[i];

    public PlayerInput Keys(int i) => _bench[i].Find<Hands>()!.Keys;

    public int Number(int i) => _bench[i].Do(() => PhotonNetwork.player.actorID);

    /// <summary>One's player as one of the clients has him; none if it has not.</summary>
    public PlayerController? See(int viewer, int who) => _bench[viewer].Do(() => PlayerManager.Instance.GetPlayerByActorId(Number(who)));

    public void Connect(int i)
    {
        Assert.True(_bench[i].Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", _bench.RoomPort, "", "1.0")));
        Until(() => _bench[i].Do(() => PhotonNetwork.connectedAndReady));
        Assert.True(_bench[i].Do(() => PhotonNetwork.JoinOrCreateRoom("yard", _match, null, null)));
        Until(() => _bench[i].Do(() => PhotonNetwork.inRoom));
    }

    public void Spawn(int i) =>
        _bench[i]
            .Do(() =>
                PlayerManager.Instance.InstantiateLocalPlayer(
                    i % 2 == 0 ? Team.Ct : Team.Tr,
                    new(i * 3, 0, 0),
                    Quaternion.Identity,
                    health: 100 - i,
                    armor: i,
                    helmet: i % 3 == 0,
                    untouchable: false,
                    untouchableDuration: 0
                )
            );

    public void PullCable(int i) => Bench.PullCable(_bench[i].Do(() => PhotonNetwork.Client));

    public void Step() => _bench.Step();

    public void Run(double seconds) => _bench.Run(seconds);

    public void Until(Func<bool> isSo, double seconds = 15) => _bench.Until(isSo, seconds);

    public void Dispose() => _bench.Dispose();
}
