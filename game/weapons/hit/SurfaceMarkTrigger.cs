using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Reports shots at its object. It has the surface with this name and no health.</summary>
public class SurfaceMarkTrigger : Component
{
    /// <summary>The second value is the distance of the shot in metres.</summary>
    public Action<RayHit, float, HitParameters>? OnHit { get; set; }

    public void Trigger(RayHit hit, float distance, HitParameters shot) => OnHit?.Invoke(hit, distance, shot);
}
