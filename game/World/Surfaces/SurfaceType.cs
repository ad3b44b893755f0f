namespace Korvanth.Vashmere.Player;

/// <summary>
/// The material of a surface. It decides how steps and impacts sound and look. Messages contain the numbers, so don't change them.
/// </summary>
public enum SurfaceType
{
    Unknown,
    Glass,
    Cardboard,
    MetalGrate,
    Wood,
    Plaster,
    Tile,
    Metal,
    Concrete,
    Brick,
    SolidMetal,
    ThinMetal,
    ThinWood,
    Character,
    Ground,
    SurfaceMarkTrigger,
    SnowConcrete,
    SnowMetal,
    SnowGround,
    SolidMetalNoHole,
}
