namespace Korvanth.Engine.Geometry;

/// <summary>The material of a face. Each has a texture near white, which is tinted with the colour of the face.</summary>
public enum Mat : byte
{
    Plaster,
    Paving,
    Stone,
    Wood,
    Metal,
    Roof,
    Cloth,
    Plain,

    /// <summary>Decals with their own picture, such as letters and stains. They do not block light.</summary>
    Sign,
    Leaf,

    /// <summary>Moving water that reflects the sky. The gloss of a face is the amount of foam.</summary>
    Water,

    /// <summary>For distant objects that players cannot reach. Drawn in few parts and without a texture.</summary>
    Far,
}
