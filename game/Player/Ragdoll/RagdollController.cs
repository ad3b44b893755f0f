/*
 * Turns a character model into a body that physics can move. Setup copies bodies, colliders,
 * joints and dampers from a template to the model's bones and has to run before everything else,
 * because the other methods work on the lists it fills. Activate copies the dead player's pose,
 * switches physics on and passes the hits to HitBone, whose impulses OnPhysicsStep continues. The
 * use ends with RagdollManager.Release, called by the lifetime routine, by OnInvisible or by the
 * manager itself, and the pool then calls Reset.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// A ragdoll. It is inactive until a player dies. Then it takes over their pose and speed, receives the impulse of the shot, and physics
/// does the rest.
/// </summary>
public sealed class RagdollController : Component, IOcclusionHandler
{
    /// <summary>The smallest total impulse in kg·m/s. Weaker hits are increased to it.</summary>
    private const float LeastImpulse = 50;

    /// <summary>The number of physics steps over which the rest of an impulse is spread.</summary>
    private const int ImpulseSteps = 3;
    /// <summary>
    /// Any value from ImpulseSteps upwards makes OnPhysicsStep return at once. HitBone starts the
    /// count by setting it to 0.
    /// </summary>
    private const int NothingPending = 10000;

    private readonly List<Body> _rigidbodies = [];
    private readonly List<Collider> _colliders = [];
    private readonly List<PhysicsDamper> _dampers = [];
    private readonly List<PendingImpulse> _pendingImpulses = [];
    private BipedMap _ragdollTemplate = null!;
    private RagdollParameters _parameters = null!;
    private RagdollSettings _settings = null!;
    private Vector3 _inertialVelocity;
    private bool _killedByLocalPlayer;
    private int _impulseStep = NothingPending;

    /// <summary>
    /// Force is the bone's whole share of the impulse, before the division by ImpulseSteps.
    /// </summary>
    private readonly record struct PendingImpulse(Body Body, Vector3 Force);

    public BipedMap Biped { get; private set; } = null!;
    public CharacterLodGroup LodGroup { get; private set; } = null!;
    public RagdollOcclusionController Occlusion { get; private set; } = null!;

    /// <summary>The player's team, or <c>Team.None</c> while the ragdoll is not in use.</summary>
    public Team Team { get; private set; }
    public int PlayerId { get; private set; }

    /// <summary>Whether it can be removed before the end of its lifetime.</summary>
    private bool CanAutoRelease => _settings.AutoRelease && (_settings.ReleaseLocalKills || !_killedByLocalPlayer);

    /// <summary>
    /// RagdollManager.Release finds the pool by Team and the player's entry by PlayerId, so both
    /// have to be set before a ragdoll in use can be released.
    /// </summary>
    public void SetOwner(Team team, int playerId) => (Team, PlayerId) = (team, playerId);

    /// <param name="ragdollTemplate">A model with the bodies, colliders and joints, in the joints' neutral pose.</param>
    public void Setup(BipedMap ragdollTemplate, RagdollParameters parameters, RagdollSettings settings)
    {
        (_ragdollTemplate, _parameters, _settings) = (ragdollTemplate, parameters, settings);
        Biped = this.GetRequireComponent<BipedMap>();
        LodGroup = this.GetRequireComponent<CharacterLodGroup>();
        Occlusion = AddComponent<RagdollOcclusionController>();
        Occlusion.Init();
        BuildPhysics();
    }

    private void BuildPhysics()
    {
        // The model has to take the template's neutral pose before the joints are added to it.
        CopyPose(_ragdollTemplate);
        var (from, to) = (_ragdollTemplate, Biped);
        // The hip comes first and each parent before its children, because AddLimb needs the body
        // of the parent.
        AddBody(from.Hip!, to.Hip!);
        AddLimb(from.Spine1!, to.Spine1!, to.Hip!);
        AddLimb(from.Spine2!, to.Spine2!, to.Spine1!);
        AddLimb(from.Head!, to.Head!, to.Spine2!);
        AddLimb(from.LeftUpperarm!, to.LeftUpperarm!, to.Spine2!);
        AddLimb(from.LeftForearm!, to.LeftForearm!, to.LeftUpperarm!);
        AddLimb(from.LeftHand!, to.LeftHand!, to.LeftForearm!);
        AddLimb(from.RightUpperarm!, to.RightUpperarm!, to.Spine2!);
        AddLimb(from.RightForearm!, to.RightForearm!, to.RightUpperarm!);
        AddLimb(from.RightHand!, to.RightHand!, to.RightForearm!);
        AddLimb(from.LeftThigh!, to.LeftThigh!, to.Hip!);
        AddLimb(from.LeftCalf!, to.LeftCalf!, to.LeftThigh!);
        AddLimb(from.LeftFoot!, to.LeftFoot!, to.LeftCalf!);
        AddLimb(from.RightThigh!, to.RightThigh!, to.Hip!);
        AddLimb(from.RightCalf!, to.RightCalf!, to.RightThigh!);
        AddLimb(from.RightFoot!, to.RightFoot!, to.RightCalf!);
    }

    private Body AddBody(Transform from, Transform to)
    {
        var body = to.AddCopy(from.GetRequireComponent<Body>());
        _rigidbodies.Add(body);
        _colliders.Add(to.AddCopy(from.GetRequireComponent<Collider>()));
        to.SceneObject.Layer = from.SceneObject.Layer;
        return body;
    }

    private void AddLimb(Transform from, Transform to, Transform parent)
    {
        AddBody(from, to);
        // An earlier call has added this body. The joint and the damper have to refer to this
        // model's bones, not to those of the template.
        var bearer = parent.GetRequireComponent<Body>();
        to.AddCopy(from.GetRequireComponent<LimbJoint>()).ConnectedBody = bearer;
        if (from.GetComponent<PhysicsDamper>() is not { } template)
            return;
        var damper = to.AddCopy(template);
        damper.ParentRigidbody = bearer;
        _dampers.Add(damper);
    }

    /// <summary>
    /// Takes over the place of the root and the hip and the local rotations of the other bones. The
    /// source can be the template or a dead player's model.
    /// </summary>
    private void CopyPose(BipedMap source)
    {
        (Transform.Position, Transform.Rotation) = (source.Transform.Position, source.Transform.Rotation);
        (Biped.Hip!.Position, Biped.Hip.Rotation) = (source.Hip!.Position, source.Hip.Rotation);
        // The neck has no joint, so it has to be reset here.
        Biped.Neck!.LocalPosition = source.Neck!.LocalPosition;
        // From here on only rotations are copied, so the model keeps the lengths of its own bones.
        Turn(Biped.Spine1, source.Spine1);
        Turn(Biped.Spine2, source.Spine2);
        Turn(Biped.Head, source.Head);
        Turn(Biped.LeftShoulder, source.LeftShoulder);
        Turn(Biped.LeftUpperarm, source.LeftUpperarm);
        Turn(Biped.LeftForearm, source.LeftForearm);
        Turn(Biped.LeftHand, source.LeftHand);
        Turn(Biped.RightShoulder, source.RightShoulder);
        Turn(Biped.RightUpperarm, source.RightUpperarm);
        Turn(Biped.RightForearm, source.RightForearm);
        Turn(Biped.RightHand, source.RightHand);
        Turn(Biped.LeftThigh, source.LeftThigh);
        Turn(Biped.LeftCalf, source.LeftCalf);
        Turn(Biped.LeftFoot, source.LeftFoot);
        Turn(Biped.RightThigh, source.RightThigh);
        Turn(Biped.RightCalf, source.RightCalf);
        Turn(Biped.RightFoot, source.RightFoot);

        static void Turn(Transform? bone, Transform? like) => bone!.LocalRotation = like!.LocalRotation;
    }

    public void Activate(BipedMap deadBiped, Vector3 velocity, NetworkMessage hitData, bool killedByLocalPlayer)
    {
        _killedByLocalPlayer = killedByLocalPlayer;
        // A shot at right angles to the movement gives 90 / 180 = 0.5. If the curve returns 0.4
        // there, a player who moved at 5 m/s keeps 2 m/s.
        var turned = Maths.Angle(hitData.direction, velocity) / 180;
        _inertialVelocity = velocity * _parameters.inertialVelocityDistribution.Evaluate(turned);
        CopyPose(deadBiped);
        // Has to follow CopyPose, because the test points are positions of bones, and has to
        // precede the check of IsVisible.
        Occlusion.EnableOcclusion(now: true);
        // Remove it early if it is not visible.
        if (!Occlusion.IsVisible && CanAutoRelease)
            return;
        // A hidden body that may not be removed early still falls, but it is not drawn until
        // OnVisible is called.
        if (Occlusion.State != OcclusionState.Invisible)
            LodGroup.SetVisible(true);
        // Physics has to be on before the push, because kinematic bodies don't react to forces.
        SetFalling(true, _inertialVelocity);
        Push(hitData);
        // Without AutoRelease no timer is started, and the body stays until the manager releases
        // it, for example when the same player dies again.
        if (!_settings.AutoRelease)
            return;
        // A timer from an earlier activation would release this body too soon.
        StopAllRoutines();
        StartRoutine(ReleaseAfter(_settings.Lifetime));
    }

    private void SetFalling(bool isFalling, Vector3 velocity)
    {
        Enabled = isFalling;
        foreach (var body in _rigidbodies)
        {
            (body.AngularVelocity, body.Velocity) = (Vector3.Zero, velocity);
            (body.DetectCollisions, body.IsKinematic) = (isFalling, !isFalling);
        }
        foreach (var collider in _colliders)
            collider.Enabled = isFalling;
        foreach (var damper in _dampers)
            damper.Enabled = isFalling;
    }

    private void Push(NetworkMessage hitData)
    {
        // The list can still contain impulses from the previous use.
        _pendingImpulses.Clear();
        var hits = hitData.hits ?? [];
        // Hits of 10 and 20 lack 20 to reach 50, so each gets 10 more and they become 20 and 30.
        // From a sum of 50 on, nothing is added. Without hits the loop doesn't run, so nothing is
        // divided by zero.
        var missing = Math.Max(0, LeastImpulse - hits.Sum(hit => hit.impulse));
        foreach (var hit in hits)
            HitBone(hit.bone, missing / hits.Length + hit.impulse, hitData.direction);
    }

    /// <summary>
    /// Applies an impulse to a bone and a smaller one to related bones, spread over several steps. Bones without a body are ignored.
    /// </summary>
    public void HitBone(BipedBone bone, float impulse, Vector3 direction)
    {
        // The groups are also searched with this bone, so a hit on the neck uses the group of the
        // head.
        var target = WithBody(bone);
        if (Biped.GetBone(target)?.GetComponent<Body>() is not { } targetBody)
            return;
        _impulseStep = 0;
        // Add a little upward movement, because it looks better.
        var way = Maths.Normalize(3 * Maths.Normalize(direction) + Vector3.UnitY);
        var group = _parameters.boneAffectGroup.Find(group => group.targetBone == target);
        // The sum of all weights, which makes each weight a fraction. With 2 for the target and 1
        // for each of two related bones it is 4, so an impulse of 100 is split into 50, 25 and 25.
        var shares = group == null ? 1 : group.targetBoneImpulseMult + group.affectedBones.Sum(affected => affected.impulseMult);
        foreach (var affected in group?.affectedBones ?? [])
            if (Biped.GetBone(affected.bone)?.GetComponent<Body>() is { } body)
                Push(body, way * (affected.impulseMult / shares * impulse));
        // Without a group both numbers are 1, and the target gets the whole impulse.
        Push(targetBody, way * ((group?.targetBoneImpulseMult ?? 1) / shares * impulse));
    }

    /// <summary>
    /// BuildPhysics gives the neck and the shoulders no body, so their hits go to a neighbouring
    /// bone that has one.
    /// </summary>
    private static BipedBone WithBody(BipedBone bone) =>
        bone switch
        {
            BipedBone.Neck => BipedBone.Head,
            BipedBone.LeftShoulder or BipedBone.RightShoulder => BipedBone.Spine2,
            _ => bone,
        };

    private void Push(Body body, Vector3 force)
    {
        body.AddForce(force / ImpulseSteps, ForceKind.Impulse);
        _pendingImpulses.Add(new(body, force));
    }

    protected override void OnPhysicsStep()
    {
        if (_impulseStep >= ImpulseSteps)
            return;
        foreach (var (body, force) in _pendingImpulses)
            body.AddForce(force / ImpulseSteps, ForceKind.Impulse);
        _impulseStep++;
    }

    /// <summary>
    /// Goes through the manager, so that the player's entry is removed and the ragdoll returns to
    /// its pool.
    /// </summary>
    private IEnumerator ReleaseAfter(float seconds)
    {
        yield return new WaitSeconds(seconds);
        RagdollManager.Instance.Release(this);
    }

    /// <summary>Hides the ragdoll and turns off its physics.</summary>
    public void Reset()
    {
        // Without a team the manager can't find the pool any more. A ragdoll in use therefore has
        // to go through RagdollManager.Release, which reads the team before the pool calls this
        // method.
        SetOwner(Team.None, 0);
        SetFalling(false, Vector3.Zero);
        Occlusion.ResetOcclusion();
        LodGroup.SetVisible(false);
    }

    void IOcclusionHandler.OnVisible() => LodGroup.SetVisible(true);

    void IOcclusionHandler.OnVisibleLate() { }

    void IOcclusionHandler.OnInvisible()
    {
        LodGroup.SetVisible(false);
        // A body that goes out of sight is released before its lifetime ends. One killed by the
        // local player stays if ReleaseLocalKills is false, and its timer keeps running.
        if (!CanAutoRelease)
            return;
        StopAllRoutines();
        RagdollManager.Instance.Release(this);
    }
}
