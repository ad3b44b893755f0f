using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tools;

/// <summary>Spawns the local player of the level test, one life after the other.</summary>
/// <param name="team">None for a random team in each life.</param>
public sealed class TestLives(Team team)
{
    private static readonly Log _log = Log.GetLogger(nameof(TestLives));

    private SpawnPoint? _lastPlace;

    /// <summary>Where the player continues after a lost connection.</summary>
    private SpawnPoint? _lostPlace;

    /// <summary>Null between two lives.</summary>
    public PlayerController? Player { get; private set; }

    /// <summary>Whether the next life can begin.</summary>
    public bool IsDue { get; set; }

    /// <summary>The health at the beginning of a life.</summary>
    public int Health { get; set; } = PlayerController.MaxHealth;

    /// <summary>Begins a life. If the player is in the level already, this one ends, and the next is due after it.</summary>
    public void Spawn()
    {
        if (Player != null)
        {
            var old = Player;
            Player = null;
            old.DestroyNetworkObject();
            return;
        }
        IsDue = false;
        var side =
            _lostPlace != null ? PhotonNetwork.player.GetTeam()
            : team != Team.None ? team
            : Rand.Range(0, 2) == 0 ? Team.Tr
            : Team.Ct;
        PhotonNetwork.player.SetTeam(side);
        _log.Info("## Instantiating !!!");
        var (position, rotation) = _lostPlace ?? new SpawnZonePicker().GetSpawnPoint(side);
        _lostPlace = null;
        PlayerManager.Instance.InstantiateLocalPlayer(
            side,
            position,
            rotation,
            Health,
            armor: 100,
            helmet: true,
            untouchable: false,
            untouchableDuration: float.MaxValue
        );
    }

    public void Begin(PlayerController player) => Player = player;

    public void End(PlayerController player)
    {
        Player = null;
        _lastPlace = new SpawnPoint(player.Transform.Position, player.Transform.Rotation);
    }

    /// <summary>Lets the next life begin where the last one ended.</summary>
    public void ContinueThere() => _lostPlace = _lastPlace;
}
