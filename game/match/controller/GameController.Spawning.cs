/*
 * Brings the local player into the level, takes him out again and runs the cameras for the time
 * between. SpawnPlayer checks team and state and hands over to InstantiatePlayer, which asks
 * PlayerManager for the body; the spawn is completed in OnPlayerSpawned, when PlayerManager's
 * listener call arrives. Removal works the same way: DestroyPlayer sends the request, and
 * OnPlayerDestroyed clears PlayerController. InitCameras and InitSpawnZones must have run before a
 * spawn or an overview, since the camera and spawn point fields are empty until then.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>How the local player spawns, and what they see while they are dead.</summary>
public abstract partial class GameController
{
    /// <summary>
    /// Added to the y of a spawn point: a point at height 1.5 puts the camera at 3.5.
    /// </summary>
    private const float OverviewHeight = 2;

    private ISpawnPointProvider _spawnPoints = null!;
    /// <summary>
    /// Stays null in a level without the tagged object; PlaceOverviewCamera then falls back to a Ct
    /// spawn point.
    /// </summary>
    private Transform? _overviewPoint;
    /// <summary>
    /// SpawnPlayer stops and clears it, so a death sequence kept here cannot run on into the next
    /// life.
    /// </summary>
    private Routine? _deathRoutine;
    /// <summary>
    /// The countdown of the current protection; null again once EndUntouchable has run.
    /// </summary>
    private Routine? _untouchableTimeout;

    public Camera MainCamera { get; private set; } = null!;
    public Camera FpsCamera { get; private set; } = null!;
    protected KillCamera KillCamera { get; private set; } = null!;

    /// <summary>Null while the player is not in the level.</summary>
    public PlayerController? PlayerController { get; private set; }

    /// <summary>When the player spawned, on the engine's clock.</summary>
    public float SpawnTime { get; private set; }

    /// <summary>The player's protection after the spawn is over.</summary>
    protected bool IsUntouchableEnded { get; private set; }

    /// <summary>
    /// The main camera must be cloned before KillCamera, which is added to the same object and so
    /// moves and dies with it.
    /// </summary>
    protected virtual void InitCameras()
    {
        FpsCamera = Clone(ResourceLoader.Load<SceneObject>("Camera/FpsCamera")).GetRequireComponent<Camera>();
        MainCamera = Clone(ResourceLoader.Load<SceneObject>("Camera/MainCamera")).GetRequireComponent<Camera>();
        KillCamera = MainCamera.SceneObject.AddComponent<KillCamera>();
        var point = SceneObject.FindByTag("CameraDefaultPosition");
        _overviewPoint = point != null ? point.Transform : null;
    }

    protected virtual void InitSpawnZones() => _spawnPoints = CreateSpawnPointProvider();

    protected virtual ISpawnPointProvider CreateSpawnPointProvider() => new SpawnZonePicker();

    /// <summary>
    /// Init calls this right after InitSpawnZones, so an override can already ask for spawn points.
    /// </summary>
    protected virtual void InitZones() { }

    protected virtual SpawnPoint GetSpawnPoint() => _spawnPoints.GetSpawnPoint(GetLocalTeam());

    /// <summary>Puts the camera over the player's base, or where the level defines it.</summary>
    protected virtual void PlaceOverviewCamera()
    {
        // With a team, spectators included, the position changes and the rotation stays as it was;
        // the other two branches set both. The var pattern in the last branch matches any value,
        // so it acts as a plain else that gives the point a name.
        if (GetLocalTeam() != Team.None)
            MainCamera.Transform.Position = GetSpawnPoint().Position + new Vector3(0, OverviewHeight, 0);
        else if (_overviewPoint != null)
            LookFrom(_overviewPoint.Position, _overviewPoint.Rotation);
        else if (_spawnPoints.GetSpawnPoint(Team.Ct) is var point)
            LookFrom(point.Position + new Vector3(0, OverviewHeight, 0), point.Rotation);

        void LookFrom(Vector3 position, Quaternion rotation) =>
            (MainCamera.Transform.Position, MainCamera.Transform.Rotation) = (position, rotation);
    }

    // ---- coming and going ----

    /// <summary>Replaces the player if they are in the level already.</summary>
    public virtual void SpawnPlayer()
    {
        _log.Debug("SpawnPlayer");
        // Comes before the checks, so a call that is turned down below also ends the death
        // sequence.
        StopRoutine(_deathRoutine);
        _deathRoutine = null;
        var team = GetLocalTeam();
        // Returns before DestroyPlayer, so whoever has no side keeps a body that is still in the
        // level.
        if (team is Team.None or Team.Spectator)
        {
            EngineLog.Info("Team is not, skin spawn");
            return;
        }
        // The old body goes before CanSpawnPlayer is asked: if the state refuses, the player ends
        // up without one.
        if (PlayerController != null)
            DestroyPlayer();
        if (CanSpawnPlayer)
            InstantiatePlayer(team, GetSpawnPoint());
        else
            _log.Debug("Can't spawn player, state rejected");
    }

    /// <summary>For the dead. Whose line is broken comes back when it holds again.</summary>
    protected IEnumerator Respawn(float seconds)
    {
        yield return new WaitSeconds(seconds);
        // Waits frame by frame on top of the delay. With 5 seconds and a connection that returns
        // after 3, the spawn comes at 5; if it returns after 8, at 8.
        while (!PhotonNetwork.inRoom || !PhotonNetwork.isMessageQueueRunning)
            yield return null;
        // Team and state are judged now and not when the wait began, so the spawn can still be
        // refused.
        SpawnPlayer();
    }

    /// <summary>
    /// A refusal is logged and not retried here; the mode has to call SpawnPlayer again when its
    /// state allows it.
    /// </summary>
    protected abstract bool CanSpawnPlayer { get; }

    /// <summary>
    /// Spawns without protection, with full armor and a helmet. An override can call the longer
    /// overload to change that.
    /// </summary>
    protected virtual void InstantiatePlayer(Team team, SpawnPoint point) =>
        InstantiatePlayer(team, point, isUntouchable: false, untouchableSeconds: float.MaxValue);

    /// <summary>
    /// PlayerController is set in OnPlayerSpawned and not here, so don't count on it right after
    /// this call.
    /// </summary>
    protected void InstantiatePlayer(
        Team team,
        SpawnPoint point,
        bool isUntouchable,
        float untouchableSeconds,
        int armor = 100,
        bool hasHelmet = true
    )
    {
        _log.Debug("InstantiatePlayer");
        PlayerManager.Instance.InstantiateLocalPlayer(
            team,
            point.Position,
            point.Rotation,
            health: PlayerController.MaxHealth,
            armor,
            hasHelmet,
            isUntouchable,
            untouchableSeconds
        );
    }

    public void DestroyPlayer()
    {
        _log.Debug("DestroyPlayer");
        // Without a body this does nothing, which lets OnSpectatorJoined call it unchecked. The
        // property keeps its value until OnPlayerDestroyed.
        if (PlayerController != null)
            PlayerController.DestroyNetworkObject();
    }

    /// <summary>Kills the player without a killer.</summary>
    public void KillLocalPlayer()
    {
        if (PlayerController != null)
            PlayerController.SendDie();
    }

    /// <summary>
    /// These four are explicit, so they are reached through IPlayerListener, while a mode overrides
    /// the protected methods behind them.
    /// </summary>
    void IPlayerListener.OnLocalPlayerInstantiated(PlayerController player) => OnPlayerSpawned(player);

    void IPlayerListener.OnLocalPlayerDestroyed(PlayerController player) => OnPlayerDestroyed(player);

    void IPlayerListener.OnRemotePlayerInstantiated(PlayerController player) => OnRemotePlayerSpawned(player);

    void IPlayerListener.OnRemotePlayerDestroyed(PlayerController player) => OnRemotePlayerDestroyed(player);

    /// <summary>The local player is in the level.</summary>
    protected virtual void OnPlayerSpawned(PlayerController player)
    {
        _log.Debug("Player OnPlayerSpawned");
        // Hits of the previous life must not count in this one.
        player.Owner!.ClearHitsLog();
        SpectatorHud.Instance!.Close();
        TeamSelectHud.Instance!.Close();
        ScreenshotView.Hide();
        WhoKillView.Hide();
        // Must precede the next steps: AttachCameras dereferences it, and SetPlayerWeapon gives
        // nothing but a warning while it is null.
        PlayerController = player;
        AttachCameras();
        PlayerControls.SetPlayer(player);
        GiveDefaultWeapon();
        SpawnTime = Time.Now;
        // Reset before OnAfterPlayerSpawned, so that an override which ends the protection there
        // is not overwritten.
        IsUntouchableEnded = false;
        OnAfterPlayerSpawned(player);
    }

    protected virtual void AttachCameras()
    {
        PlayerController!.AttachMainCamera(MainCamera);
        PlayerController.AttachFpsCamera(FpsCamera);
        PlayerController.SwitchToFps();
    }

    /// <summary>Called when the player has cameras and a knife. The mode adds the rest.</summary>
    protected virtual void OnAfterPlayerSpawned(PlayerController player) { }

    /// <summary>The local player has left the level, dead or not.</summary>
    protected virtual void OnPlayerDestroyed(PlayerController player)
    {
        _log.Debug("Player OnPlayerDestroyed");
        AlertView.Hide();
        // WeaponBuyRoutine would hide the button and the shop too, but not before its next poll,
        // up to 0.1 seconds later.
        GameButtons.GetView<WeaponBuyButton>().Hide();
        CloseWeaponBuyHud();
        PlayerControls.SetPlayer(null);
        // Also ends the loop of WeaponBuyRoutine, which runs while this is set.
        PlayerController = null;
    }

    protected virtual void OnRemotePlayerSpawned(PlayerController player) => player.Owner!.ClearHitsLog();

    protected virtual void OnRemotePlayerDestroyed(PlayerController player) { }

    // ---- protection after the spawn ----

    protected void StartUntouchableTimeout(float seconds)
    {
        // A restart replaces the old countdown, which would otherwise end the new protection
        // early: 3 seconds started at 0 and again at 2 end at 5, not at 3.
        StopRoutine(_untouchableTimeout);
        _untouchableTimeout = StartRoutine(WaitForIt());

        IEnumerator WaitForIt()
        {
            yield return new WaitSeconds(seconds);
            EndUntouchable();
        }
    }

    protected void EndUntouchable()
    {
        // Protection can also end before its time; the countdown must then not fire later, perhaps
        // into another life.
        StopRoutine(_untouchableTimeout);
        _untouchableTimeout = null;
        IsUntouchableEnded = true;
        // If the player died while protected, the flag is set all the same and there is nobody to
        // send it for.
        if (PlayerController != null)
            PlayerController.SendCancelUntouchable();
    }

    // ---- what he sees of his death ----

    /// <summary>Shows the player's body fall, then the killer. The last picture stays.</summary>
    protected IEnumerator ShowKillerEffect(PhotonPlayer killer)
    {
        ScreenshotView.Hide();
        // Who killed himself has no killer to look at.
        if (killer.IsLocal)
            yield break;
        var body = PlayerManager.Instance.GetPlayerByActorId(killer.actorID);
        if (body == null)
        {
            _log.Warning("Can't show effect, killer player not found");
            yield break;
        }
        yield return ShowKillerTransformEffect(body.Transform);
        // The killer may have left meanwhile.
        if (body != null)
            yield return KillCamera.FocusEffect.Play(body.Transform, ScreenshotView.RawImage);
        // The focus effect is handed the picture while the view is hidden, so the view appears
        // when the effect is over.
        ScreenshotView.Show();
    }

    /// <summary>
    /// Leaves out the look at the killer, so no picture is shown afterwards.
    /// </summary>
    protected IEnumerator ShowKillerDeathEffect(PhotonPlayer killer)
    {
        ScreenshotView.Hide();
        var body = PlayerManager.Instance.GetPlayerByActorId(killer.actorID);
        if (body != null)
            yield return ShowKillerTransformEffect(body.Transform);
        else
            _log.Warning("Can't show effect, killer player not found");
    }

    /// <summary>Only the fall, for killers that are no players too.</summary>
    protected IEnumerator ShowKillerTransformEffect(Transform killer)
    {
        ScreenshotView.Hide();
        // Found by the local player's actor id, so the ragdoll must exist before this runs;
        // otherwise the effect is skipped with a warning.
        var ragdoll = RagdollManager.Instance.GetRagdoll(GetLocalPlayer().actorID);
        if (ragdoll != null)
            yield return KillCamera.DieEffect.Play(ragdoll.Biped, killer);
        else
            _log.Warning("Can't show effect, ragdoll not found");
    }
}
