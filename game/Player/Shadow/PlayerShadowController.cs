/*
 * Writes a player's three shadow particles, one for the body and one for each foot, into an array
 * shared through ShadowsSystem. The player holds a slot with the indices of these particles,
 * acquired on instantiation or on becoming visible and given back on becoming invisible, on
 * release or on destruction. UpdateShadow needs that slot. It places the main shadow with LayMain
 * and those of the feet with LayFeet, which both look for the ground with rays.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>Draws shadows under a visible player and their feet.</summary>
public sealed class PlayerShadowController : Controller, IOcclusionHandler, IShadowCaster
{
    /// <summary>The distance between the probes is the shadow's size divided by this.</summary>
    private const float Spread = 5;
    /// <summary>
    /// Shadows are moved along the normal of the ground, because they would flicker if they lay
    /// exactly in its surface.
    /// </summary>
    private const float Lift = 0.01f;

    private static readonly Log _log = Log.GetLogger(nameof(PlayerShadowController));

    /// <summary>The layers on which shadows can appear.</summary>
    [Field]
    private int _mask = Layers.DefaultLayerMask;

    private ShadowSlot _slot = ShadowSlot.None;

    // The feet, or null in first person.
    private Transform? _leftFoot;
    private Transform? _rightFoot;

    public override void Setup()
    {
        base.Setup();
        ShadowsSystem.EnsureCreated();
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        Acquire();
    }

    public override void OnReleased()
    {
        base.OnReleased();
        Release();
    }

    /// <summary>
    /// The feet belong to the current model, so they have to be replaced with it. If one of them is
    /// null, UpdateShadow draws no foot shadows.
    /// </summary>
    public override void OnBipedMapChanged(BipedMap bipedMap)
    {
        base.OnBipedMapChanged(bipedMap);
        (_leftFoot, _rightFoot) = (bipedMap.LeftFoot, bipedMap.RightFoot);
    }

    void IOcclusionHandler.OnVisible() => Acquire();

    void IOcclusionHandler.OnVisibleLate() { }

    void IOcclusionHandler.OnInvisible() => Release();

    private void Acquire()
    {
        // Instantiation and OnVisible can both ask for a slot. A second one would overwrite the
        // first, which could then not be released.
        if (_slot.IsNone)
            _slot = ShadowsSystem.Instance.Acquire(this);
    }

    private void Release()
    {
        if (_slot.IsNone)
            return;
        // The shadow system can be gone before the player, for example when a scene ends. The slot
        // is forgotten in either case.
        if (ShadowsSystem.HasInstance)
            ShadowsSystem.Instance.Release(_slot);
        _slot = ShadowSlot.None;
    }

    protected override void OnDestroyed() => Release();

    void IShadowCaster.UpdateShadow(Particle[] particles, ShadowRenderData data)
    {
        // Size 0 hides a particle while the player keeps the slot. The old contents of the array
        // would otherwise stay visible.
        if (data.DrawMain)
            LayMain(ref particles[_slot.main], data);
        else
            particles[_slot.main].Size = 0;
        if (data.DrawFeet && _leftFoot != null && _rightFoot != null)
            LayFeet(_leftFoot.Position, _rightFoot.Position, ref particles[_slot.leftFoot], ref particles[_slot.rightFoot], data);
        else
            particles[_slot.leftFoot].Size = particles[_slot.rightFoot].Size = 0;
    }

    /// <summary>Places the main shadow. Three rays find the slope of the ground, and a fourth finds the position.</summary>
    private void LayMain(ref Particle shadow, ShadowRenderData data)
    {
        // A main size of 1 puts the probes 0.2 from the centre. The multiplication by Spread below
        // gives the size back.
        var apart = data.MainSize / Spread;
        // The rays start 1 above the player's position, so that they also find ground that rises a
        // little around the player.
        var above = CachedTransform.LocalPosition + Vector3.UnitY;
        var (ahead, aside) = (CachedTransform.Forward * apart, CachedTransform.Right * apart);
        // The three probes form a triangle: one in front, one behind to the right and one behind
        // to the left.
        var (p1, _) = Probe(above + ahead, data);
        var (p2, _) = Probe(above - ahead + aside, data);
        var (p3, _) = Probe(above - ahead - aside, data);
        var (place, surface) = Probe(above, data);
        var normal = Vector3.Cross(p2 - p1, p3 - p1);
        // 0 if the plane through the three points is parallel to the ground in the middle, 0.5 at
        // 45 degrees and 1 at 90. The two differ at steps and edges, and the curve sets the
        // opacity for that. Larger values are logged and then treated as 1.
        var tilt = Maths.Angle(normal, surface) / 90;
        if (tilt > 1)
            _log.Error($"Invalid K {tilt}");
        var color = data.Color.WithAlpha(data.Color.A * data.MainColorCurve.Evaluate(Math.Clamp(tilt, 0, 1)));
        shadow = new(place + normal * Lift, Flat(normal), apart * Spread, color);
    }

    /// <summary>
    /// Without a hit the result is the end of the ray with a zero normal, so the caller still gets
    /// a point to calculate with.
    /// </summary>
    private (Vector3 Place, Vector3 Normal) Probe(Vector3 from, ShadowRenderData data) =>
        Physics.RayCast(from, -Vector3.UnitY, out var ground, data.Distance, _mask)
            ? (ground.Point, ground.Normal)
            : (from - Vector3.UnitY * data.Distance, Vector3.Zero);

    private void LayFeet(Vector3 leftFoot, Vector3 rightFoot, ref Particle left, ref Particle right, ShadowRenderData data)
    {
        var isLeftOnGround = Physics.RayCast(leftFoot, -Vector3.UnitY, out var underLeft, data.Distance, _mask);
        var isRightOnGround = Physics.RayCast(rightFoot, -Vector3.UnitY, out var underRight, data.Distance, _mask);
        // Both feet's shadows use the height of the right foot.
        var height = underRight.Distance - data.Distance + 1;
        // The value of the curve replaces the alpha of the colour, while the main shadow
        // multiplies the two.
        var color = data.Color.WithAlpha(data.FeetOpacityCurve.Evaluate(height));
        var size = data.FeetSizeCurve.Evaluate(height);
        Lay(ref left, isLeftOnGround, underLeft);
        Lay(ref right, isRightOnGround, underRight);

        // Each foot is decided by its own ray, so a foot over an edge loses its shadow while the
        // other keeps it.
        void Lay(ref Particle shadow, bool isOnGround, in RayHit ground)
        {
            if (isOnGround)
                shadow = new(ground.Point + ground.Normal * Lift, Flat(ground.Normal), size, color);
            else
                shadow.Size = 0;
        }
    }

    /// <summary>
    /// Turns the particle to face along the normal, so that it lies flat on the ground. Particles
    /// take their rotation as Euler angles.
    /// </summary>
    private static Vector3 Flat(Vector3 normal) => Maths.EulerAngles(Maths.LookRotation(normal));
}
