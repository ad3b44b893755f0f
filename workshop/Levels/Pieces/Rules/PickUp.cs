namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A weapon on a wall, for whoever comes near. It looks where the piece looks.</summary>
public sealed class PickUp : Piece
{
    public string Weapon = "";

    /// <summary>Metres above the floor.</summary>
    public float High = 1.3f;

    /// <summary>Metres within which it is taken.</summary>
    public float Reach = 1.1f;
}
