/*
 * Builds a small match for other tests. The constructor prepares the world of each client, then
 * connects and spawns the players in turn and runs one second so that they see each other. After
 * that, Step is the heartbeat: it applies the pressed keys on each client and advances the bench,
 * and both Run and Until go through it. Arguments are client indexes; Number translates one into
 * the actor number that the game uses.
 */
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Complete clients in one room, each with a player on the same flat yard. Tests press the keys.</summary>
internal sealed class Crowd : IDisposable
{
    /// <summary>
    /// PlayerTtl keeps the place of a dropped player for a minute, so tests can pull a cable and
    /// rejoin.
    /// </summary>
    private static readonly RoomOptions _match = new()
    {
        PlayerTtl = 60000,
        Properties = new() { [MatchKeys.GameMode] = "Deathmatch" },
    };

    private readonly Bench _bench;
    private readonly PlayerInput[] _keys;

    /// <param name="weapons">What the players can carry besides the knife.</param>
    public Crowd(int players, LinkConditions? links = null, Action? prepare = null, params WeaponId[] weapons)
    {
        _bench = new Bench(players);
        _keys = [.. _bench.Clients.Select(_ => new PlayerInput())];
        _bench.RoomLinks = links ?? LinkConditions.Clean;
        foreach (var client in _bench.Clients)
            client.Do(() =>
            {
                Recipes.Open();
                Quality.MaxLod = 3;
                var floor = new SceneObject("Floor", typeof(BoxCollider)) { Tag = "SurfaceType/Concrete" };
                // The box is 1 high and centred at -0.5, so its top is at height 0, where the
                // players spawn.
                floor.Transform.Position = new(0, -0.5f, 0);
                floor.GetComponent<BoxCollider>()!.Size = new(400, 1, 400);
                // Rounds up, so an odd player still finds a place: 3 players give 2 per side.
                var half = (players + 1) / 2;
                WeaponManager.Instance.Init(WeaponResources.LoadParametersOfIds([WeaponId.Knife, .. weapons]), [], 0);
                PlayerManager.Instance.Init("Guard", new("Guard", "Harbour"), half, "Raider", new("Raider", "Dust"), half);
                // Runs once on each client, after the managers are initialized and before anybody
                // connects. What it creates is there when the first player spawns.
                prepare?.Invoke();
                PhotonNetwork.ObjectPool = new Player.NetworkObjectPool();
                PhotonNetwork.sendRateOnSerialize = 15;
                // A pulled cable is only noticed after 5 seconds. Shorter interruptions keep the
                // same connection.
                PhotonNetwork.disconnectTimeout = 5000;
            });
        // Connect waits until the client is in the room, so the players join in the order of their
        // indexes.
        for (var i = 0; i < players; i++)
        {
            Connect(i);
            Spawn(i);
        }
        Run(1);
    }

    public int Count => _bench.Clients.Count;

    public Client this[int i] => _bench[i];

    /// <summary>The pressed keys of a client's player. Jumping and looking around only last for the next frame.</summary>
    public PlayerInput Keys(int i) => _keys[i];

    public int Number(int i) => _bench[i].Do(() => PhotonNetwork.player.actorID);

    /// <summary>Returns a player as one of the clients sees them. Null if the client does not have the player.</summary>
    public PlayerController? See(int viewer, int who) => _bench[viewer].Do(() => PlayerManager.Instance.GetPlayerByActorId(Number(who)));

    /// <summary>
    /// Can be called again after a lost connection, and skips the first step if the client is still
    /// connected. The first client creates the room and the others join it.
    /// </summary>
    public void Connect(int i)
    {
        if (!_bench[i].Do(() => PhotonNetwork.connected))
            Assert.True(_bench[i].Do(() => PhotonNetwork.ConnectToMaster("127.0.0.1", _bench.RoomPort, "", "1.0")));
        Until(() => _bench[i].Do(() => PhotonNetwork.connectedAndReady));
        Assert.True(_bench[i].Do(() => PhotonNetwork.JoinOrCreateRoom("yard", _match, null, null)));
        Until(() => _bench[i].Do(() => PhotonNetwork.inRoom));
    }

    /// <summary>
    /// The values differ by index, so mixed-up players are noticed. Player 1 stands at x = 3 on the
    /// Tr side with 99 health, 1 armour and no helmet; tests rely on these numbers.
    /// </summary>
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

    public void Step()
    {
        for (var i = 0; i < Count; i++)
            _bench[i]
                .Do(() =>
                {
                    var player = PlayerManager.Instance.LocalPlayer;
                    // There is no local player before the spawn or after a death. The keys then
                    // have no effect, but Jump and Look are still cleared, so they don't pile up
                    // for the next player.
                    if (player != null)
                        player.ApplyInput(_keys[i], (float)_bench.FrameTime);
                    _keys[i].Jump = false;
                    _keys[i].Look = Vector2.Zero;
                });
        _bench.Step();
    }

    public void Run(double seconds)
    {
        // Rounds up to whole frames; 0 seconds runs none.
        for (var frame = 0; frame < seconds / _bench.FrameTime; frame++)
            Step();
    }

    /// <summary>
    /// Passes Step along, so held keys keep working while a test waits.
    /// </summary>
    public void Until(Func<bool> isSo) => _bench.Until(isSo, 15, Step);

    public void Dispose() => _bench.Dispose();
}
