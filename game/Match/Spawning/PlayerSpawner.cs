using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// Spawns the local player and protects them for some seconds. The game mode decides where players spawn, what they wear and how long the
/// protection lasts.
/// </summary>
public sealed class PlayerSpawner(GameController match, ISpawnPointProvider spawnPoints)
{
    private Routine? _untouchableTimeout;
    private bool _isUntouchableEnded;

    /// <summary>Seconds after a spawn in which nobody can hurt the player. 0 for none.</summary>
    public float UntouchableSeconds { get; set; }

    /// <summary>Moving, jumping or firing ends the protection.</summary>
    public bool ActingEndsUntouchable { get; set; }

    public int Armor { get; set; } = 100;
    public bool HasHelmet { get; set; } = true;

    public ISpawnPointProvider SpawnPoints => spawnPoints;

    /// <summary>A spawn point for the local player's team.</summary>
    public SpawnPoint GetSpawnPoint() => spawnPoints.GetSpawnPoint(match.GetLocalTeam());

    /// <summary>
    /// Whether a character of this team may appear. The room knows which team the sender was in; the character only shows what their client
    /// has chosen.
    /// </summary>
    public bool Allows(Team team, PhotonMessageInfo info) => info.IsFromTeam(team) && spawnPoints.Allows(team, info);

    public void InstantiatePlayer()
    {
        var point = GetSpawnPoint();
        var isUntouchable = UntouchableSeconds > 0;
        PlayerManager.Instance.InstantiateLocalPlayer(
            match.GetLocalTeam(),
            point.Position,
            point.Rotation,
            health: PlayerController.MaxHealth,
            Armor,
            HasHelmet,
            isUntouchable,
            untouchableDuration: isUntouchable ? UntouchableSeconds : float.MaxValue
        );
    }

    /// <summary>The player is in the level.</summary>
    public void OnPlayerSpawned() => _isUntouchableEnded = false;

    /// <summary>Tells all clients when the protection is over.</summary>
    public void StartUntouchableTimeout()
    {
        match.StopRoutine(_untouchableTimeout);
        _untouchableTimeout = match.StartRoutine(WaitForIt());

        IEnumerator WaitForIt()
        {
            yield return new WaitSeconds(UntouchableSeconds);
            EndUntouchable();
        }
    }

    public void OnPlayerInput(PlayerInput input)
    {
        if (ActingEndsUntouchable && !_isUntouchableEnded && input.IsActing)
            EndUntouchable();
    }

    private void EndUntouchable()
    {
        match.StopRoutine(_untouchableTimeout);
        _untouchableTimeout = null;
        _isUntouchableEnded = true;
        if (match.PlayerController != null)
            match.PlayerController.Life.SendCancelUntouchable();
    }
}
