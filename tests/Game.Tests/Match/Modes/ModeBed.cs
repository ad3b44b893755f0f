using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>A match in any mode. Tests control where the players are and whom they hit.</summary>
internal sealed class ModeBed(int players, string mode, string level, GameType type = GameType.Public) : IDisposable
{
    private const double LongFrame = 0.1;

    private readonly MatchBed _bed = new(players, mode, level) { GameType = type };
    private readonly HashSet<int> _present = [];

    public Client this[int i] => _bed[i];
    public Bench Bench => _bed.Bench;

    public void Dispose() => _bed.Dispose();

    /// <summary>Lets a number of players join, alternating between the Guards and the Raiders.</summary>
    public void Begin(int players)
    {
        for (var i = 0; i < players; i++)
            Join(i);
        for (var i = 0; i < players; i++)
            _bed.Choose(i, i % 2 == 0 ? Team.Ct : Team.Tr);
        Until(() => Enumerable.Range(0, players).All(IsAlive));
    }

    public void Join(int i)
    {
        _bed.Join(i);
        _present.Add(i);
    }

    public void Choose(int i, Team team) => _bed.Choose(i, team);

    public void Leave(int i)
    {
        _present.Remove(i);
        _bed.Leave(i);
    }

    /// <summary>Closes a client's window during the match.</summary>
    public void Quit(int i)
    {
        this[i].Quit();
        _present.Remove(i);
    }

    /// <summary>Interrupts a player's connection. If nobody plugs it in again, the game notices the loss and opens a new one.</summary>
    public void PullCable(int i) => Bench.PullCable(this[i].Do(() => PhotonNetwork.Client));

    public void PlugIn(int i) => Bench.PlugIn(this[i].Do(() => PhotonNetwork.Client));

    /// <summary>Waits until the game has noticed the loss of the connection, and is back in the room.</summary>
    public void AwaitReturn(int i)
    {
        Until(() => !IsInRoom(i));
        Until(() => IsInRoom(i));
    }

    public bool IsInRoom(int i) => this[i].Do(() => PhotonNetwork.inRoom);

    public string Exit(int i) => _bed.Exits(i) is [var only] ? only : "";

    public void Until(Func<bool> isSo, double seconds = 30) => _bed.Until(isSo, seconds);

    /// <summary>Waits until all clients have reached a state. Steps are large, because nothing on the way matters.</summary>
    public void Reach(byte state, double seconds = 200)
    {
        _bed.Bench.FrameTime = LongFrame;
        _bed.Until(() => _present.All(i => _bed.State(i) == state), seconds);
        _bed.Bench.FrameTime = 1 / 60.0;
        _bed.Run(0.2);
    }

    public void Step() => _bed.Bench.Step();

    public void Rush(double seconds)
    {
        _bed.Bench.FrameTime = LongFrame;
        _bed.Run(seconds);
        _bed.Bench.FrameTime = 1 / 60.0;
    }

    public byte State(int i) => _bed.State(i);

    public int Number(int i) => this[i].Do(() => PhotonNetwork.player.actorID);

    public bool IsAlive(int i) => _bed.Player(i) is { IsDead: false };

    /// <summary>A player's value as another client knows it.</summary>
    public T See<T>(int viewer, int i, Func<PhotonPlayer, T> look)
    {
        var number = Number(i);
        return this[viewer].Do(() => look(PhotonPlayer.Find(number)!));
    }

    /// <summary>The scores of both teams, as soon as all clients agree on them.</summary>
    public (int Ct, int Tr) Scores()
    {
        Until(() => Seen().Distinct().Count() == 1, 3);
        return Seen().First();

        IEnumerable<(int Ct, int Tr)> Seen() =>
            _present.Select(i => this[i].Do(() => (PhotonNetwork.room!.GetTeamScore(Team.Ct), PhotonNetwork.room!.GetTeamScore(Team.Tr))));
    }

    /// <summary>Kills a player, wherever both of them are.</summary>
    public void Kill(int shooter, int victim, WeaponId weapon = WeaponId.AKR, BulletHitData? bullet = null)
    {
        Hit(shooter, victim, weapon, bullet ?? new BulletHitData { bone = BipedBone.Head, damage = 500 });
        Until(() => !IsAlive(victim), 3);
    }

    public void Hit(int shooter, int victim, WeaponId weapon, BulletHitData bullet)
    {
        var number = Number(victim);
        this[shooter]
            .Do(() =>
            {
                var target = PlayerManager.Instance.GetPlayerByActorId(number)!;
                target.Hit.ApplyShot(
                    new NetworkMessage
                    {
                        position = target.Transform.Position,
                        direction = Vector3.UnitZ,
                        weaponId = weapon,
                        hits = [bullet],
                    },
                    GameController.Instance.PlayerController!.Hit
                );
            });
    }

    public void Bring(int i, Vector3 place) => _bed.Bring(i, place);

    public void Plant(int i, BombSiteType site) => _bed.Plant(i, site);
}
