namespace Korvanth.Workshop.Levels.Pieces;

public enum Side
{
    Guards,
    Raiders,
}

/// <summary>An invisible box that the rules use.</summary>
public abstract class Zone : Piece
{
    public Box2 Box;
    public float High = 3;
    public string Modes = ""; // the modes that have this zone; empty: all
    public Box2 Area => Box.In(Spot);
}
