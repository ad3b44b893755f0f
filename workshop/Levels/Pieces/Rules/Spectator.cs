namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>What spectators see before they follow somebody.</summary>
public sealed class Spectator : Piece
{
    public float Pitch = 20;
}
