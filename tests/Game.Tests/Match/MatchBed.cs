using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>Complete clients in one match, beginning with the way into the room.</summary>
internal sealed class MatchBed : IDisposable
{
    public const string SmallLevel = "MerryYard";

    private readonly string _mode;
    private readonly string _level;
    private readonly List<string>[] _exits;

    /// <param name="players">The number of clients. <see cref="Join"/> lets them enter.</param>
    /// <param name="options">The options of each client, by its number.</param>
    /// <param name="hasBackend">Whether the room server stores matches, for players who have an account.</param>
    public MatchBed(
        int players,
        string mode = "DeathMatch",
        string level = SmallLevel,
        Func<int, AppOptions>? options = null,
        bool hasBackend = false
    )
    {
        (_mode, _level) = (mode, level);
        Bench = new Bench(players, options);
        if (hasBackend)
            _ = Bench.Backend;
        _exits = [.. Bench.Clients.Select(_ => new List<string>())];
        UserIds = [.. Enumerable.Range(0, players).Select(i => $"user {i}")];
        for (var i = 0; i < players; i++)
            SetUp(i);
    }

    private void SetUp(int i) =>
        Bench[i]
            .Do(() =>
            {
                Recipes.Open();
                Quality.MaxLod = 3;
                EmbeddedRooms.Port = Bench.RoomPort;
                // The players have already seen the tutorial.
                LocalStore.SetInt("tutorial", 1);
            });

    public Bench Bench { get; }
    public GameType GameType { get; init; }

    /// <summary>True if all players are bots, except for the first <see cref="People"/>.</summary>
    public bool IsPractice { get; init; }
    public int People { get; init; }

    public Client this[int i] => Bench[i];

    /// <summary>Why a player has left the match: "finished", or an error.</summary>
    public IReadOnlyList<string> Exits(int i) => _exits[i];

    /// <summary>Guests can have any. Players with an account have its id.</summary>
    public string[] UserIds { get; }

    public PlayerController? Player(int i) =>
        Bench[i].Do(() => GameController.HasInstance ? GameController.Instance.PlayerController : null);

    public byte State(int i) => Bench[i].Do(() => GameController.HasInstance ? GameController.Instance.CurrentStateId : (byte)0);

    public void Join(int i)
    {
        Enter(i);
        Until(() => State(i) != 0);
    }

    /// <summary>Enters the room and begins to load the match.</summary>
    /// <param name="step">Replaces a normal frame while the client enters.</param>
    public void Enter(int i, Action? step = null)
    {
        var entering = Bench[i]
            .Do(() =>
            {
                var options = new CreateOptions(GameModeLoader.LoadGameMode(_mode))
                {
                    GameType = GameType,
                    RoomName = "bed",
                    Levels = [LevelCatalog.GetLevel(_level)],
                    UserId = UserIds[i],
                    PlayerName = $"Player {i}",
                };
                return MatchmakingManager.Instance.CreateOrJoin("testfra01", options, null, default);
            });
        Bench.Until(() => entering.IsCompleted, 60, step);
        entering.GetAwaiter().GetResult();
        Bench[i]
            .Do(() =>
                GameManager.LoadGame(
                    PlayerAttributes.CreateRandom(IsPractice && i >= People),
                    (finished, error) => _exits[i].Add(finished ? "finished" : error ?? "left")
                )
            );
    }

    public void Choose(int i, Team team)
    {
        Bench[i].Do(() => GameController.Instance.Teams.RequestTeam(team));
        Until(() => Bench[i].Do(() => PhotonNetwork.player.GetTeam()) == team);
    }

    /// <summary>All players join, alternating between the teams, until the match has begun.</summary>
    public void Start()
    {
        for (var i = 0; i < Bench.Clients.Count; i++)
            Join(i);
        for (var i = 0; i < Bench.Clients.Count; i++)
            Choose(i, i % 2 == 0 ? Team.Ct : Team.Tr);
        Until(() => Enumerable.Range(0, Bench.Clients.Count).All(i => State(i) == Playing && Player(i) != null));
    }

    /// <summary>Ends the match as if its time had run out.</summary>
    public void End()
    {
        Bench
            .Clients.First(client => client.Do(() => PhotonNetwork.inRoom && PhotonNetwork.isMasterClient))
            .Do(() =>
            {
                var end = new Hashtable();
                end.SetRouteToGameStateId(GameController.Instance is RoundlessController ? Winners : Statistics);
                PhotonNetwork.room!.SetCustomProperties(end);
            });
    }

    /// <summary>Leaves the match and loads an empty scene.</summary>
    public void Leave(int i)
    {
        var exits = _exits[i].Count;
        Bench[i].Do(() => GameManager.Instance.Leave(gameFinished: false));
        Until(() => _exits[i].Count > exits);
        // Any scene that is not a match.
        Bench[i].Do(() => Scenes.Load("GameButtons", additive: false));
        Run(0.5);
    }

    /// <summary>Closes a player's game and starts it again.</summary>
    public void Restart(int i)
    {
        Bench.Replace(i);
        _exits[i].Clear();
        SetUp(i);
    }

    /// <summary>Lists the objects that a client still has after a match.</summary>
    public string Remains(int i) =>
        Bench[i]
            .Do(() =>
                string.Join(
                    '\n',
                    (string[])
                        [
                            $"listeners {PhotonNetworkExtension.MessageListeners.Count}",
                            $"pool {PhotonNetwork.ObjectPool != null}",
                            .. Scenes.FindAll<Component>(inactive: true).Select(part => $"{part.Name}.{part.GetType().Name}").Order(),
                        ]
                )
            );

    /// <summary>Returns a player as one of the clients sees them. Null if the client does not have the player.</summary>
    public PlayerController? See(int viewer, int who)
    {
        var number = Bench[who].Do(() => PhotonNetwork.player.actorID);
        return Bench[viewer].Do(() => PlayerManager.Instance.GetPlayerByActorId(number));
    }

    /// <summary>Kills a player with a shot in the head, and waits until all clients know it.</summary>
    public void Kill(int shooter, int victim)
    {
        var number = NumberOf(victim);
        for (var shots = 0; !Bench.Clients.All(client => client.Do(() => PhotonPlayer.Find(number) is not { } he || he.IsDead())); shots++)
        {
            Assert.True(shots < 100, "He cannot be killed.");
            Bench[shooter].Do(() => Shoot(number));
            Run(0.2);
        }
    }

    /// <summary>Hits a player in the chest, and waits until the player's client has applied the damage.</summary>
    public void Hit(int shooter, int victim, int damage)
    {
        var (number, health) = (NumberOf(victim), Health(victim));
        for (var shots = 0; Health(victim) == health; shots++)
        {
            Assert.True(shots < 100, "He cannot be hit.");
            Bench[shooter].Do(() => Shoot(number, damage, BipedBone.Spine2));
            for (var frames = 0; frames < 12 && Health(victim) == health; frames++)
                Bench.Step();
        }
    }

    /// <summary>Moves a player above the roofs, slowly enough for the server's checks.</summary>
    public void Bring(int i, Vector3 place)
    {
        const float step = 12 / 60f;
        var isThere = false;
        Until(
            () =>
            {
                Bench[i]
                    .Do(() =>
                    {
                        var player = GameController.Instance.PlayerController!.Transform;
                        var way = (place - player.Position) with { Y = 0 };
                        isThere = way.Length() <= step;
                        player.Position = isThere ? place : player.Position with { Y = place.Y + 20 } + Maths.Normalize(way) * step;
                    });
                return isThere;
            },
            30
        );
        Run(0.5);
    }

    /// <summary>The player who carries the bomb plants it.</summary>
    public void Plant(int i, BombSiteType site)
    {
        var place = Bench[i].Do(() => BombManager.Instance.GetBombSite(site).GetRandomPoint());
        Bring(i, place);
        Assert.True(Bench[i].Do(() => BombManager.Instance.Carrier.IsLocalBomber()));
        Bench[i].Do(() => BombManager.Instance.StartPlant());
        Run(3);
        Bench[i].Do(() => BombManager.Instance.PlantBomb(place, yaw: 0));
    }

    public int Health(int i) => Bench[i].Do(() => PhotonNetwork.player.GetHealth());

    private static void Shoot(int victim, int damage = 200, BipedBone bone = BipedBone.Head)
    {
        var (own, enemy) = (PlayerManager.Instance.LocalPlayer, PlayerManager.Instance.GetPlayerByActorId(victim));
        if (own == null || enemy is not { IsInstantiated: true })
            return;
        var shot = new NetworkMessage { weaponId = WeaponId.AKR, hits = [new BulletHitData { damage = (short)damage, bone = bone }] };
        enemy.GetController<PlayerHitController>().ApplyShot(shot, own.GetController<PlayerHitController>());
    }

    private int NumberOf(int i) => Bench[i].Do(() => PhotonNetwork.player.actorID);

    public void Run(double seconds) => Bench.Run(seconds);

    public void Until(Func<bool> isSo, double seconds = 60) => Bench.Until(isSo, seconds);

    public void Dispose() => Bench.Dispose();
}
