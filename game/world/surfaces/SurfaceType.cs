namespace Korvanth.Vashmere.Player;

/// <summary>The material of an object, for footsteps and impacts. The numbers are sent in messages.</summary>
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
