using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>The cameras of the match. They show the level, what the local player sees, and how they died.</summary>
public sealed class MatchCameras
{
    private const float OverviewHeight = 2;

    private static readonly Log _log = Log.GetLogger(nameof(MatchCameras));

    private readonly GameController _match;
    private readonly KillCamera _killCamera;

    /// <summary>Null if the level defines none.</summary>
    private readonly Transform? _overviewPoint;

    public Camera MainCamera { get; }
    public Camera FpsCamera { get; }

    private ScreenshotView ScreenshotView => _match.Display.ScreenshotView;

    public MatchCameras(GameController match)
    {
        _match = match;
        FpsCamera = Clone("Camera/FpsCamera");
        MainCamera = Clone("Camera/MainCamera");
        _killCamera = MainCamera.SceneObject.AddComponent<KillCamera>();
        var point = SceneObject.FindByTag(Tags.CameraDefaultPosition);
        _overviewPoint = point != null ? point.Transform : null;

        static Camera Clone(string path) => EngineObject.Clone(ResourceLoader.Load<SceneObject>(path)).GetRequireComponent<Camera>();
    }

    public void AttachTo(PlayerController player)
    {
        player.AttachMainCamera(MainCamera);
        player.AttachFpsCamera(FpsCamera);
        player.SwitchToFps();
    }

    /// <summary>Puts the main camera over the base of the player's team, or where the level defines it for players without a team.</summary>
    public void PlaceOverview(ISpawnPointProvider spawnPoints)
    {
        var team = _match.GetLocalTeam();
        if (team != Team.None)
            MainCamera.Transform.Position = spawnPoints.GetSpawnPoint(team).Position + new Vector3(0, OverviewHeight, 0);
        else if (_overviewPoint != null)
            LookFrom(_overviewPoint.Position, _overviewPoint.Rotation);
        else if (spawnPoints.GetSpawnPoint(Team.Ct) is var point)
            LookFrom(point.Position + new Vector3(0, OverviewHeight, 0), point.Rotation);

        void LookFrom(Vector3 position, Quaternion rotation) =>
            (MainCamera.Transform.Position, MainCamera.Transform.Rotation) = (position, rotation);
    }

    /// <summary>Shows the player's body fall, then the killer. The last picture stays.</summary>
    public IEnumerator ShowKillerEffect(PhotonPlayer killer)
    {
        ScreenshotView.Hide();
        if (killer.IsLocal)
            yield break;
        yield return ShowKillerDeathEffect(killer);
        // The killer may have left meanwhile.
        var body = PlayerManager.Instance.GetPlayerByActorId(killer.actorID);
        if (body == null)
            yield break;
        yield return _killCamera.FocusEffect.Play(body.Transform, ScreenshotView.RawImage);
        ScreenshotView.Show();
    }

    /// <summary>Shows only the fall, away from the killer.</summary>
    public IEnumerator ShowKillerDeathEffect(PhotonPlayer killer)
    {
        ScreenshotView.Hide();
        var body = PlayerManager.Instance.GetPlayerByActorId(killer.actorID);
        if (body != null)
            yield return ShowKillerTransformEffect(body.Transform);
        else
            _log.Warning("Can't show effect, killer player not found");
    }

    /// <summary>Shows the fall away from a thing that has killed the player, such as the bomb.</summary>
    public IEnumerator ShowKillerTransformEffect(Transform killer)
    {
        ScreenshotView.Hide();
        var ragdoll = RagdollManager.Instance.GetRagdoll(_match.GetLocalPlayer().actorID);
        if (ragdoll != null)
            yield return _killCamera.DieEffect.Play(ragdoll.Biped, killer);
        else
            _log.Warning("Can't show effect, ragdoll not found");
    }
}
