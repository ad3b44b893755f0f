/*
 * Takes a cloud through its life: Play sets the centre and the starting progress, then OnFrame
 * sizes the obstructing sphere, fades the screen image by the camera's distance from the centre
 * and calls Stop at the end. Init creates the sphere once, and each Play reuses it.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>A smoke cloud. It hides what is behind it and blinds players inside it.</summary>
public sealed class SmokeEffectController : GrenadeEffectController
{
    private SphereCollider _obstructor = null!;
    private Vector3 _center;
    /// <summary>
    /// The share of Smoke.Duration that has passed: a cloud of 15 seconds played at age 6 starts at
    /// 0.4.
    /// </summary>
    private float _progress;

    private SmokeEffect Smoke => Parameters.SmokeEffect;

    public override void Init(GrenadeEffectEmitter emitter, WeaponId kind, GrenadeEffectParameters parameters)
    {
        base.Init(emitter, kind, parameters);
        Image.Texture = Smoke.Texture;
        _obstructor = OcclusionControl.Instance.CreateObstructorCollider();
    }

    public override void Play(Vector3 position, PlayerController? viewer) => Play(position, age: 0);

    /// <param name="age">The age of the cloud in seconds.</param>
    public void Play(Vector3 position, float age)
    {
        (_center, _progress) = (position, age / Smoke.Duration);
        Image.Enabled = false;
        SceneObject.SetActive(true);
        _obstructor.Transform.Position = position;
        _obstructor.Radius = 0;
        _obstructor.SceneObject.SetActive(true);
    }

    public override void Stop()
    {
        base.Stop();
        _obstructor.SceneObject.SetActive(false);
    }

    protected override void OnFrame()
    {
        var radius = Smoke.ObstructionRadius * Smoke.RadiusMultiplier.Evaluate(_progress);
        _obstructor.Radius = radius;
        var depth = Vector3.Distance(MainCamera.Instance.CachedTransform.Position, _center);
        // With radius 2 and depth 1 the density is read at 0.5. Requiring a positive radius also
        // keeps that division from dividing by zero.
        Image.Enabled = radius > 0 && depth <= radius;
        if (Image.Enabled)
            Image.Color = Image.Color.WithAlpha(Smoke.Curve.Evaluate(depth / radius));
        _progress += Time.UnscaledDelta / Smoke.Duration;
        if (_progress > 1)
            Stop();
    }
}
