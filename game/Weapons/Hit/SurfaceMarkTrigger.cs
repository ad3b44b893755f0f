using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Receives the hits on its object. It is for targets that count hits but have no health.</summary>
public class SurfaceMarkTrigger : Component
{
    /// <summary>Called for each hit with the distance that the shot has travelled, in metres.</summary>
    public Action<RayHit, float, HitParameters>? OnHit { get; set; }

    public void Trigger(RayHit hit, float distance, HitParameters shot) => OnHit?.Invoke(hit, distance, shot);
}
