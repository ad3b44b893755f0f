namespace Korvanth.Workshop.Levels.Pieces;

public enum Side
{
    Guards,
    Raiders,
}

/// <summary>A box that the rules ask about; it is not seen.</summary>
public abstract class Zone : Piece
{
    public Box2 Box;
    public float High = 3;
    public string Modes = ""; // empty: there in every mode
    public Box2 Area => Box.In(Spot);
}
