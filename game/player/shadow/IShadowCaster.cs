namespace Korvanth.Vashmere.Player;

public interface IShadowCaster
{
    /// <summary>Updates the particles of this caster.</summary>
    void UpdateShadow(Particle[] particles, ShadowRenderData data);
}
