/*
 * Surrounds its object with a capsule trigger and tests the line of each shot against it.
 * Initialize must run before CheckFlyBy, which finds the middle of the line's path through the
 * capsule and plays the sound there if that point is in sight.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Effects;

/// <summary>Plays the sound of a bullet that flies close past the camera, at the moment when it is closest.</summary>
public sealed class BulletTraceCameraTrigger : Component
{
    private AudioEvent _event = null!;
    private CapsuleCollider? _triggerCollider;

    public void Initialize(TraceSoundParameters parameters)
    {
        // The collider gets a child object so that its layer applies to it alone and the parent
        // keeps its own.
        var around = new SceneObject(nameof(BulletTraceCameraTrigger)) { Layer = Layers.BulletTraceCameraTrigger };
        around.Transform.SetParent(Transform, keepWorld: false);
        _triggerCollider = around.AddComponent<CapsuleCollider>();
        (_triggerCollider.Radius, _triggerCollider.Height) = (parameters.TriggerRadius, parameters.TriggerHeight);
        _triggerCollider.IsTrigger = true;
        _event = Audio.GetEvent(parameters.SoundEvent);
    }

    public void CheckFlyBy(Vector3 origin, Vector3 target, float teamEnemy)
    {
        if (_triggerCollider == null)
            throw new InvalidOperationException("BulletTraceCameraTrigger not initialized!");
        if (!Physics.LineCast(origin, target, out var entry, Layers.BulletTraceCameraTriggerMask))
            return;
        // Casting backwards finds where the line leaves the capsule. If that finds nothing, as
        // when the bullet stops inside, the target serves as the end. Entering at 4 m and leaving
        // at 6 m gives a middle at 5 m; stopping at 5 m gives 4.5 m.
        var end = Physics.LineCast(target, origin, out var exit, Layers.BulletTraceCameraTriggerMask) ? exit.Point : target;
        var middle = (entry.Point + end) / 2;
        if (OcclusionControl.Instance.HasLineOfSight(middle))
            PlayFlyBySound(middle, teamEnemy);
    }

    private void PlayFlyBySound(Vector3 point, float teamEnemy)
    {
        var sound = _event.Create();
        sound.SetPosition(point);
        sound.Set(SoundParameters.Enemy, teamEnemy);
        sound.Start();
        sound.Release();
    }
}
