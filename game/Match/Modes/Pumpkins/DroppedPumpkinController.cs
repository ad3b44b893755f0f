using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>Turns a thrown grenade into a pumpkin and detects when it flies through a gate. Each throw can score only once.</summary>
public sealed class DroppedPumpkinController : Component, IDroppedGrenadeComponent
{
    private const float PumpkinRadius = 0.15f;

    private Vector3 _lastPosition;
    private PhotonPlayer? _owner;
    private Team _team;
    private bool _isFlying;

    void IDroppedGrenadeComponent.Init(GrenadeParameters parameters)
    {
        this.GetRequireComponent<SphereCollider>().Radius = PumpkinRadius;
        Clone(ResourceLoader.Load<SceneObject>("Match/Pumpkins/Thrown"), Transform);
    }

    void IDroppedGrenadeComponent.Bind(PhotonPlayer? owner, Team team) => (_owner, _team) = (owner, team);

    void IDroppedGrenadeComponent.OnThrown() => (_lastPosition, _isFlying) = (Transform.Position, true);

    void IDroppedGrenadeComponent.OnDetonated() => _isFlying = false;

    void IDroppedGrenadeComponent.Reset() => (_owner, _isFlying) = (null, false);

    protected override void OnPhysicsStep()
    {
        if (!_isFlying)
            return;
        // Check the whole way since the last step, because a fast pumpkin could skip the gate.
        var (from, way) = (_lastPosition, Transform.Position - _lastPosition);
        _lastPosition = Transform.Position;
        if (way.Length() == 0 || !Physics.RayCast(from, Maths.Normalize(way), out var hit, way.Length(), Layers.CustomGameComponentMask))
            return;
        var gate = hit.Collider.GetComponent<HalloweenGate>();
        if (gate == null || Vector3.Distance(hit.Point, gate.Transform.Position) + PumpkinRadius >= gate.Radius)
            return;
        _isFlying = false;
        if (_owner != null && _team is Team.Ct or Team.Tr && GameController.Instance is PumpkinMayhemGameController match)
            match.ReportGateHit(_owner!.actorID, _team, gate);
    }
}
