/*
 * Lets the local player watch others through the match's shared cameras. OnOpen starts the
 * routines and picks a player; from then on clicks, the jump key, list tiles, deaths and the
 * refresh routine lead to Spectate, which first releases the previous body through StopSpectating.
 * The watched player and their body are set and cleared together. While a death is shown or a
 * fixed camera is chosen nobody is watched, and two flags keep the refresh routine from picking
 * someone. OnClose undoes what OnOpen set up and resets the flags.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI.Spectator;

/// <summary>
/// The screen of spectators. Dead players can watch their teammates, and spectators everybody. When the watched player dies, the view shows
/// it and then moves on to the next one.
/// </summary>
public sealed class SpectatorHud : Hud<SpectatorHud>, IPlayerListener, IHitEventListener
{
    private const int TilesPerSide = 5;
    /// <summary>
    /// A map with fewer camera points gets no camera buttons, as Init is then skipped.
    /// </summary>
    private const int LeastCameras = 3;

    /// <summary>The width of the players' list and some space for markers next to it, in canvas units.</summary>
    private const float WideTiles = 417;
    private const float ShortTiles = 159;
    private const float RefreshSeconds = 0.3f;

    [Field]
    private PlayerNavigateView _ctPlayer = null!;

    [Field]
    private PlayerNavigateView _trPlayer = null!;

    [Field]
    private SpectatePlayerView _spectatePlayerView = null!;

    /// <summary>The map's fixed cameras. Only for spectators without a team.</summary>
    [Field]
    private CameraNavigator _cameraNavigator = null!;

    /// <summary>Tells players without a life that the next round brings them back.</summary>
    [Field]
    private SceneObject _nextRound = null!;

    // The colours of outlines:

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    [Field]
    private Color _bombColor;

    /// <summary>A button behind everything else. A click on it shows the next player.</summary>
    [Field]
    private Button _anywhere = null!;

    private GameController _match = null!;
    private KillCamera _killCamera = null!;
    private OutlinePostProcess _outlines = null!;
    private ViewPool<PlayerNavigateView> _ctPool = null!;
    private ViewPool<PlayerNavigateView> _trPool = null!;
    /// <summary>
    /// Null while nobody is watched, which includes fixed cameras and the death effect.
    /// </summary>
    private PhotonPlayer? _spectatedPlayer;
    private PlayerController? _spectatedController;
    /// <summary>
    /// True while ShowDeath runs. It blocks SelectNext and the automatic choice in KeepFresh, which
    /// would otherwise interrupt the effect.
    /// </summary>
    private bool _isShowingDeath;

    /// <summary>Whether the spectator has chosen one of the map's cameras.</summary>
    private bool _isAtCamera;

    /// <summary>Called when there is nobody to watch.</summary>
    public Action? NothingToSpectate { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _match = GameController.Instance;
        _killCamera = _match.MainCamera.GetRequireComponent<KillCamera>();
        _outlines = _match.MainCamera.SceneObject.GetOrAdd<OutlinePostProcess>();
        _ctPool = new ViewPool<PlayerNavigateView>(_ctPlayer, TilesPerSide);
        _trPool = new ViewPool<PlayerNavigateView>(_trPlayer, TilesPerSide);
        // As a sibling of this screen the button can be placed behind it, but it no longer follows
        // the screen's visibility. OnOpen and OnClose therefore switch it on and off themselves.
        _anywhere.Transform.SetParent(Transform.Parent, keepWorld: false);
        _anywhere.SceneObject.SetActive(false);
        _anywhere.Clicked += SelectNext;
        if (SceneObject.FindByTag(Tags.SpectatorCamera) is { Transform.ChildCount: >= LeastCameras } cameras)
            _cameraNavigator.Init(cameras.Transform);
        _cameraNavigator.CameraPointSelected = MoveCameraTo;
        _cameraNavigator.Hide();
        PlayerManager.Instance.AddListener(this);
        HitManager.Instance.AddListener(this);
    }

    protected override void OnOpen()
    {
        if (_match.GetLocalTeam() == Team.Spectator)
        {
            // Keeps players and ragdolls visible behind walls, so that their outlines can be
            // drawn. OnClose removes the rule.
            OcclusionControl.Instance.SetForceVisible(occludee => occludee is PlayerOcclusionController or RagdollOcclusionController);
            _outlines.SetEnabled(true);
            StartRoutine(KeepOutlined());
            _cameraNavigator.SetVisible(_cameraNavigator.IsInitialized);
        }
        // Only players with a team in a defuse match see this; spectators are not waiting for a
        // new life.
        _nextRound.SetActive(_match is DefuseController && _match.GetLocalTeam() != Team.Spectator);
        _anywhere.Transform.SetFirst();
        _anywhere.SceneObject.SetActive(true);
        // Own teammates have wide tiles and enemies short ones, so Ct players pass 417 and 159, Tr
        // players 159 and 417. Spectators see wide tiles for both teams.
        MarkerControls.Instance!.Sides = _match.GetLocalTeam() switch
        {
            Team.Ct => new(WideTiles, ShortTiles),
            Team.Tr => new(ShortTiles, WideTiles),
            _ => new(WideTiles),
        };
        StartRoutine(KeepFresh());
        ToSpectateNext();
        _match.GameHud.GetView<GameLogsView>().Hide();
        _match.GameHud.GetView<TeamGameStatsView>().ShowTeamTexts(true);
    }

    protected override void OnClose()
    {
        OcclusionControl.Instance.SetForceVisible(null);
        _anywhere.SceneObject.SetActive(false);
        MarkerControls.Instance!.Sides = default;
        // Comes before the outlines are cleared, so that KeepOutlined can't fill the list again.
        StopAllRoutines();
        // A stopped ShowDeath never reaches its own reset. If the flag stayed set, SelectNext
        // would do nothing after the next opening.
        _isShowingDeath = _isAtCamera = false;
        StopSpectating();
        // Otherwise the camera would stay inside the watched player, whose body is visible again.
        if (PhotonNetwork.inRoom)
            _match.Cameras.PlaceOverview(_match.Spawner.SpawnPoints);
        _outlines.Renderers.Clear();
        _outlines.SetEnabled(false);
        _cameraNavigator.Hide();
        _match.GameHud.GetView<GameLogsView>().Show();
        _match.GameHud.GetView<TeamGameStatsView>().ShowTeamTexts(false);
        _ctPool.HideAll();
        _trPool.HideAll();
    }

    /// <summary>
    /// OnOpen reads the local team only once, so a changed team takes effect by closing and opening
    /// again.
    /// </summary>
    public void Reopen()
    {
        Close();
        Open();
    }

    /// <summary>Watches the first player who can be watched.</summary>
    public void ToSpectateNext()
    {
        // Searches from the start of the list, unlike SelectNext. If the match is already being
        // watched, Spectate changes nothing.
        if (Array.Find(PhotonNetwork.playerList, CanSpectate) is { } next)
        {
            Spectate(next);
            return;
        }
        StopSpectating();
        NothingToSpectate?.Invoke();
    }

    protected override void OnFrame()
    {
        if (IsOpened && !_match.PlayerControls.IsBlocked && Keys.Down(GameKey.Jump))
            SelectNext();
    }

    /// <summary>Watches the next player.</summary>
    private void SelectNext()
    {
        var players = PhotonNetwork.playerList;
        // Gives -1 if nobody is watched, so the search starts at index 0. With four players and
        // index 2 it tries 3, 0, 1 and at last 2, the current one. An empty list skips the loop,
        // and with it the division by zero.
        var now = Array.IndexOf(players, _spectatedPlayer);
        for (var i = 1; i <= players.Length && !_isShowingDeath; i++)
            if (players[(now + i) % players.Length] is var next && CanSpectate(next))
            {
                Spectate(next);
                return;
            }
    }

    /// <summary>
    /// Besides the team rule this demands an existing body, because Spectate uses it without a null
    /// check. Check it before each call of Spectate.
    /// </summary>
    private bool CanSpectate(PhotonPlayer player) =>
        !player.IsDead()
        && (_match.GetLocalTeam() == Team.Spectator || player.GetTeam() == _match.GetLocalTeam())
        && PlayerManager.Instance.GetPlayerByActorId(player.actorID) != null;

    /// <summary>Watches the player whom the spectator has chosen.</summary>
    public void SelectPlayer(PhotonPlayer player)
    {
        if (CanSpectate(player))
            Spectate(player);
    }

    private void Spectate(PhotonPlayer player)
    {
        if (player == _spectatedPlayer)
            return;
        // Gives the cameras back from the previous body and returns it to third person before the
        // new body takes them.
        StopSpectating();
        var body = PlayerManager.Instance.GetPlayerByActorId(player.actorID)!;
        (_spectatedPlayer, _spectatedController, _isAtCamera) = (player, body, false);
        _cameraNavigator.DeselectAll();
        _match.PlayerControls.SetPlayer(body);
        body.AttachFpsCamera(_match.FpsCamera);
        body.AttachMainCamera(_match.MainCamera);
        body.SwitchToFps();
        body.ResumeFpsCamera();
        _spectatePlayerView.SetPlayer(body);
    }

    private void MoveCameraTo(Transform point)
    {
        // The cameras must be detached before the main camera is placed at the point. The flag
        // then stops KeepFresh from moving on to a player, until Spectate clears it.
        StopSpectating();
        _isAtCamera = true;
        (_match.MainCamera.Transform.Position, _match.MainCamera.Transform.Rotation) = (point.Position, point.Rotation);
    }

    /// <summary>Stops watching. The camera stays where it is.</summary>
    public void StopSpectating()
    {
        _spectatePlayerView.Hide();
        _spectatedPlayer = null;
        // With nobody watched there is nothing to release, so this method may be called
        // repeatedly.
        if (_spectatedController != null)
        {
            _match.PlayerControls.SetPlayer(null);
            _spectatedController.DetachCameras();
            _spectatedController.SwitchToTps();
        }
        _spectatedController = null;
    }

    public void OnLocalPlayerInstantiated(PlayerController player) { }

    public void OnLocalPlayerDestroyed(PlayerController player) { }

    /// <summary>
    /// Needs no action here, since KeepFresh finds new players on its next pass.
    /// </summary>
    public void OnRemotePlayerInstantiated(PlayerController player) { }

    public void OnRemotePlayerDestroyed(PlayerController player)
    {
        // Covers bodies that vanish without a kill. Once ShowDeath has begun the controller is
        // null, so removing the victim's body doesn't cut the effect short.
        if (IsOpened && player == _spectatedController)
            ToSpectateNext();
    }

    public void OnHitEvent(HitEvent hit)
    {
        // Hits that leave the victim alive are ignored.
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
        // Releases the cameras before the effect plays. This also clears the watched player, so
        // the flag has to be set before KeepFresh runs again.
        StopSpectating();
        _isShowingDeath = true;
        // If the ragdoll or the killer's body is missing, the effect is skipped and the next
        // player follows at once.
        if (ragdoll != null && killer != null)
            yield return _killCamera.DieEffect.Play(ragdoll.Biped, killer.Transform);
        _isShowingDeath = false;
        ToSpectateNext();
    }

    private IEnumerator KeepOutlined()
    {
        while (true)
        {
            yield return null;
            // The list is rebuilt each frame, so that the dead and removed drop out and no
            // renderer is added twice.
            _outlines.Renderers.Clear();
            // The watched player is left out, as the camera looks through their eyes.
            foreach (var player in PlayerManager.Instance.Players)
                if (!player.IsDead && player != _spectatedController)
                    Outline(player.CharacterLodGroup.Renderer, GetColor(player.Team));
            foreach (var ragdoll in RagdollManager.Instance.ActiveRagdolls)
                Outline(ragdoll.LodGroup.Renderer, GetColor(ragdoll.Team));
            if (BombManager.IsNetworkReady && BombManager.Instance.IsPlanted())
                foreach (var part in BombManager.Instance.PlantedBombRenderers)
                    Outline(part, _bombColor);
        }
    }

    private Color GetColor(Team team) => team == Team.Ct ? _ctColor : _trColor;

    private void Outline(Renderer renderer, Color color)
    {
        renderer.SetOverride(Shader.OutlineColor, color);
        _outlines.Renderers.Add(renderer);
    }

    private IEnumerator KeepFresh()
    {
        // Waits a frame, so that OnOpen can finish its own choice of a player first.
        yield return null;
        while (true)
        {
            ShowPlayers(Team.Ct, _ctPool);
            ShowPlayers(Team.Tr, _trPool);
            // There was nobody to watch, and now there is.
            if (_spectatedPlayer == null && !_isShowingDeath && !_isAtCamera && Array.Exists(PhotonNetwork.playerList, CanSpectate))
                ToSpectateNext();
            // Passing the same player again renews the values without setting up the panel anew.
            if (_spectatedController != null)
                _spectatePlayerView.SetPlayer(_spectatedController);
            yield return new WaitSeconds(RefreshSeconds);
        }
    }

    private void ShowPlayers(Team team, ViewPool<PlayerNavigateView> pool)
    {
        // Starts again with the first tile. Get then hands out one per player, and HideUnused
        // hides the rest: with three players and five tiles, two are hidden. The three calls must
        // keep this order.
        pool.ResetCounter();
        // Players beyond the pool's size get no tile.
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
