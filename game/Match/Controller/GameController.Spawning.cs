using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>Spawns and removes the local player.</summary>
public abstract partial class GameController
{
    /// <summary>After this time, everything that the room has kept is handled.</summary>
    private const float ReturnSeconds = 2;

    /// <summary>How long a dead player sees their killer, in seconds. If the wait is longer, they then watch their teammates.</summary>
    private const float KillerSeconds = 3;

    private Routine? _deathRoutine;

    public MatchCameras Cameras { get; private set; } = null!;
    public Camera MainCamera => Cameras.MainCamera;
    public Camera FpsCamera => Cameras.FpsCamera;
    public PlayerSpawner Spawner { get; private set; } = null!;

    /// <summary>Null while the player is not in the level.</summary>
    public PlayerController? PlayerController { get; private set; }

    private void InitSpawnZones()
    {
        Spawner = new PlayerSpawner(this, CreateSpawnPointProvider());
        ConfigureSpawner(Spawner);
        var players = PlayerManager.Instance;
        players.SpawnRule = Spawner.Allows;
        players.LongestProtection = Spawner.UntouchableSeconds;
        players.LocalSpawnRefused += SpawnAfterReturn;
        HitManager.Instance.FiringEndsProtection = Spawner.ActingEndsUntouchable;
    }

    protected virtual ISpawnPointProvider CreateSpawnPointProvider() => new SpawnZonePicker();

    /// <summary>The mode decides how players are protected and what they wear.</summary>
    protected virtual void ConfigureSpawner(PlayerSpawner spawner) { }

    protected virtual void PlaceOverviewCamera() => Cameras.PlaceOverview(Spawner.SpawnPoints);

    protected abstract bool CanSpawnPlayer { get; }

    /// <summary>Replaces the player if they are in the level already.</summary>
    public virtual void SpawnPlayer()
    {
        _log.Debug("SpawnPlayer");
        StopRoutine(_deathRoutine);
        _deathRoutine = null;
        if (GetLocalTeam() is Team.None or Team.Spectator)
        {
            _log.Info("Team is not, skin spawn");
            return;
        }
        DestroyPlayer();
        if (CanSpawnPlayer)
            Spawner.InstantiatePlayer();
        else
            _log.Debug("Can't spawn player, state rejected");
    }

    /// <summary>The player has just died, and sees what happens after that.</summary>
    protected bool IsDying => _deathRoutine is { IsRunning: true };

    /// <summary>Spawns a dead player after some seconds. A player without a connection spawns when they are back in the room.</summary>
    protected IEnumerator Respawn(float seconds)
    {
        GameHud.GetView<RespawnView>().Show(seconds);
        yield return new WaitSeconds(Math.Min(seconds, KillerSeconds));
        if (seconds > KillerSeconds && CanSpawnPlayer)
        {
            Display.ScreenshotView.Hide();
            Display.WhoKillView.Hide();
            // If all teammates are dead, the player must not go on looking at their killer.
            PlaceOverviewCamera();
            SpectatorHud.Instance!.Open();
            yield return new WaitSeconds(seconds - KillerSeconds);
        }
        while (!PhotonNetwork.inRoom || !PhotonNetwork.isMessageQueueRunning)
            yield return null;
        SpawnPlayer();
    }

    /// <summary>Hides what a dead player sees until they return.</summary>
    private void HideDeath()
    {
        Display.ScreenshotView.Hide();
        Display.WhoKillView.Hide();
        GameHud.GetView<RespawnView>().Hide();
    }

    /// <summary>
    /// Spawns the player after a lost connection. If the room still has their old character, that one dies, which leads to a respawn. But a
    /// player who was dead, or whose new character never reached the room or was refused, has none.
    /// </summary>
    public void SpawnAfterReturn() => StartRoutine(SpawnIfMissing());

    private IEnumerator SpawnIfMissing()
    {
        yield return new WaitSeconds(ReturnSeconds);
        // If the connection is lost again, the next return tries it anew.
        if (PhotonNetwork.inRoom && PlayerController == null && CanSpawnPlayer && !IsDying)
            SpawnPlayer();
    }

    public void DestroyPlayer()
    {
        if (PlayerController != null)
            PlayerController.DestroyNetworkObject();
    }

    /// <summary>Kills the player as a suicide.</summary>
    public void KillLocalPlayer()
    {
        if (PlayerController != null)
            PlayerController.Life.SendDie();
    }

    void IPlayerListener.OnLocalPlayerInstantiated(PlayerController player) => OnPlayerSpawned(player);

    void IPlayerListener.OnLocalPlayerDestroyed(PlayerController player) => OnPlayerDestroyed();

    void IPlayerListener.OnRemotePlayerInstantiated(PlayerController player) => OnRemotePlayerSpawned(player);

    void IPlayerListener.OnRemotePlayerDestroyed(PlayerController player) => OnRemotePlayerDestroyed(player);

    /// <summary>The local player is in the level. They have a knife; the mode gives them the rest.</summary>
    protected virtual void OnPlayerSpawned(PlayerController player)
    {
        _log.Debug("Player OnPlayerSpawned");
        player.Owner!.ClearHitsLog();
        SpectatorHud.Instance!.Close();
        TeamSelectHud.Instance!.Close();
        HideDeath();
        PlayerController = player;
        Cameras.AttachTo(player);
        PlayerControls.SetPlayer(player);
        GiveDefaultWeapon();
        Spawner.OnPlayerSpawned();
    }

    /// <summary>The local player has left the level, dead or not.</summary>
    protected virtual void OnPlayerDestroyed()
    {
        _log.Debug("Player OnPlayerDestroyed");
        Display.AlertView.Hide();
        Shop?.Close();
        PlayerControls.SetPlayer(null);
        PlayerController = null;
    }

    protected virtual void OnRemotePlayerSpawned(PlayerController player) => player.Owner!.ClearHitsLog();

    protected virtual void OnRemotePlayerDestroyed(PlayerController player) { }

    /// <summary>Called once a frame, before the local player acts on this input.</summary>
    public void OnPlayerInput(PlayerInput input) => Spawner.OnPlayerInput(input);
}
