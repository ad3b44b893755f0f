using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Takes whatever is shot at its object, tagged as a surface of this name: targets that count hits and lose no health.</summary>
public class SurfaceMarkTrigger : Component
{
    /// <summary>With the metres that the shot has come.</summary>
    public Action<RayHit, float, HitParameters>? OnHit { get; set; }

    public void Trigger(RayHit hit, float distance, HitParameters shot) => OnHit?.Invoke(hit, distance, shot);
}
