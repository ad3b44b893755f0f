namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A ring in the air through which players throw something. The name of its object is the gate's name and its points.</summary>
public sealed class Gate : Piece
{
    /// <summary>The team that defends it. The other team scores here.</summary>
    public Side Side;
    public int Points = 1;
    public float Radius = 1;
}
