namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>The camera of spectators before they follow a player.</summary>
public sealed class Spectator : Piece
{
    public float Pitch = 20;
}
