namespace Korvanth.Engine.Geometry;

/// <summary>What a face is made of. Each has a texture near white, which the tint of the face gives its hue.</summary>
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

    /// <summary>Decals with a picture of their own: letters, stains, rain marks. Light passes them.</summary>
    Sign,
    Leaf,

    /// <summary>Moves and mirrors the sky. A face's gloss says how much foam there is.</summary>
    Water,

    /// <summary>Whatever stands so far away that nobody gets there: drawn in few pieces, without a texture.</summary>
    Far,
}
