namespace Korvanth.Vashmere.Player;

/// <summary>What a thing is made of, as steps and impacts sound and look on it. The numbers travel in messages.</summary>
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
