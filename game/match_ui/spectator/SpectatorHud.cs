/*
 * Attaches the match's cameras and player controls to the body of another player, and shows tiles
 * from which one can be picked. Automatic choices and clicked tiles both pass CanSpectate and end
 * in Spectate, which lets go of the old body before it takes the new one. Hits, suicides and
 * removed bodies move the view on; a deadly hit plays the kill camera's effect first. While the
 * screen is open, KeepFresh redraws the tiles and looks for somebody to watch if there was nobody.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Spectator;

/// <summary>
/// Looks through the eyes of others: for the dead, of those of their own team; for spectators, of everybody. When somebody whom one
/// watches dies, one sees it, and then the next.
/// </summary>
public sealed class SpectatorHud : Hud<SpectatorHud>, IPlayerListener, IHitEventListener
{
    private const int TilesPerSide = 5;
    private const float RefreshSeconds = 0.3f;

    [Field]
    private PlayerNavigateView _ctPlayer = null!;

    [Field]
    private PlayerNavigateView _trPlayer = null!;

    [Field]
    private SpectatePlayerView _spectatePlayerView = null!;

    private GameController _match = null!;
    private KillCamera _killCamera = null!;
    private ViewPool<PlayerNavigateView> _ctPool = null!;
    private ViewPool<PlayerNavigateView> _trPool = null!;
    /// <summary>
    /// Spectate sets the player and the controller together, and StopSpectating clears both. Null
    /// means that nobody is watched.
    /// </summary>
    private PhotonPlayer? _spectatedPlayer;
    private PlayerController? _spectatedController;
    /// <summary>
    /// While the death effect runs, _spectatedPlayer is already null; this flag keeps KeepFresh
    /// from choosing somebody in the middle of it.
    /// </summary>
    private bool _isShowingDeath;

    /// <summary>Nobody can be watched now.</summary>
    public Action? NothingToSpectate { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _match = GameController.Instance;
        _killCamera = _match.MainCamera.GetRequireComponent<KillCamera>();
        _ctPool = new ViewPool<PlayerNavigateView>(_ctPlayer, TilesPerSide);
        _trPool = new ViewPool<PlayerNavigateView>(_trPlayer, TilesPerSide);
        // Both subscriptions begin here and not in OnOpen, so the handlers that act have to check
        // IsOpened themselves.
        PlayerManager.Instance.AddListener(this);
        HitManager.Instance.AddListener(this);
    }

    protected override void OnOpen()
    {
        // Only real spectators see all bodies and ragdolls regardless of occlusion; a dead member
        // of a team does not.
        if (_match.GetLocalTeam() == Team.Spectator)
            OcclusionControl.Instance.SetForceVisible(occludee => occludee is PlayerOcclusionController or RagdollOcclusionController);
        StartRoutine(KeepFresh());
        ToSpectateNext();
        _match.GameHud.GetView<GameLogsView>().Hide();
        _match.GameHud.GetView<TeamGameStatsView>().ShowTeamTexts(true);
    }

    protected override void OnClose()
    {
        OcclusionControl.Instance.SetForceVisible(null);
        StopAllRoutines();
        // StopAllRoutines can cut ShowDeath off before it resets the flag. Left true, it would
        // keep KeepFresh from choosing anybody after the next opening.
        _isShowingDeath = false;
        StopSpectating();
        _match.GameHud.GetView<GameLogsView>().Show();
        _match.GameHud.GetView<TeamGameStatsView>().ShowTeamTexts(false);
        _ctPool.HideAll();
        _trPool.HideAll();
    }

    public void Reopen()
    {
        Close();
        Open();
    }

    // ---- whom one watches ----

    public void ToSpectateNext()
    {
        // Takes the first match in the order of playerList, not the one after the watched player.
        // With A dead, B alive and C just killed, the choice is B.
        if (Array.Find(PhotonNetwork.playerList, CanSpectate) is { } next)
        {
            Spectate(next);
            return;
        }
        StopSpectating();
        NothingToSpectate?.Invoke();
    }

    /// <summary>
    /// The last condition matters to Spectate, which uses the body without checking it for null.
    /// </summary>
    private bool CanSpectate(PhotonPlayer player) =>
        !player.IsDead()
        && (_match.GetLocalTeam() == Team.Spectator || player.GetTeam() == _match.GetLocalTeam())
        && PlayerManager.Instance.GetPlayerByActorId(player.actorID) != null;

    /// <summary>The player has chosen him.</summary>
    public void SelectPlayer(PhotonPlayer player)
    {
        if (CanSpectate(player))
            Spectate(player);
    }

    private void Spectate(PhotonPlayer player)
    {
        // A click on the tile of the watched player ends here, so the cameras are not attached a
        // second time.
        if (player == _spectatedPlayer)
            return;
        // Has to come before the two fields are set, because it clears them and detaches the
        // cameras from the old body.
        StopSpectating();
        var body = PlayerManager.Instance.GetPlayerByActorId(player.actorID)!;
        (_spectatedPlayer, _spectatedController) = (player, body);
        _match.PlayerControls.SetPlayer(body);
        body.AttachFpsCamera(_match.FpsCamera);
        body.AttachMainCamera(_match.MainCamera);
        body.SwitchToFps();
        body.ResumeFpsCamera();
        _spectatePlayerView.SetPlayer(body);
    }

    /// <summary>The eye stays where it is.</summary>
    public void StopSpectating()
    {
        _spectatePlayerView.Hide();
        _spectatedPlayer = null;
        // Also called when nobody is watched; then there is no body from which to take controls
        // and cameras.
        if (_spectatedController != null)
        {
            _match.PlayerControls.SetPlayer(null);
            _spectatedController.DetachCameras();
            _spectatedController.SwitchToTps();
        }
        _spectatedController = null;
    }

    // ---- what happens to him ----

    public void OnLocalPlayerInstantiated(PlayerController player) { }

    public void OnLocalPlayerDestroyed(PlayerController player) { }

    public void OnRemotePlayerInstantiated(PlayerController player) { }

    public void OnRemotePlayerDestroyed(PlayerController player)
    {
        // During the death effect _spectatedController is null, so the removal of the victim's
        // body does not cut the effect short.
        if (IsOpened && player == _spectatedController)
            ToSpectateNext();
    }

    public void OnHitEvent(HitEvent hit)
    {
        if (IsOpened && hit.Victim.IsDead() && hit.Victim == _spectatedPlayer)
            StartRoutine(ShowDeath(hit));
    }

    public void OnSuicideEvent(PhotonPlayer player)
    {
        if (IsOpened && player == _spectatedPlayer)
            ToSpectateNext();
    }

    private IEnumerator ShowDeath(HitEvent hit)
    {
        var ragdoll = RagdollManager.Instance.GetRagdoll(hit.Victim.actorID);
        var killer = PlayerManager.Instance.GetPlayerByActorId(hit.Shooter.actorID);
        // The kill camera sits on the main camera, so that camera is detached from the victim's
        // body before the effect plays. If the ragdoll or the killer is missing, the effect is
        // skipped and the next player follows at once.
        StopSpectating();
        _isShowingDeath = true;
        if (ragdoll != null && killer != null)
            yield return _killCamera.DieEffect.Play(ragdoll.Biped, killer.Transform);
        _isShowingDeath = false;
        ToSpectateNext();
    }

    // ---- the tiles ----

    private IEnumerator KeepFresh()
    {
        yield return null;
        while (true)
        {
            ShowPlayers(Team.Ct, _ctPool);
            ShowPlayers(Team.Tr, _trPool);
            // There was nobody, and now somebody has come.
            if (_spectatedPlayer == null && !_isShowingDeath && Array.Exists(PhotonNetwork.playerList, CanSpectate))
                ToSpectateNext();
            if (_spectatedController != null)
                _spectatePlayerView.SetPlayer(_spectatedController);
            yield return new WaitSeconds(RefreshSeconds);
        }
    }

    private void ShowPlayers(Team team, ViewPool<PlayerNavigateView> pool)
    {
        // The order matters: the counter starts over, Get hands out tiles, and HideUnused hides
        // the rest. With three players and five tiles, two are hidden; players beyond the pool's
        // size get no tile.
        pool.ResetCounter();
        foreach (var player in PhotonNetwork.playerList.GetByTeam(team).Take(pool.Size))
        {
            var tile = pool.Get();
            tile.SetPlayer(player, SelectPlayer);
            tile.SetWatched(player == _spectatedPlayer);
            tile.Show();
        }
        pool.HideUnused();
    }
}
