namespace Korvanth.Vashmere.Player;

public interface IShadowCaster
{
    /// <summary>Writes its own places of what all shadows share.</summary>
    void UpdateShadow(Particle[] particles, ShadowRenderData data);
}
