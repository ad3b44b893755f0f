namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>What the floor of a space is made of.</summary>
public enum Paving
{
    Slabs,
    Stone,
    Tiles,
    Wood,
    Water,
    Brine,
    Grass,
    Sand,
    Salt,
    Snow,
    Ice,
}
