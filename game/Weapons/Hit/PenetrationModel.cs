using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Computes how much power a shot loses when it goes through an object.</summary>
public abstract class PenetrationModel
{
    /// <param name="thickness">In metres.</param>
    public virtual float GetLoss(SurfaceType surface, float thickness) => 0;

    /// <summary>Whether the loss does not depend on the thickness, so that there is no need to find the exit point.</summary>
    public static bool IsThinSurface(SurfaceType surface) =>
        surface is SurfaceType.Glass or SurfaceType.Cardboard or SurfaceType.MetalGrate or SurfaceType.Character;
}

public sealed class BulletPenetration : PenetrationModel
{
    public override float GetLoss(SurfaceType surface, float thickness)
    {
        var centimetres = thickness * 100;
        return surface switch
        {
            SurfaceType.Glass or SurfaceType.MetalGrate => 5,
            SurfaceType.Cardboard => 3,
            SurfaceType.ThinMetal or SurfaceType.Character => 20,
            SurfaceType.ThinWood => 15,
            SurfaceType.Wood => centimetres * 5,
            SurfaceType.Metal or SurfaceType.SnowMetal => centimetres * 100,
            SurfaceType.SolidMetal or SurfaceType.SolidMetalNoHole => centimetres * 200,
            SurfaceType.Unknown or SurfaceType.SurfaceMarkTrigger => centimetres,
            // Stone and earth stop every shot.
            _ => centimetres * 10000,
        };
    }
}
