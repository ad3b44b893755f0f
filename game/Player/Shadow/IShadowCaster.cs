namespace Korvanth.Vashmere.Player;

public interface IShadowCaster
{
    /// <summary>Updates this player's entries in the shared particles.</summary>
    void UpdateShadow(Particle[] particles, ShadowRenderData data);
}
