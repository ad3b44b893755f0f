/*
 * Maps each surface type to one of seven numbers through a single switch, so several materials
 * share a sound.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>The value of the sound parameter "surface_type" for steps and dropped objects on a surface.</summary>
public static class SurfaceSoundGroup
{
    private const int Stone = 0,
        Ground = 1,
        Wood = 2,
        Metal = 3,
        Snow = 4,
        SnowOnStone = 5,
        SnowOnMetal = 6;

    /// <summary>
    /// Whatever isn't listed counts as Ground: Glass, Cardboard, Character and Unknown give 1, as
    /// does a number outside the enum. A new surface type therefore sounds like ground until it
    /// gets its own case.
    /// </summary>
    public static int ToSoundGroup(SurfaceType surface) =>
        surface switch
        {
            SurfaceType.Plaster or SurfaceType.Tile or SurfaceType.Concrete or SurfaceType.Brick => Stone,
            SurfaceType.Wood or SurfaceType.ThinWood => Wood,
            SurfaceType.MetalGrate
            or SurfaceType.Metal
            or SurfaceType.SolidMetal
            or SurfaceType.ThinMetal
            or SurfaceType.SolidMetalNoHole => Metal,
            SurfaceType.SnowGround => Snow,
            SurfaceType.SnowConcrete => SnowOnStone,
            SurfaceType.SnowMetal => SnowOnMetal,
            _ => Ground,
        };
}
