/*
 * Holds a player's pitch and yaw and turns the body to match. Local input arrives through
 * ApplyInput and received state through ApplySnapshot; both end in Look, which stores the angles
 * and rotates the body. OnMovementReady must run before any of them, because it supplies the body
 * transform.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Where a player looks: the yaw turns all of him, the pitch only his eyes.</summary>
public sealed class AimController : Controller, ISyncedController<StateSyncMessage, AimInputMessage>, IMovementListener
{
    /// <summary>
    /// Channel numbers within a sample; whoever reads the samples must use the same ones.
    /// </summary>
    private const int Pitch = 0;
    private const int Yaw = 1;

    /// <summary>
    /// These limits count up as positive, the opposite of the stored pitch, so ApplyInput negates
    /// and swaps them.
    /// </summary>
    [Field]
    private float minimumX = -80;

    [Field]
    private float maximumX = 80;

    private readonly StateSyncMessage _snapshot = new();
    private AimingData _aimingData = new();
    private Transform _body = null!;

    public float LocalTime { get; private set; }

    /// <summary>Degrees: pitch, down positive, and yaw.</summary>
    public Vector3 AimAngles => new(_aimingData.lookAngles.X, _aimingData.bodyAngles.Y, 0);

    public void OnMovementReady() => _body = this.GetRequireComponent<MovementController>().RootTransform;

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        _snapshot.samples.Clear();
        Look(0, CachedTransform.EulerAngles.Y);
    }

    public void ApplyInput(AimInputMessage input, float deltaTime, float time)
    {
        // Recorded before LocalTime changes, so that the old angles are paired with their own
        // time.
        RecordSample();
        LocalTime = time;
        // Yaw below -180 gains a full turn: -170 with a delta of -20 gives -190, stored as 170.
        var yaw = _aimingData.bodyAngles.Y + input.delta.Y;
        var pitch = _aimingData.lookAngles.X - input.delta.X;
        Look(Math.Clamp(pitch, -maximumX, -minimumX), yaw < -180 ? yaw + 360 : yaw);
    }

    public StateSyncMessage GetSnapshot()
    {
        // The same snapshot object is returned on each call; only the aiming data is a fresh copy.
        _snapshot.aimingData = _aimingData.Clone();
        RecordSample();
        return _snapshot;
    }

    public void ApplySnapshot(StateSyncMessage snapshot)
    {
        LocalTime = snapshot.Time;
        // Cloned because Look writes into the data and must leave the received message unchanged.
        _aimingData = snapshot.aimingData.Clone();
        Look(_aimingData.lookAngles.X, _aimingData.bodyAngles.Y);
    }

    public void OnJumped() { }

    public void OnLanded(float value) { }

    public void OnCrouched() { }

    public void OnStoodUp() { }

    private void Look(float pitch, float yaw)
    {
        _aimingData.lookAngles = new(pitch, yaw, 0);
        _aimingData.bodyAngles = new(0, yaw, 0);
        _body.EulerAngles = _aimingData.bodyAngles;
    }

    private void RecordSample()
    {
        _snapshot.samples.Push(LocalTime);
        _snapshot.samples.Set(Pitch, _aimingData.lookAngles.X);
        _snapshot.samples.Set(Yaw, _aimingData.bodyAngles.Y);
    }
}
