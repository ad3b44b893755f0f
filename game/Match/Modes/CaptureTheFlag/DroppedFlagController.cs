namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>A team's flag in the level: at its base or where a player dropped it. It falls to the ground and stays upright.</summary>
public sealed class DroppedFlagController : Component
{
    private Body _body = null!;

    public Transform FlagTransform { get; private set; } = null!;
    public Team Team { get; private set; }

    public void Init(Team team)
    {
        (FlagTransform, Team) = (Transform, team);
        _body = AddComponent<Body>();
        _body.Locks = BodyLocks.RotationX | BodyLocks.RotationZ;
        _body.Continuous = true;
        SceneObject.SetActive(false);
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        Transform.SetParent(null, keepWorld: true);
    }

    public void HideOnPickup() => Hide();

    public void DropAt(Vector3 position) => Put(position, Quaternion.Identity);

    public void PlaceAtSpawn(FlagSpawnPoint spawnPoint) => Put(spawnPoint.Transform.Position, spawnPoint.Transform.Rotation);

    private void Put(Vector3 position, Quaternion rotation)
    {
        Transform.SetParent(null, keepWorld: true);
        (Transform.Position, Transform.Rotation) = (position, rotation);
        (_body.Velocity, _body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        SceneObject.SetActive(true);
        PlayMusic();
    }

    protected override void OnFrame() => PlayMusic();

    /// <summary>Plays music at a flag that the player can take, but never at their own.</summary>
    private void PlayMusic()
    {
        if (Team != PhotonNetwork.player.GetTeam())
            FlagManager.Instance.Music.PlayForFlag(Transform.Position);
    }
}
