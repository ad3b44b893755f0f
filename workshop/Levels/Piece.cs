namespace Korvanth.Workshop.Levels;

/// <summary>One element of a level's text. Its attributes are the public fields, by their exact names.</summary>
public abstract class Piece
{
    public string Name = "";

    /// <summary>Where it stands, its parents' places included. The height counts from the floor below it.</summary>
    [Runtime]
    public Matrix4x4 Spot = Matrix4x4.Identity;

    /// <summary>What it adds to the picture. The frame is its place, on the floor.</summary>
    public virtual void Draw(Solid s, Level level) { }

    /// <summary>What stops people, shots and looks.</summary>
    public virtual IEnumerable<Shape> Shapes() => [];
}
